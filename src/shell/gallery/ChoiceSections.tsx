/*
 * Renders four gallery sections of buttons, switches, chips and bars, filled with German sample
 * texts. Each section takes no props, wraps its samples in Section and lines some of them up with
 * Row. The button and bar sections hold no state. The switch and chip sections keep their choices
 * in local useState, pass the value down and get changes back through onChange or onClick, so a
 * choice stays within its section and is gone after an unmount. Samples that must not change get a
 * fixed value and an empty handler.
 */
import {
  BookMarked,
  BookOpen,
  CalendarDays,
  Clock,
  EllipsisVertical,
  NotebookPen,
  Pencil,
  Plus,
  Search,
  Trash2,
  TrendingUp,
  X,
} from 'lucide-react';
import { useState } from 'react';
import { ActionMenu } from '../kit/ActionMenu.tsx';
import { AppleLogoIcon } from '../kit/AppleLogoIcon.tsx';
import { Badge } from '../kit/Badge.tsx';
import { Button } from '../kit/Button.tsx';
import { Chip } from '../kit/Chip.tsx';
import { ChipRow } from '../kit/ChipRow.tsx';
import { Chips } from '../kit/Chips.tsx';
import { GoogleLogoIcon } from '../kit/GoogleLogoIcon.tsx';
import { PillSegmentedControl } from '../kit/PillSegmentedControl.tsx';
import { SegmentedControl } from '../kit/SegmentedControl.tsx';
import { SwitchButton } from '../kit/SwitchButton.tsx';
import { TabSwitch } from '../kit/TabSwitch.tsx';
import { ToggleSwitch } from '../kit/ToggleSwitch.tsx';
import { Row, Section, SUBJECTS } from './Section.tsx';

/**
 * The first row compares variants, the second shows one variant in several states, and the third
 * covers danger, sizes, icons and the menu. The buttons get no onClick, so a click runs nothing
 * from here.
 */
export function ButtonSection() {
  // Hover, pressed and focus looks are requested through the classes is-hover, is-active and
  // is-focus, because a real hover or focus would end as soon as the pointer or keyboard moves on.
  // The two buttons with only an icon need their aria-label, since they have no text that could
  // name them.
  return (
    <Section title="Schaltflächen">
      <Row>
        <Button variant="primary" icon={<Plus />}>
          Note
        </Button>
        <Button variant="soft">Details</Button>
        <Button>Abbrechen</Button>
        <Button variant="text">Zurück</Button>
        <Button variant="quiet">Verwerfen</Button>
        <Button variant="raised">Anpassen</Button>
      </Row>
      <Row>
        <Button variant="primary" className="is-hover">
          Speichern
        </Button>
        <Button variant="primary" className="is-active">
          Speichern
        </Button>
        <Button variant="primary" className="is-focus">
          Speichern
        </Button>
        <Button variant="primary" disabled>
          Speichern
        </Button>
        <Button variant="primary" busy>
          Speichert…
        </Button>
      </Row>
      <Row>
        <Button variant="danger" icon={<Trash2 />}>
          Demo beenden
        </Button>
        <Button variant="danger-soft">Löschen</Button>
        <Button size="sm" variant="soft">
          Annehmen
        </Button>
        <Button size="sm">Ablehnen</Button>
        <Button size="lg">Weiterlernen</Button>
        <Button icon={<Pencil />} aria-label="Bearbeiten" />
        <Button size="sm" icon={<X />} aria-label="Schließen" />
        <ActionMenu
          label="Mehr"
          icon={<EllipsisVertical />}
          entries={[
            { label: 'Bearbeiten', icon: <Pencil />, action: () => {} },
            {
              label: 'Löschen',
              icon: <Trash2 />,
              // Choosing the entry deletes nothing. It carries danger and startsGroup while the
              // entry before it carries neither, so the menu shows both kinds side by side.
              action: () => {},
              danger: true,
              startsGroup: true,
            },
          ]}
        />
        <Button icon={<AppleLogoIcon />}>Im App Store laden</Button>
        <Button icon={<GoogleLogoIcon />}>Mit Google anmelden</Button>
      </Row>
      <Button wide disabled>
        Weniger Optionen anzeigen
      </Button>
    </Section>
  );
}

/**
 * Each control needs its value and its setter from here; one that gets a constant and an empty
 * handler stays as it is when tapped.
 */
export function SwitchSection() {
  // Drives four controls at once: a toggle and a switch button that follow it, and two that show
  // its opposite. The opposite ones must negate twice, for display and on change. With isOn true,
  // "Umgekehrt" is off; switching it on reports true, setIsOn(false) runs, and "Erinnerungen" goes
  // off in the same render.
  const [isOn, setIsOn] = useState(true);
  // Must equal the value of an option, not its label: 'day' selects "Heute".
  const [range, setRange] = useState('day');
  const [mode, setMode] = useState('timer');
  // Kept as a number because it is both the selected option and the index into priorityColors.
  const [priority, setPriority] = useState(3);
  const [view, setView] = useState('week');
  // Moves only the selection in this sample. The theme of the page does not follow it; LookSection
  // applies that from its own state.
  const [theme, setTheme] = useState('auto');
  // Lined up with the option values 1 to 3, so index 0 is a filler that no option reaches.
  // Priority 1 reads '#10b981' and the initial 3 reads '#ef4444'. An added option 4 would need a
  // fifth entry here, or thumbColor would be undefined.
  const priorityColors = ['', '#10b981', '#f59e0b', '#ef4444'];

  // The control "Noch nichts / gewählt" gets the value null, which matches neither 'a' nor 'b'.
  // Its empty handler keeps it that way, so it goes on showing the state before a first choice.
  return (
    <Section title="Schalter">
      <Row>
        <ToggleSwitch checked={isOn} onChange={setIsOn} label="Erinnerungen" />
        <ToggleSwitch checked={!isOn} onChange={(on) => setIsOn(!on)} label="Umgekehrt" />
        <ToggleSwitch checked disabled onChange={() => {}} label="Gesperrt" />
        <SwitchButton on={isOn} onChange={setIsOn} label="Teilen" />
        <SwitchButton on={!isOn} onChange={(on) => setIsOn(!on)} label="Umgekehrt teilen" />
        <SwitchButton on={false} disabled onChange={() => {}} label="Gesperrt teilen" />
      </Row>
      <SegmentedControl
        value={range}
        onChange={setRange}
        options={[
          { value: 'day', label: 'Heute' },
          { value: 'week', label: 'Woche' },
          { value: 'month', label: 'Monat' },
        ]}
      />
      <SegmentedControl
        tinted
        value={mode}
        onChange={setMode}
        options={[
          { value: 'timer', label: 'Timer', icon: <Clock size={16} /> },
          { value: 'stopwatch', label: 'Stoppuhr' },
        ]}
      />
      <SegmentedControl
        thumbColor={priorityColors[priority]}
        value={priority}
        onChange={setPriority}
        options={[
          { value: 1, label: 'Niedrig' },
          { value: 2, label: 'Normal' },
          { value: 3, label: 'Hoch' },
        ]}
      />
      <SegmentedControl
        value={null}
        onChange={() => {}}
        options={[
          { value: 'a', label: 'Noch nichts' },
          { value: 'b', label: 'gewählt' },
        ]}
      />
      <Row>
        <TabSwitch
          size="sm"
          layoutId="kit"
          value={view}
          onChange={setView}
          options={[
            { value: 'week', label: 'Woche' },
            { value: 'month', label: 'Monat' },
          ]}
        />
        <PillSegmentedControl
          value={theme}
          onChange={setTheme}
          options={[
            { value: 'light', label: 'Hell' },
            { value: 'dark', label: 'Dunkel' },
            { value: 'auto', label: 'Auto' },
          ]}
        />
      </Row>
    </Section>
  );
}

/**
 * Shows two ways to build a choice: ChipRow takes items and reports the chosen id, while the Chips
 * below are written out one by one and set their own active flag.
 */
export function ChipSection() {
  // Holds an item id, not the label shown on the chip.
  const [kind, setKind] = useState('homework');
  // Compared with the subject name, which also serves as the React key, so the names in SUBJECTS
  // have to differ. A chip starts active only if its name is exactly this text.
  const [subject, setSubject] = useState('Deutsch');
  // The mark for the current lesson is tied to the name 'Englisch' and not to the clock, so it
  // looks the same at any hour. Clicking moves active but leaves now where it is; after a click on
  // Englisch that chip has both.
  return (
    <Section title="Chips und Marken">
      <ChipRow
        value={kind}
        onChange={setKind}
        items={[
          { id: 'homework', label: 'Hausaufgabe', icon: <NotebookPen /> },
          { id: 'event', label: 'Termin', icon: <CalendarDays /> },
          { id: 'project', label: 'Projekt', note: '3 Wochen' },
          { id: 'todo', label: 'Todo' },
        ]}
      />
      <Chips wrap>
        {SUBJECTS.slice(0, 3).map(({ name, color }) => (
          <Chip
            key={name}
            tone={color}
            icon={<BookOpen />}
            active={name === subject}
            now={name === 'Englisch'}
            onClick={() => setSubject(name)}
          >
            {name}
            {name === 'Englisch' && (
              <Badge caps live>
                JETZT
              </Badge>
            )}
          </Chip>
        ))}
        <Chip disabled>Projekt</Chip>
        <Chip size="sm">Klein</Chip>
        <Chip icon={<BookMarked />} sub="Fr 8.5.">
          Nächste Stunde
        </Chip>
      </Chips>
      <Row>
        <Badge variant="count">5</Badge>
        <Badge tone="var(--hue-rose)">heute</Badge>
        <Badge tone="var(--hue-orange)">morgen</Badge>
        <Badge variant="plain">Fr</Badge>
        <Badge tone="var(--hue-amber)" caps>
          RAUM NEU
        </Badge>
        <Badge tone="#0d9488" variant="solid" caps live>
          GERADE JETZT
        </Badge>
        <Badge tone="var(--hue-emerald)" icon={<TrendingUp />}>
          besser
        </Badge>
      </Row>
    </Section>
  );
}

/**
 * Uses plain elements with the bar classes instead of kit components, so renaming one of those
 * classes has to reach this markup too.
 */
export function BarSection() {
  // The icon is hidden from screen readers, which leaves aria-label as the name of the search
  // button. The back pill is a span here, so it takes no focus and leads nowhere.
  return (
    <Section title="Leisten">
      <Row>
        <span className="back-pill glass-bar">
          Noten<span className="back-pill-here">Mathematik</span>
        </span>
        <button type="button" className="bar-button glass-bar" aria-label="Suchen">
          <Search aria-hidden="true" />
        </button>
      </Row>
    </Section>
  );
}

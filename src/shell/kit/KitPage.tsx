/*
 * Renders a single page that shows the controls of the kit next to each other, filled with made-up
 * sample data. `Component` lays out the sections in columns and puts `KitLook` into the page
 * header, so the same samples can be seen in every look. Each section wraps its samples in
 * `Section`, and many group them with `Row`. Interactive samples keep their values in the state of
 * their own section: a change in one section leaves the others alone, and a reload brings the
 * first values back. The sections share only the constant `SUBJECTS`.
 */
import {
  BookMarked,
  BookOpen,
  CalendarDays,
  ClipboardList,
  Clock,
  CloudOff,
  Hash,
  MapPin,
  NotebookPen,
  Pencil,
  Plus,
  RefreshCw,
  Trash2,
  TrendingUp,
  TriangleAlert,
  X,
} from 'lucide-react';
import { type ReactNode, useState } from 'react';
import type { Subject } from '#/data/records.ts';
import { AnimatedNumber } from '#/shell/kit/AnimatedNumber.tsx';
import { AppleLogoIcon } from '#/shell/kit/AppleLogoIcon.tsx';
import { Avatar } from '#/shell/kit/Avatar.tsx';
import { Badge } from '#/shell/kit/Badge.tsx';
import { Button } from '#/shell/kit/Button.tsx';
import { Card } from '#/shell/kit/Card.tsx';
import { Chip } from '#/shell/kit/Chip.tsx';
import { ChipRow } from '#/shell/kit/ChipRow.tsx';
import { Chips } from '#/shell/kit/Chips.tsx';
import { CodeInput } from '#/shell/kit/CodeInput.tsx';
import { ConfettiBurst } from '#/shell/kit/ConfettiBurst.tsx';
import { EmptyState } from '#/shell/kit/EmptyState.tsx';
import { FormField } from '#/shell/kit/FormField.tsx';
import { GradeBadge } from '#/shell/kit/GradeBadge.tsx';
import { GradeChip } from '#/shell/kit/GradeChip.tsx';
import { KitLook } from '#/shell/kit/KitLook.tsx';
import { LoadingLine } from '#/shell/kit/LoadingLine.tsx';
import { MetaTile } from '#/shell/kit/MetaTile.tsx';
import { ModalDialog } from '#/shell/kit/ModalDialog.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import { PageLayout } from '#/shell/kit/PageLayout.tsx';
import { PillChoice } from '#/shell/kit/PillChoice.tsx';
import { ProgressBar, Ruler } from '#/shell/kit/ProgressBar.tsx';
import { SectionHeader } from '#/shell/kit/SectionHeader.tsx';
import { SegmentedControl } from '#/shell/kit/SegmentedControl.tsx';
import { SettingsRow } from '#/shell/kit/SettingsRow.tsx';
import { SkeletonRows } from '#/shell/kit/Skeleton.tsx';
import { SliderField } from '#/shell/kit/SliderField.tsx';
import { SwitchButton } from '#/shell/kit/SwitchButton.tsx';
import { TabSwitch } from '#/shell/kit/TabSwitch.tsx';
import { TaskRow } from '#/shell/kit/TaskRow.tsx';
import { SubjectTile } from '#/shell/kit/Tile.tsx';
import { Toast, ToastMessage } from '#/shell/kit/Toast.tsx';
import { ToggleSwitch } from '#/shell/kit/ToggleSwitch.tsx';

/**
 * The order matters, because sections pick subjects by index: 0 to 2 for tiles, chips and tasks, 5
 * for the chemistry task and 6 for the biology row. A new subject belongs at the end, or those
 * samples change their subject. The names also serve as React keys and must stay unique.
 */
const SUBJECTS: Pick<Subject, 'name' | 'color'>[] = [
  { name: 'Mathematik', color: '#3b82f6' },
  { name: 'Deutsch', color: '#0d9488' },
  { name: 'Englisch', color: '#f97316' },
  { name: 'Französisch', color: '#8b5cf6' },
  { name: 'Physik', color: '#06b6d4' },
  { name: 'Chemie', color: '#84cc16' },
  { name: 'Biologie', color: '#16a34a' },
  { name: 'Geschichte', color: '#b45309' },
  { name: 'Informatik', color: '#6366f1' },
  { name: 'Kunst', color: '#ec4899' },
  { name: 'Sport', color: '#ef4444' },
  { name: 'Musik', color: '#d946ef' },
];

/** Every control in every state: look here before you build one. */
export function Component() {
  // CSS columns fill from top to bottom, so the sections read down one column before the next
  // begins. `break-inside-avoid` keeps a card from being split between two columns, and the margin
  // on the children replaces a row gap, which columns don't have.
  return (
    <main>
      <PageLayout
        title="Bausteine"
        subtitle="Jeder Zustand einmal, in jedem Thema."
        topBar={false}
        actions={<KitLook />}
      >
        <div className="gap-4 columns-1 md:columns-2 xl:columns-3 *:mb-4 *:break-inside-avoid">
          <TypeSection />
          <ButtonSection />
          <SwitchSection />
          <ChipSection />
          <GradeSection />
          <SubjectSection />
          <FormSection />
          <ValueSection />
          <RowSection />
          <CardSection />
          <DialogSection />
          <EmptySection />
          <StateSection />
          <SettingsSection />
        </div>
      </PageLayout>
    </main>
  );
}

/**
 * The frame around each group of samples. `minmax(0,1fr)` lets the single grid column become
 * narrower than its content. With a plain `1fr`, a long line that can't wrap would push the column
 * beyond the card.
 */
function Section({ title, children }: { title: string; children: ReactNode }) {
  return (
    <section className="card">
      <h2 className="mb-3.5">{title}</h2>
      <div className="grid grid-cols-[minmax(0,1fr)] gap-3">{children}</div>
    </section>
  );
}

/**
 * Puts samples side by side and wraps them, as the page columns can be narrower than a full set of
 * buttons or tiles.
 */
function Row({ children }: { children: ReactNode }) {
  return <div className="flex flex-wrap items-center gap-2.5">{children}</div>;
}

/**
 * Apart from the animated number, these samples are bare elements with global classes such as
 * `big`, `head`, `small` and `caps`. They change with the stylesheet, not with a component.
 */
function TypeSection() {
  return (
    <Section title="Schrift">
      <p className="big">
        <span className="marker">
          <AnimatedNumber to={2.07} digits={2} prefix="Ø " className="num" />
        </span>
      </p>
      <h1>Guten Morgen, Lena</h1>
      <p className="head text-xl">Mathematik</p>
      <p>Aufgaben S. 42 Nr. 3–7 bis Freitag</p>
      <p className="small">B 214 · Fr. Brandl · 08:45 – 09:30</p>
      <p className="caps">Danach heute</p>
    </Section>
  );
}

/**
 * Hover, pressed and focus normally need a pointer or a keyboard and can't all be seen at once.
 * The classes `is-hover`, `is-active` and `is-focus` ask for these looks permanently, so the
 * stylesheet has to keep them in step with the real states. Buttons that show only an icon carry
 * an `aria-label`, since they have no text to be named by. None of the buttons here has a click
 * handler.
 */
function ButtonSection() {
  return (
    <Section title="Schaltflächen">
      <Row>
        <Button variant="primary" icon={<Plus />}>
          Note
        </Button>
        <Button variant="soft">Details</Button>
        <Button>Abbrechen</Button>
        <Button variant="text">Zurück</Button>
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
        <Button icon={<Pencil />} aria-label="Bearbeiten" />
        <Button size="sm" icon={<X />} aria-label="Schließen" />
        <Button icon={<AppleLogoIcon />}>Im App Store laden</Button>
      </Row>
      <Button wide disabled>
        Weniger Optionen anzeigen
      </Button>
    </Section>
  );
}

function SwitchSection() {
  // Drives four switches at once, two of them inverted. An inverted switch shows `!isOn` and
  // stores the opposite of what it reports: while `isOn` is true it is off, and switching it on
  // reports true, stores false and turns the two direct switches off. Both positions therefore
  // stay visible after any click.
  const [isOn, setIsOn] = useState(true);
  const [range, setRange] = useState('day');
  const [mode, setMode] = useState('timer');
  // Used both as the selected option and as the index into `priorityColors`, so the option values
  // have to be numbers that exist there.
  const [priority, setPriority] = useState(3);
  const [view, setView] = useState('week');
  // Only moves the pill of this sample. The real theme of the page is changed by `KitLook`, which
  // has a state of its own.
  const [theme, setTheme] = useState('auto');
  // Index 0 is a filler, because the priorities begin at 1. The start value 3 picks `#ef4444`, and
  // a click on "Normal" stores 2 and picks `#f59e0b`.
  const priorityColors = ['', '#10b981', '#f59e0b', '#ef4444'];

  // The control with `value={null}` shows the state before anything is chosen. Its handler does
  // nothing, so the value stays null even after a click. The locked switches get empty handlers
  // too, as their values are fixed.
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
        <PillChoice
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
 * Appears twice: on the page and inside the form dialog of `DialogSection`. Each instance has its
 * own state, so a choice in the dialog doesn't move the chips on the page.
 */
function ChipSection() {
  // Has to equal the `id` of an item in the row below for a chip to start out selected.
  const [kind, setKind] = useState('homework');
  // Holds the name of the active subject, not its index. "Englisch" is marked as `now` whatever is
  // chosen, so at first `active` and `now` sit on different chips, and a click on "Englisch" shows
  // both on the same one. Both names must be among the first three subjects, since the row shows
  // no others.
  const [subject, setSubject] = useState('Deutsch');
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
 * Shows badges and chips for the same grades, so that their tones can be compared. The value 4
 * appears under both `deutschland` and `oberstufe`, which shows that a number means little without
 * its system.
 */
function GradeSection() {
  // Whole numbers on purpose for the chips: `GradeChip` rounds the text but takes the tone from
  // the exact value. A grade of 2.4 would read "2" in the tone of 2.4.
  const grades = [1, 2, 3, 4, 5, 6];
  return (
    <Section title="Noten">
      <Row>
        {grades.map((grade) => (
          <GradeBadge key={grade} value={grade} system="deutschland" />
        ))}
        <GradeBadge value={1} system="deutschland" pending />
      </Row>
      <Row>
        <GradeBadge value={2} system="deutschland" tendency="+" size="sm" />
        <GradeBadge value={2} system="deutschland" tendency="-" />
        <GradeBadge value={2} system="deutschland" tendency="+" size="lg" />
        <GradeBadge value={15} system="oberstufe" />
        <GradeBadge value={4} system="oberstufe" />
      </Row>
      <Row>
        {grades.map((grade) => (
          <GradeChip key={grade} value={grade} system="deutschland" />
        ))}
      </Row>
    </Section>
  );
}

/**
 * The mapped tiles use the subject name as key. The three extra tiles after them repeat subjects
 * without a clash, because they are separate children outside the mapped array. The second avatar
 * shows a failed image only as long as nothing is served at `/missing.png`.
 */
function SubjectSection() {
  return (
    <Section title="Fächer und Personen">
      <Row>
        {SUBJECTS.map((subject) => (
          <SubjectTile key={subject.name} subject={subject} />
        ))}
        <SubjectTile subject={SUBJECTS[0]} off />
        <SubjectTile subject={SUBJECTS[1]} size="sm" />
        <SubjectTile subject={SUBJECTS[2]} size="lg" />
      </Row>
      <Row>
        <Avatar name="Mia Schneider" />
        <Avatar name="Lena" avatarUrl="/missing.png" />
        <Avatar name="Ben Aydın" avatarUrl="/favicon.png" />
      </Row>
    </Section>
  );
}

/**
 * The inputs use `defaultValue` or no value at all, so the browser keeps what is typed and no
 * state is needed. The error under the birthday is a fixed text: no check runs, and it stays
 * whatever date is entered. The date input needs its value as year-month-day, as in `2026-05-08`.
 * A browser would show it blank for a date written like the birthday above.
 */
function FormSection() {
  const [isShared, setIsShared] = useState(true);
  return (
    <Section title="Formular">
      <FormField label="Titel">
        <input className="input" placeholder="z. B. Aufgaben S. 42 Nr. 3–7" />
      </FormField>
      <FormField label="Name" hint="Wird für die Begrüßung im Dashboard verwendet.">
        <input className="input is-focus" defaultValue="Lena" />
      </FormField>
      <FormField label="Wann hast du Geburtstag?" error="Das Datum liegt in der Zukunft.">
        <input className="input" defaultValue="12.03.2034" />
      </FormField>
      <FormField label="Schule (optional)">
        <input className="input" disabled defaultValue="Goethe-Gymnasium" />
      </FormField>
      <FormField label="Fällig am" icon={<CalendarDays />}>
        <input className="input" type="date" defaultValue="2026-05-08" />
      </FormField>
      <FormField label="Bundesland">
        <select className="input">
          <option>Bayern</option>
          <option>Mecklenburg-Vorpommern</option>
        </select>
      </FormField>
      <FormField label="Notizen (optional)">
        <textarea className="input" placeholder="Optional …" />
      </FormField>
      <FormField label="Mit deiner Gruppe teilen" hint="Sichtbar für 9b">
        <SwitchButton on={isShared} onChange={setIsShared} label="Mit deiner Gruppe teilen" />
      </FormField>
    </Section>
  );
}

/**
 * Also used twice, here and in the form dialog, with separate state for each instance.
 */
function ValueSection() {
  // Lies on a step of the slider: from the minimum 5, four steps of 5 lead to 25, and seventeen
  // lead to the maximum 90. A start value between two steps could not be reached again by sliding.
  const [minutes, setMinutes] = useState(25);
  // Both formatters of this slider get the plain number: 50 becomes "50 %" in one and "50 Prozent"
  // in the other. The slider above passes neither, so it shows the default form.
  const [percent, setPercent] = useState(50);
  const [code, setCode] = useState('K7');
  return (
    <Section title="Werte und Codes">
      <SliderField
        label="Fokusphase"
        value={minutes}
        min={5}
        max={90}
        step={5}
        onChange={setMinutes}
      />
      <SliderField
        label="Transparenz"
        value={percent}
        min={0}
        max={100}
        step={1}
        onChange={setPercent}
        format={(value) => `${value} %`}
        valueText={(value) => `${value} Prozent`}
      />
      <SliderField label="Pause" value={5} min={1} max={30} step={1} onChange={() => {}} disabled />
      <FormField label="Stundenplan-Code">
        <CodeInput value={code} onChange={setCode} label="Stundenplan-Code" />
      </FormField>
      <FormField label="Freundescode">
        <CodeInput value="" onChange={() => {}} length={6} label="Freundescode" />
      </FormField>
      <ProgressBar percent={74} tone="#3b82f6" label="Karten gelernt" />
      <Ruler percent={44} tone="#0d9488" label="Deutschstunde" />
    </Section>
  );
}

/**
 * Lists tasks that can be ticked off, then two rows built by hand from the `row` classes. The
 * title of a task is its identity: it is the React key and the entry in `done`, so two tasks with
 * the same title would be ticked together.
 */
function RowSection() {
  // Holds the titles of the finished tasks. The first entry has to match the title of the last
  // task letter for letter, or no row starts out ticked.
  const [done, setDone] = useState<string[]>(['Protokoll Titration abgeben']);
  // `as const` keeps `today` and `tomorrow` as literal types. Without it `urgency` would be a
  // plain string and could not index `DAY_WORDS`. Two tasks leave the field out, which is why the
  // rows test `'urgency' in task` before they read it.
  const tasks = [
    { title: 'Erörterung: Einleitung schreiben', subject: SUBJECTS[1], urgency: 'today' },
    { title: 'Workbook S. 61 Nr. 2–4', subject: SUBJECTS[2], urgency: 'tomorrow' },
    { title: 'Eine Aufgabe, deren Titel nicht in eine Zeile passt', subject: SUBJECTS[0] },
    { title: 'Protokoll Titration abgeben', subject: SUBJECTS[5] },
  ] as const;

  // Builds a new array each time, as React skips the update when it gets the same array back. A
  // first click on the finished task filters its title out, and a second click appends it again.
  function toggle(title: string) {
    setDone(done.includes(title) ? done.filter((other) => other !== title) : [...done, title]);
  }

  return (
    <Section title="Zeilen">
      <div>
        {tasks.map((task) => (
          <TaskRow
            key={task.title}
            title={task.title}
            meta={task.subject.name}
            dot={task.subject.color}
            urgency={'urgency' in task ? task.urgency : undefined}
            done={done.includes(task.title)}
            right={'urgency' in task && <Badge>{DAY_WORDS[task.urgency]}</Badge>}
            onToggle={() => toggle(task.title)}
            onOpen={() => {}}
          />
        ))}
      </div>
      <div className="rows">
        <button type="button" className="row">
          <SubjectTile subject={SUBJECTS[6]} size="sm" />
          <span className="grow">
            <b className="cut">Biologie</b>
            <small>C 020 → C 012</small>
          </span>
          <Badge tone="var(--hue-amber)" caps>
            RAUM NEU
          </Badge>
        </button>
        <div className="row">
          <Avatar name="Mia Schneider" />
          <span className="grow">
            <b className="cut">Mia will dich adden</b>
            <small>Gestern gefragt</small>
          </span>
          <Button size="sm" variant="soft">
            Annehmen
          </Button>
        </div>
      </div>
    </Section>
  );
}

/**
 * Needs a word for each `urgency` used in `tasks`. It may stand below `RowSection`, because it is
 * read only when that component renders, after the whole module has been evaluated.
 */
const DAY_WORDS = { today: 'heute', tomorrow: 'morgen' };

/**
 * The empty click handlers let the cards show their tappable form without any effect. The quiet
 * box is a bare `well`, the same class that `MetaTile` builds on, so a change to that class shows
 * in both places.
 */
function CardSection() {
  return (
    <Section title="Karten">
      <Card>Karte</Card>
      <Card onClick={() => {}} hoverable>
        Karte zum Antippen
      </Card>
      <Card onClick={() => {}} tone="#0d9488">
        Karte im Ton eines Fachs
      </Card>
      <div className="well p-3.5">Mulde für Ruhiges</div>
      <SectionHeader icon={<Hash />} title="Verlauf" right={<Badge variant="count">3</Badge>} />
      <SectionHeader icon={<Clock />} title="Vergangenes Halbjahr" tone="muted" />
      <SectionHeader icon={<Trash2 />} title="Alles löschen" tone="danger" />
      <div className="grid grid-cols-2 gap-2">
        <MetaTile icon={<CalendarDays />} label="Fällig">
          Fr 8.5.
        </MetaTile>
        <MetaTile icon={<MapPin />} label="Raum">
          B 114
        </MetaTile>
      </div>
    </Section>
  );
}

function DialogSection() {
  // One value for both dialogs, so they can't be open at the same time. Null means that both are
  // closed.
  const [shown, setShown] = useState<'form' | 'question' | null>(null);
  // Lives outside the dialog, so the text outlasts it: whatever was typed is still there when the
  // form is opened again, even after it was closed without saving.
  const [title, setTitle] = useState('Buch Seite 88/2');
  const [isToastShown, setIsToastShown] = useState(false);
  // Counts up instead of switching between true and false, so each click hands `ConfettiBurst` a
  // value it has not had before: 0, 1, 2 and so on.
  const [burst, setBurst] = useState(0);
  // Serves cancel, save and delete alike, as the samples have nothing to store or remove.
  const close = () => setShown(null);

  // The form dialog includes two whole sections to show how it copes with long content. The
  // question replaces the usual footer with its own buttons. `ToastMessage` stays visible in the
  // card as a still sample, while `Toast` is mounted only as long as `isToastShown` is set, and
  // its action takes it away again.
  return (
    <Section title="Dialoge und Effekte">
      <Row>
        <Button onClick={() => setShown('form')}>Formular</Button>
        <Button onClick={() => setShown('question')}>Frage</Button>
        <Button onClick={() => setIsToastShown(!isToastShown)}>Meldung</Button>
        <Button onClick={() => setBurst(burst + 1)}>Konfetti</Button>
      </Row>
      <ModalDialog
        open={shown === 'form'}
        onClose={close}
        dialogLabel="Neue Aufgabe"
        title="Neue Aufgabe"
        eyebrow="Deutsch"
        eyebrowIcon={<BookOpen />}
        headerBadge={<SubjectTile subject={SUBJECTS[1]} />}
        onSave={close}
        saveDisabled={title === ''}
      >
        <FormField label="Titel">
          <input
            className="input"
            value={title}
            onChange={(event) => setTitle(event.target.value)}
          />
        </FormField>
        <ChipSection />
        <ValueSection />
      </ModalDialog>
      <ModalDialog
        open={shown === 'question'}
        onClose={close}
        dialogLabel="Note löschen?"
        title="Note löschen?"
        onDelete={close}
        maxWidth="28rem"
        footer={
          <>
            <Button onClick={close}>Abbrechen</Button>
            <Button variant="danger" onClick={close}>
              Löschen
            </Button>
          </>
        }
      >
        <p>Die Note verschwindet auch aus deinem Schnitt. Du kannst das rückgängig machen.</p>
      </ModalDialog>
      <ToastMessage actionLabel="Rückgängig">Aufgabe angelegt</ToastMessage>
      {isToastShown && (
        <Toast actionLabel="Rückgängig" onAction={() => setIsToastShown(false)}>
          Aufgabe angelegt
        </Toast>
      )}
      <ConfettiBurst trigger={burst} />
    </Section>
  );
}

/**
 * The same component in its compact form without an action and in its full form with one.
 */
function EmptySection() {
  return (
    <Section title="Leer">
      <EmptyState
        compact
        icon={<ClipboardList />}
        title="Nichts offen – stark!"
        description="Keine offenen Aufgaben für heute."
      />
      <EmptyState
        icon={<ClipboardList />}
        title="Noch keine Prüfungen"
        description="Trag deine erste Note oder eine geplante Prüfung ein."
        action={<Button variant="primary">Note hinzufügen</Button>}
      />
    </Section>
  );
}

/**
 * Fixed samples only: nothing here loads, fails or checks the connection, and the reload button
 * has no handler. The first notice passes no `kind` and so shows the default one.
 */
function StateSection() {
  return (
    <Section title="Lädt, Fehler, offline">
      <SkeletonRows count={2} />
      <LoadingLine />
      <Notice>
        Die Verbindung ist abgebrochen. Es wurde nichts halb fertig gespeichert. Prüfe deine
        Verbindung und versuche es erneut.
      </Notice>
      <Notice kind="warning" title="Offline" icon={<CloudOff />}>
        Keine Verbindung zur Cloud.
      </Notice>
      <Notice kind="info">Deine Noten bleiben auf diesem Gerät.</Notice>
      <Notice kind="success">Dein Stundenplan ist übernommen.</Notice>
      <EmptyState
        icon={<TriangleAlert />}
        tone="var(--hue-red)"
        title="Ups – da ist was schiefgelaufen"
        description="Lade die Seite neu – deine Daten sind sicher gespeichert."
        action={
          <Button variant="primary" icon={<RefreshCw />}>
            Neu laden
          </Button>
        }
      />
    </Section>
  );
}

function SettingsSection() {
  const [isOn, setIsOn] = useState(true);
  // Must be one of the option values, here the factor for "Normal". Like the switch below, it
  // affects only this sample: the font size of the app stays the same, whatever the hint says.
  const [size, setSize] = useState(1);
  return (
    <Section title="Einstellungen">
      <div>
        <SettingsRow label="Schriftgröße" hint="Gilt in der ganzen App.">
          <PillChoice
            value={size}
            onChange={setSize}
            options={[
              { value: 0.9, label: 'Klein' },
              { value: 1, label: 'Normal' },
              { value: 1.1, label: 'Groß' },
            ]}
          />
        </SettingsRow>
        <SettingsRow label="Farbige Leisten" hint="Leisten in der Farbe deines Themas." inline>
          <ToggleSwitch checked={isOn} onChange={setIsOn} label="Farbige Leisten" />
        </SettingsRow>
      </div>
    </Section>
  );
}

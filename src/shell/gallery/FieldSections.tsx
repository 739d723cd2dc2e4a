/*
 * Renders the gallery sections for input: a form, sliders and codes, and settings rows. Kit
 * controls mostly get a value and a setter from local state, while the plain inputs and the
 * textarea are uncontrolled and start from defaultValue or a placeholder. Nothing typed here is
 * submitted or stored by these components; leaving the page drops it.
 */
import { CalendarDays } from 'lucide-react';
import { useState } from 'react';
import type { Region } from '#/data/model/records.ts';
import { AddRow } from '../kit/AddRow.tsx';
import { CodeInput } from '../kit/CodeInput.tsx';
import { DateInput } from '../kit/DateInput.tsx';
import { FormField } from '../kit/FormField.tsx';
import { PasswordRuleList } from '../kit/PasswordRuleList.tsx';
import { PillSegmentedControl } from '../kit/PillSegmentedControl.tsx';
import { ProgressBar, Ruler } from '../kit/ProgressBar.tsx';
import { CountrySelect, SubdivisionSelect } from '../kit/RegionSelects.tsx';
import { SettingsRow, SettingsSwitch } from '../kit/SettingsRow.tsx';
import { SliderField } from '../kit/SliderField.tsx';
import { Stepper } from '../kit/Stepper.tsx';
import { SwitchButton } from '../kit/SwitchButton.tsx';
import { Section } from './Section.tsx';

/**
 * Hints and errors are fixed texts. The birthday field shows its error whatever is typed, since no
 * check runs here.
 */
export function FormSection() {
  // A day as year-month-day text, not a Date object. DateInput gets this form and hands its
  // changes straight to the setter.
  const [dueDay, setDueDay] = useState('2026-05-08');
  // One object shared by both selects, so the subdivision field sees a new country at once. It
  // starts with a country and no subdivision. Each select has to report a whole Region, because
  // the setter replaces the object and merges nothing.
  const [region, setRegion] = useState<Region>({ country: 'DE' });
  const [isShared, setIsShared] = useState(true);
  // AddRow gets an onAdd that returns true for every entry and keeps none of them. The password
  // for the rule list is a constant, so the rules shown do not react to any field.
  return (
    <Section title="Formular">
      <FormField label="Titel">
        <input className="input" placeholder="z. B. Aufgaben S. 42 Nr. 3–7" />
      </FormField>
      <FormField label="Name" hint="Für die Begrüßung auf der Seite „Heute“.">
        <input className="input is-focus" defaultValue="Lena" />
      </FormField>
      <FormField label="Wann hast du Geburtstag?" error="Das Datum liegt in der Zukunft.">
        <input className="input" defaultValue="12.03.2034" />
      </FormField>
      <FormField label="Schule (optional)">
        <input className="input" disabled defaultValue="Goethe-Gymnasium" />
      </FormField>
      <FormField label="Fällig am" icon={<CalendarDays />}>
        <DateInput value={dueDay} onChange={setDueDay} />
      </FormField>
      <FormField label="Land">
        <CountrySelect region={region} onChange={setRegion} />
      </FormField>
      <FormField label="Bundesland">
        <SubdivisionSelect region={region} onChange={setRegion} />
      </FormField>
      <FormField label="Notizen (optional)">
        <textarea className="input" placeholder="Optional …" />
      </FormField>
      <FormField label="Mit deiner Gruppe teilen" hint="Sichtbar für 9b">
        <SwitchButton on={isShared} onChange={setIsShared} label="Mit deiner Gruppe teilen" />
      </FormField>
      <AddRow placeholder="z. B. Vokabeltest" buttonLabel="Hinzufügen" onAdd={() => true} />
      <PasswordRuleList password="geheim-1" />
    </Section>
  );
}

/**
 * Pairs controls that can be moved with fixed ones: the disabled slider, the second code field and
 * both bars ignore the state.
 */
export function ValueSection() {
  // Shared by the slider "Fokusphase" and the stepper, so moving one moves the other. The limits 5
  // and 90 and the step 5 are written in both places and have to agree. From 25, less gives 20; at
  // 5 onLess becomes undefined, and at 90 onMore does. Values stay multiples of 5, so a step
  // cannot jump past a limit.
  const [minutes, setMinutes] = useState(25);
  // Turned into text twice: format gives "50 %" and valueText gives "50 Prozent".
  const [percent, setPercent] = useState(50);
  // Starts with two characters to show a field that is partly filled. This CodeInput relies on its
  // default length, while the one below asks for 6.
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
      <Stepper
        lessLabel="Weniger"
        moreLabel="Mehr"
        onLess={minutes > 5 ? () => setMinutes(minutes - 5) : undefined}
        onMore={minutes < 90 ? () => setMinutes(minutes + 5) : undefined}
      >
        {minutes} min
      </Stepper>
      <FormField label="Stundenplan-Code">
        <CodeInput value={code} onChange={setCode} label="Stundenplan-Code" />
      </FormField>
      <FormField label="Freundecode">
        <CodeInput value="" onChange={() => {}} length={6} label="Freundecode" />
      </FormField>
      <ProgressBar percent={74} tone="#3b82f6" label="Karten gelernt" />
      <Ruler percent={44} tone="#0d9488" label="Deutschstunde" />
    </Section>
  );
}

/**
 * SettingsRow takes any control as its child, whereas SettingsSwitch brings its own and needs only
 * checked and onChange.
 */
export function SettingsRowsSection() {
  const [isOn, setIsOn] = useState(true);
  // Must equal an option value exactly, so 1 selects "Normal". The options match the fontScale
  // choices in LookSection, but picking one here does not resize the page.
  const [size, setSize] = useState(1);
  return (
    <Section title="Einstellungen">
      <div>
        <SettingsRow label="Schriftgröße" hint="Gilt in der ganzen App.">
          <PillSegmentedControl
            value={size}
            onChange={setSize}
            options={[
              { value: 0.9, label: 'Klein' },
              { value: 1, label: 'Normal' },
              { value: 1.1, label: 'Groß' },
            ]}
          />
        </SettingsRow>
        <SettingsSwitch
          label="Farbige Leisten"
          hint="Leisten in der Farbe deines Themas."
          checked={isOn}
          onChange={setIsOn}
        />
      </div>
    </Section>
  );
}

/*
 * Asks for school type and grade level, and for what follows from them: final year, vocational
 * branch, and either the upper school's variant or a grading system. The fields shown are derived
 * from the answers on each render, so one change can swap whole parts of the screen. Changes to
 * type, level and G8 go through helpers from yearAnswers, while simple fields are overwritten
 * directly. A vocational type without a grading system is the one thing that blocks the next step.
 */
import { GraduationCap } from 'lucide-react';
import type { GradingSystem } from '#/data/model/records.ts';
import {
  gradeLevelsForSchoolType,
  isBeruflichSchoolType,
  isRealschuleAbschlussYear,
  isVorklasse,
} from '#/data/model/schoolConstants.ts';
import { Card } from '#/shell/kit/Card.tsx';
import { FormField } from '#/shell/kit/FormField.tsx';
import { SectionHeader } from '#/shell/kit/SectionHeader.tsx';
import { SegmentedControl } from '#/shell/kit/SegmentedControl.tsx';
import { SetupOption } from '#/shell/setup/SetupOption.tsx';
import { Marked, SetupFooter, SetupScreen } from '#/shell/setup/SetupScreen.tsx';
import { FachrichtungPicker } from '../../years/FachrichtungPicker.tsx';
import { GradeLevelChips } from '../../years/GradeLevelChips.tsx';
import type { YearWizard } from '../useYearWizard.ts';
import { isOberstufe, withG8, withGradeLevel, withSchoolType } from '../yearAnswers.ts';
import { SchoolTypePicker } from './SchoolTypePicker.tsx';

/**
 * The system is both the stored value and the React key, so it may occur only once within a list.
 */
type SystemOption = [system: GradingSystem, title: string, sub: string];

const REGULAR_SYSTEMS: SystemOption[] = [
  ['deutschland', 'Deutschland', 'Noten 1–6'],
  ['austria', 'Österreich', 'Noten 1–5'],
];

/**
 * 'deutschland' is also among the regular systems, but from here it is stored in a different
 * answer.
 */
const VOCATIONAL_SYSTEMS: SystemOption[] = [
  ['oberstufe', 'Punkte', '0–15'],
  ['deutschland', 'Noten', '1–6'],
];

export function YearSchoolTypeStep(wizard: YearWizard) {
  const { answers, change, next } = wizard;
  const { schoolType, gradeLevel, region } = answers;
  const isVocational = isBeruflichSchoolType(schoolType);
  // For other school types this is false, so a missing regularSystem does not stop the pupil. When
  // a system is lacking, the hint beside the disabled button says why.
  const lacksSystem = isVocational && !answers.berufSystem;
  const hint = lacksSystem && <p className="small text-center">Wähle noch das Notensystem.</p>;

  // The final-year option is a toggle, and it appears only where type and level make a Realschule
  // final year. UpperSchoolCard and SystemField exclude each other: in the upper school no grading
  // system is asked for.
  return (
    <SetupScreen
      title={
        <>
          <Marked>Schulart</Marked> & Jahrgangsstufe
        </>
      }
      sub="Daraus weiß die App, was für ein Jahr das ist."
      footer={<SetupFooter next={next} disabled={lacksSystem} extra={hint} />}
    >
      <SchoolTypePicker
        value={schoolType}
        region={region}
        onChange={(type) => change((current) => withSchoolType(current, type))}
      />
      <GradeLevelField {...wizard} />
      {isRealschuleAbschlussYear(schoolType, gradeLevel) && (
        <SetupOption
          title="Abschlussjahr · Mittlere Reife"
          sub="Realschule, 10. Klasse: Die Noten-Seite bekommt einen Rechner für deinen Abschluss."
          selected={answers.isAbschluss}
          onClick={() => change((current) => ({ ...current, isAbschluss: !current.isAbschluss }))}
        />
      )}
      {isVocational && (
        <FachrichtungPicker
          value={answers.fachrichtung}
          onChange={(fachrichtung) => change((current) => ({ ...current, fachrichtung }))}
        />
      )}
      {isOberstufe(answers) ? <UpperSchoolCard {...wizard} /> : <SystemField {...wizard} />}
    </SetupScreen>
  );
}

function GradeLevelField({ answers: { schoolType, gradeLevel, region }, change }: YearWizard) {
  // The levels on offer depend on the school type, so without one there is nothing to list.
  if (!schoolType) return null;
  // For type F the hint names level 11, for any other type with a Vorklasse level 12. Outside a
  // Vorklasse it is false and shows nothing.
  const hint =
    isVorklasse(schoolType, gradeLevel) &&
    `VK = Vorklasse vor der ${schoolType === 'F' ? 11 : 12}.`;
  // Tapping the chosen level again clears it: with 10 chosen, another tap on 10 passes null on to
  // withGradeLevel.
  return (
    <FormField label="Jahrgangsstufe" hint={hint}>
      <GradeLevelChips
        levels={gradeLevelsForSchoolType(schoolType, region.subdivision)}
        schoolType={schoolType}
        value={gradeLevel}
        onChange={(level) =>
          change((current) => withGradeLevel(current, level === gradeLevel ? null : level))
        }
      />
    </FormField>
  );
}

/**
 * The control works with the strings G8 and G9, the answers with a boolean, so it is translated
 * both ways. With oberG8 set, the text reads "11 und 12", otherwise "12 und 13".
 */
function UpperSchoolCard({ answers: { oberG8 }, change }: YearWizard) {
  return (
    <Card>
      <SectionHeader icon={<GraduationCap />} title="Oberstufe · Q-Phase" />
      <p className="small mt-2 mb-3">
        Ein Jahr über {oberG8 ? '11 und 12' : '12 und 13'} mit vier Halbjahren, Punkte 0–15 und
        Abi-Rechner.
      </p>
      <SegmentedControl
        tinted
        options={[
          { value: 'G9', label: 'G9 · 12/13' },
          { value: 'G8', label: 'G8 · 11/12' },
        ]}
        value={oberG8 ? 'G8' : 'G9'}
        onChange={(kind) => change((current) => withG8(current, kind === 'G8'))}
      />
    </Card>
  );
}

function SystemField({ answers, change }: YearWizard) {
  const isVocational = isBeruflichSchoolType(answers.schoolType);
  // Vocational and regular systems live in separate answers, so a choice made for one kind of
  // school does not overwrite the other. For a vocational type, tapping "Punkte" stores
  // 'oberstufe' in berufSystem, which also releases the next button.
  const field = isVocational ? 'berufSystem' : 'regularSystem';
  // Only the wording depends on Bavaria. Both options stay open there, and neither is chosen for
  // the pupil here.
  const vocationalHint =
    answers.region.subdivision === 'DE-BY'
      ? 'In Bayern zählen an FOS und BOS Punkte.'
      : 'Wähle, wie deine Schule bewertet – das ist je nach Bundesland verschieden.';
  return (
    <FormField label="Notensystem" hint={isVocational && vocationalHint}>
      <div className="grid grid-cols-2 gap-2">
        {(isVocational ? VOCATIONAL_SYSTEMS : REGULAR_SYSTEMS).map(([system, title, sub]) => (
          <SetupOption
            key={system}
            title={title}
            sub={sub}
            selected={answers[field] === system}
            onClick={() => change((current) => ({ ...current, [field]: system }))}
          />
        ))}
      </div>
    </FormField>
  );
}

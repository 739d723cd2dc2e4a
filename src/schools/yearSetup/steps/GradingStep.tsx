import { Info } from 'lucide-react';
import type { GradingSystem } from '#/data/model/records.ts';
import { isBeruflichSchoolType } from '#/data/model/schoolConstants.ts';
import { type SchoolWords, schoolWords } from '#/data/model/schoolWords.ts';
import { usualWeights, usualWeightsText } from '#/data/subjects/usualWeights.ts';
import { gradingSystemFor } from '#/data/years/schoolSetup.ts';
import { GradingProfileSelect } from '#/grades/settings/GradingProfileSelect.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import { SetupOption } from '#/shell/setup/SetupOption.tsx';
import { Marked, SetupFooter, SetupScreen } from '#/shell/setup/SetupScreen.tsx';
import { withSystem, type YearAnswers } from '../yearAnswers.ts';
import { yearProfile } from '../yearProfile.ts';
import type { YearSetup } from '../yearSteps.ts';
import { GradeKindPanel } from './GradeKindPanel.tsx';

const GRADING_CHOICES: { value: GradingSystem; title: string; sub: string }[] = [
  { value: 'deutschland', title: 'Noten 1–6', sub: 'Deutschland · pro Fach einstellbar' },
  { value: 'oberstufe', title: 'Punkte 0–15', sub: 'Oberstufe, FOS & BOS' },
  { value: 'austria', title: 'Noten 1–5', sub: 'Österreich' },
];

export function GradingStep({ answers, change, next }: YearSetup) {
  const { system, schoolType } = answers;
  const words = schoolWords(answers.region, answers);
  return (
    <SetupScreen {...headOf(answers)} footer={<SetupFooter next={next} />}>
      {GRADING_CHOICES.map(({ value, title, sub }) => (
        <SetupOption
          key={value}
          title={title}
          sub={sub}
          selected={value === system}
          onClick={() => change((current) => withSystem(current, value))}
        />
      ))}
      {isBeruflichSchoolType(schoolType) && (
        <Notice kind="info" icon={<Info aria-hidden="true" />}>
          <strong>An FOS und BOS ist das verschieden:</strong> In Bayern zählen Punkte 0–15, in
          anderen Bundesländern teils Noten 1–6. Schau kurz auf ein Zeugnis deiner Schule.
        </Notice>
      )}
      <WeightsQuestion answers={answers} change={change} words={words} />
      <GradeKindPanel words={schoolWords(answers.region, { schoolType })} />
    </SetupScreen>
  );
}

function WeightsQuestion(props: Pick<YearSetup, 'answers' | 'change'> & { words: SchoolWords }) {
  const { answers, change, words } = props;
  const usual = usualWeights(answers);
  const question = `Wie zählen ${words.tests[words.largeTest].plural}?`;
  return (
    <>
      <div className="on-page">
        <h2 className="mt-4 font-bold text-xl">{question}</h2>
        <p className="mt-1 mb-1.5 text-second">{usualWeightsText(usual)}</p>
      </div>
      <GradingProfileSelect
        label={question}
        value={yearProfile(answers)}
        usual={usual.profile}
        onChange={(gradingProfile) => change((current) => ({ ...current, gradingProfile }))}
      />
    </>
  );
}

function headOf({ system, schoolType, region, gradeLevel }: YearAnswers) {
  if (region.country === 'CH') {
    return {
      title: (
        <>
          Noten aus der <Marked>Schweiz</Marked>
        </>
      ),
      sub: 'Bei euch ist die 6 die beste Note. Das kann pultino nicht: Bei Noten 1–6 zählt hier die 1 als beste.',
    };
  }
  const choice = GRADING_CHOICES.find(({ value }) => value === system) ?? GRADING_CHOICES[0];
  const isProposed = [false, true].some(
    (isG8) => system === gradingSystemFor(region, gradeLevel, isG8, schoolType),
  );
  return {
    title: (
      <>
        Du bekommst <Marked>{choice.title}</Marked>
      </>
    ),
    sub: isProposed
      ? 'Passend zu deinem Bundesland und deiner Stufe. Stimmt das nicht, wähl unten ein anderes.'
      : 'Von dir gewählt.',
  };
}

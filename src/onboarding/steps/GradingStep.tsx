import { Info } from 'lucide-react';
import type { GradingSystem, Region, SchoolType } from '#/data/model/records.ts';
import { isBeruflichSchoolType } from '#/data/model/schoolConstants.ts';
import { gradingSystemFor } from '#/data/years/schoolSetup.ts';
import { Notice } from '#/shell/kit/Notice.tsx';
import { SetupOption } from '#/shell/setup/SetupOption.tsx';
import { Marked, SetupFooter, SetupScreen } from '#/shell/setup/SetupScreen.tsx';
import { GradeKindPanel } from './GradeKindPanel.tsx';

const ONBOARDING_GRADING_CHOICES: { value: GradingSystem; title: string; sub: string }[] = [
  { value: 'deutschland', title: 'Noten 1–6', sub: 'Deutschland · pro Fach einstellbar' },
  { value: 'oberstufe', title: 'Punkte 0–15', sub: 'Oberstufe, FOS & BOS' },
  { value: 'austria', title: 'Noten 1–5', sub: 'Österreich' },
];

export interface GradingStepProps {
  system: GradingSystem;
  schoolType: SchoolType | null;
  region: Region;
  grade: number | null;
  onSystem: (system: GradingSystem) => void;
  next: () => void;
}

export function GradingStep(props: GradingStepProps) {
  const { system, schoolType, region, grade, onSystem, next } = props;
  const choice = ONBOARDING_GRADING_CHOICES.find(({ value }) => value === system);
  const isProposed = [false, true].some(
    (startsInGrade11) => system === gradingSystemFor(region, grade, startsInGrade11, schoolType),
  );

  return (
    <SetupScreen
      title={
        <>
          Du bekommst <Marked>{(choice ?? ONBOARDING_GRADING_CHOICES[0]).title}</Marked>
        </>
      }
      sub={
        isProposed
          ? 'Passend zu deinem Bundesland und deiner Stufe. Stimmt das nicht, wähl unten ein anderes.'
          : 'Von dir gewählt.'
      }
      footer={<SetupFooter next={next} />}
    >
      {ONBOARDING_GRADING_CHOICES.map(({ value, title, sub }) => (
        <SetupOption
          key={value}
          title={title}
          sub={sub}
          selected={value === system}
          onClick={() => onSystem(value)}
        />
      ))}
      {isBeruflichSchoolType(schoolType) && (
        <Notice kind="info" icon={<Info aria-hidden="true" />}>
          <strong>An FOS und BOS ist das verschieden:</strong> In Bayern zählen Punkte 0–15, in
          anderen Bundesländern teils Noten 1–6. Schau kurz auf ein Zeugnis deiner Schule.
        </Notice>
      )}
      <GradeKindPanel />
    </SetupScreen>
  );
}

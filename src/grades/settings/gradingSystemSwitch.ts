import type { Grade, GradingSystem, SchoolYear, Subject } from '#/data/model/records.ts';
import { isBeruflichSchoolType } from '#/data/model/schoolConstants.ts';
import { gradeScale, gradesOutsideScale } from '#/data/subjects/gradeScales.ts';

interface GradingSystemOption {
  id: GradingSystem;
  title: string;
  sub: string;
}

const GRADING_SYSTEM_OPTIONS: GradingSystemOption[] = [
  { id: 'deutschland', title: 'Deutschland', sub: 'Noten 1–6' },
  { id: 'austria', title: 'Österreich', sub: 'Noten 1–5' },
];

/** For vocational schools. */
const UPPER_GRADING_SYSTEM_OPTIONS: GradingSystemOption[] = [
  { id: 'oberstufe', title: 'Punkte', sub: '0–15' },
  { id: 'deutschland', title: 'Deutschland', sub: 'Noten 1–6' },
];

export function gradingSystemOptions(schoolYear: SchoolYear | undefined): GradingSystemOption[] {
  return isBeruflichSchoolType(schoolYear?.schoolType)
    ? UPPER_GRADING_SYSTEM_OPTIONS
    : GRADING_SYSTEM_OPTIONS;
}

/** What the pupil is asked before the subjects of the year change their system. */
export function gradingSystemQuestion(
  system: GradingSystem,
  subjects: Subject[],
  grades: Grade[],
  schoolYear: SchoolYear | undefined,
): { title: string; text: string } {
  const { label, min, max } = gradeScale(system);
  const isVocational = isBeruflichSchoolType(schoolYear?.schoolType);
  const count = subjects.filter((subject) => isVocational || subject.system !== 'oberstufe').length;
  const outsideCount = gradesOutsideScale(grades, system).length;

  const lines = [
    `${count} ${count === 1 ? 'Fach wird' : 'Fächer werden'} umgestellt – nur im Schuljahr „${schoolYear?.name ?? 'aktuell'}". Andere Schuljahre bleiben unberührt.`,
  ];
  if (outsideCount > 0) {
    lines.push(
      '',
      `Achtung: ${outsideCount} eingetragene ${outsideCount === 1 ? 'Note liegt' : 'Noten liegen'} außerhalb von ${min}–${max}.`,
      'Sie bleiben gespeichert und rechnen weiter mit. Stellst du zurück, ist wieder alles normal.',
    );
  }
  return { title: `Notensystem auf „${label}" umstellen?`, text: lines.join('\n') };
}

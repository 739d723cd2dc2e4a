import { dayStartPlus } from '#/data/base/dates.ts';
import type { GradingSystem, Subject } from '#/data/model/records.ts';
import { ABSENCE_KINDS, ABSENCE_STATUS_LABELS } from '#/data/model/schoolConstants.ts';
import type { GradingConfig } from '#/data/model/settings.ts';
import { gradeScale } from '#/data/subjects/gradeScales.ts';
import { offeredGradeKinds } from '#/grades/entry/gradeForm.ts';
import { gradeKindLabel } from '#/grades/rules/gradeKinds.ts';
import type { LessonReference } from '../../language/lessonWords.ts';
import { type LessonCalendar, lessonDay } from '../../quickEntry/entryDates.ts';
import { markSystem } from '../../quickEntry/lineNumbers.ts';

export type PickerSlot =
  'kind' | 'subject' | 'gradeKind' | 'value' | 'date' | 'absenceKind' | 'absenceStatus';

export interface ChipOption {
  /** Empty for "none". For a date, its day: "morgen" and "nächste Stunde" can have the same id. */
  id: string;
  label: string;
  color?: string;
}

export interface ChipOptionRequest {
  mode: 'create' | 'search';
  /** The subject whose marks and lesson days are offered. */
  subjectId?: string;
  system: GradingSystem;
  config: GradingConfig;
}

interface ChipOptionContext extends ChipOptionRequest, LessonCalendar {
  subjects: Subject[];
  now: Date;
}

const KIND_LABELS = {
  create: { grade: 'Note', task: 'Aufgabe', termin: 'Termin', absence: 'Fehlzeit' },
  search: { all: 'Alles', grade: 'Noten', task: 'Aufgaben' },
};

const LESSON_OPTIONS: [label: string, lesson: LessonReference][] = [
  ['nächste Stunde', { direction: 'next', nth: 1 }],
  ['übernächste Stunde', { direction: 'next', nth: 2 }],
  ['letzte Stunde', { direction: 'previous', nth: 1 }],
];

const DAY_OPTIONS: [label: string, daysAhead: number][] = [
  ['heute', 0],
  ['morgen', 1],
  ['übermorgen', 2],
  ['in einer Woche', 7],
  ['gestern', -1],
  ['vorgestern', -2],
];

export function chipOptions(slot: PickerSlot, context: ChipOptionContext): ChipOption[] {
  const { mode, subjects, subjectId, config } = context;
  switch (slot) {
    case 'kind':
      return optionsOf(KIND_LABELS[mode]);
    case 'subject':
      return [
        { id: '', label: 'Kein Fach' },
        ...subjects.map(({ id, name, color }) => ({ id, label: name, color })),
      ];
    case 'gradeKind':
      return [
        ...offeredGradeKinds(config).map((id) => ({ id, label: gradeKindLabel(id, config) })),
        ...config.customKinds.map(({ id, label }) => ({ id, label })),
      ];
    case 'value':
      return gradeScale(markSystem(subjectId, context)).valueOptions.map((value) => ({
        id: `${value}`,
        label: `${value}`,
      }));
    case 'date':
      return [{ id: '', label: 'Kein Datum' }, ...dateOptions(context)];
    case 'absenceKind':
      return ABSENCE_KINDS.map(({ id, label }) => ({ id, label }));
    case 'absenceStatus':
      return optionsOf(ABSENCE_STATUS_LABELS);
  }
}

/** The id of each option is the local midnight of its day. */
function dateOptions(context: ChipOptionContext): ChipOption[] {
  const { subjectId, now } = context;
  const lessons = LESSON_OPTIONS.flatMap(([label, lesson]) => {
    const day = subjectId ? lessonDay(lesson, subjectId, context, now) : null;
    return day === null ? [] : { id: `${day}`, label };
  });
  const days = DAY_OPTIONS.map(([label, daysAhead]) => ({
    id: `${dayStartPlus(now, daysAhead)}`,
    label,
  }));
  return [...lessons, ...days];
}

function optionsOf(labels: Record<string, string>): ChipOption[] {
  return Object.entries(labels).map(([id, label]) => ({ id, label }));
}

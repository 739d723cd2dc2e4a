import { now } from '#/data/base/clock.ts';
import { minuteOfDay, timeToMinutes } from '#/data/base/dates.ts';
import { absenceName } from '#/data/model/absenceName.ts';
import type { Absence } from '#/data/model/records.ts';
import { useAppStore } from '#/data/store/store.ts';
import { testName } from '#/grades/rules/gradeKinds.ts';
import { type AbsenceFields, findMissedExams } from '#/planner/absences/absenceForm.ts';
import { addSchoolDays } from '#/planner/absences/absences.ts';
import { continuation, continuedAbsence } from '#/planner/absences/continuedAbsence.ts';
import { useAbsenceSettings } from '#/planner/absences/useAbsenceSettings.ts';
import { draftDateLabel, type QuickEntryDraft } from '../../quickEntry/draft.ts';
import { buildCaptureAbsence } from './captureRecords.ts';
import type { SaveContext, StoredEntry } from './savedEntry.ts';
import { savedAbsenceText } from './savedText.ts';

export const ABSENCE_COLOR = '#f59e0b';

/** Stores the absence of the draft, or makes the one longer that it continues. */
export function useSaveAbsence(context: SaveContext, openEditor: (absence: Absence) => void) {
  const settings = useAbsenceSettings();
  const calendar = { ...context, weekOf: context.resolveWeek, settings };
  const today = context.now;

  async function store(
    fields: AbsenceFields,
  ): Promise<Pick<StoredEntry, 'revert'> & { absence: Absence }> {
    const { absences, addAbsence, updateAbsence, deleteAbsence } = useAppStore.getState();
    const known = continuedAbsence(fields, absences, context);
    if (!known) {
      const absence = await addAbsence(fields);
      const wasKnown = absences.some(({ id }) => id === absence.id);
      return { absence, revert: async () => (wasKnown ? undefined : deleteAbsence(absence.id)) };
    }
    const { endDate, missed, excuseDueDate, note } = known;
    const patch = continuation(known, fields, calendar);
    await updateAbsence(known.id, patch);
    return {
      absence: { ...known, ...patch },
      revert: () => updateAbsence(known.id, { endDate, missed, excuseDueDate, note }),
    };
  }

  return async function saveAbsence(draft: QuickEntryDraft): Promise<StoredEntry> {
    const fields = buildCaptureAbsence(draft, calendar, today);
    const { absence, revert } = await store(fields);
    const exams = findMissedExams(fields, useAppStore.getState().grades);
    const entry: StoredEntry = {
      label: absenceName(absence),
      color: ABSENCE_COLOR,
      text: savedAbsenceText(absence, today),
      record: absence,
      edit: () => openEditor(absence),
      revert,
      missedExams: exams,
    };
    const nextDay = addSchoolDays(today.getTime(), 1, context.holidays);
    const namesNoDay = !draft.dateTokenRange && fields.startDate === today.getTime();
    if (!namesNoDay || nextDay === null || !isSchoolOver(fields)) return entry;

    // In the evening, "krank" can be about today or only about the next school day.
    const laterChoice = {
      label: `Erst ${draftDateLabel(nextDay, today)}`,
      async choose() {
        await revert();
        return saveAbsence({ ...draft, date: nextDay });
      },
    };
    const missedChoices = exams.map((exam) => ({
      label: `${testName(exam, context.config)} verpasst`,
      choose: async () => ({ ...entry, missedExams: [exam] }),
    }));
    return { ...entry, missedExams: [], choices: [laterChoice, ...missedChoices] };
  };
}

/** Whether the lessons of this only day are over. */
function isSchoolOver({ scope, startDate, endDate, missed }: AbsenceFields): boolean {
  const minute = minuteOfDay(new Date(now()));
  const isOneDay = scope === 'day' && startDate === endDate;
  return isOneDay && missed.length > 0 && missed.every(({ end }) => timeToMinutes(end) <= minute);
}

import * as v from 'valibot';
import { orAbsent, TrimmedText, validItems } from '#/data/base/valueSchemas.ts';
import { logEvent } from '#/data/clients/eventLog.ts';
import { requestAi, requireAiBackend, requireAiFeature } from '#/data/services/aiRequestService.ts';
import { filesToAiUploads } from '#/data/services/aiUploadService.ts';
import type { NamedSubject } from '#/data/subjects/findSubject.ts';
import type { RecognizedLessonRow } from './draftRows.ts';

const Row = v.object({
  weekday: v.pipe(
    v.union([v.number(), v.string()]),
    v.transform(Number),
    v.picklist([1, 2, 3, 4, 5, 6]),
  ),
  start: TrimmedText,
  end: TrimmedText,
  subjectName: TrimmedText,
  room: orAbsent(TrimmedText),
  teacher: orAbsent(TrimmedText),
});

const Answer = v.fallback(
  v.object({ lessons: validItems(Row), assumedTimes: v.fallback(v.boolean(), false) }),
  { lessons: [], assumedTimes: false },
);

interface RecognizedTimetable {
  /** Never empty. */
  lessons: RecognizedLessonRow[];
  /** Neither the files nor the note gave any times, so the AI filled in standard ones. */
  assumedTimes: boolean;
}

/** Reads the lessons from photos or PDFs of a timetable. */
export async function recognizeTimetableFromFiles(request: {
  subjects: NamedSubject[];
  files: File[];
  note?: string;
}): Promise<RecognizedTimetable> {
  requireAiBackend();
  if (request.files.length === 0) throw new Error('Bitte mindestens ein Foto oder PDF hinzufügen.');
  await requireAiFeature(
    'schedule',
    'Stundenplan per KI einzulesen ist gerade vorübergehend deaktiviert.',
  );

  const body = {
    subjects: subjectHints(request.subjects),
    files: await filesToAiUploads(request.files),
    note: request.note?.trim() || undefined,
  };
  return invokeAiSchedule(body, 'ai-schedule-generated');
}

/** Returns the whole timetable after the edit, not only the changed lessons. */
export async function editTimetableWithAi(request: {
  subjects: NamedSubject[];
  lessons: RecognizedLessonRow[];
  instruction: string;
}): Promise<RecognizedLessonRow[]> {
  requireAiBackend();
  const instruction = request.instruction.trim();
  if (!instruction) throw new Error('Schreib kurz, was geändert werden soll.');
  await requireAiFeature(
    'schedule',
    'Stundenplan per KI zu bearbeiten ist gerade vorübergehend deaktiviert.',
  );

  const lessons = request.lessons.map(({ weekday, start, end, subjectName, room, teacher }) => {
    return { weekday, start, end, subjectName, room, teacher };
  });
  const body = { mode: 'edit', subjects: subjectHints(request.subjects), lessons, instruction };
  return (await invokeAiSchedule(body, 'ai-schedule-edited')).lessons;
}

async function invokeAiSchedule(body: object, eventSource: string): Promise<RecognizedTimetable> {
  const options = { failureText: 'KI-Erkennung fehlgeschlagen.', logSource: 'ai-schedule' };
  const timetable = v.parse(Answer, await requestAi('ai-schedule', body, options));
  const { lessons } = timetable;
  if (lessons.length === 0) throw new Error('Die KI hat keinen Stundenplan erkannt.');

  logEvent('info', eventSource, `${lessons.length} Stunden`, { lessonCount: lessons.length });
  return timetable;
}

/** The only fields of a subject that are sent to the AI. */
function subjectHints(subjects: NamedSubject[]): NamedSubject[] {
  return subjects.map(({ name, short }) => ({ name, short }));
}

import { useState } from 'react';
import { backendFailureText } from '#/data/clients/connectionFailure.ts';
import type { NamedSubject } from '#/data/subjects/findSubject.ts';
import type { CheckConsent } from '#/shell/consent/useAiConsent.tsx';
import { usePickedFiles } from '#/shell/photos/usePickedFiles.ts';
import { recognizeTimetableFromFiles } from './aiTimetableService.ts';
import { recognizedDraftRows, type TimetableDraftRow } from './draftRows.ts';

const TIMETABLE_PHOTO_LIMIT = 4;

export interface RecognizedDraft {
  rows: TimetableDraftRow[];
  assumedTimes: boolean;
}

export type TimetableRecognition = ReturnType<typeof useTimetableRecognition>;

/** Turns the picked files into a draft. Keeps files and `note`, so that the pupil can try again. */
export function useTimetableRecognition(subjects: NamedSubject[], checkConsent: CheckConsent) {
  const picked = usePickedFiles(TIMETABLE_PHOTO_LIMIT);
  const [note, setNote] = useState('');
  const [phase, setPhase] = useState<'idle' | 'asking' | 'reading'>('idle');
  const [error, setError] = useState<string | null>(null);
  const [draft, setDraft] = useState<RecognizedDraft | null>(null);

  async function start(): Promise<void> {
    setPhase('asking');
    try {
      if (!(await checkConsent())) return;
      setError(null);
      setPhase('reading');
      const files = picked.items.map(({ file }) => file);
      const result = await recognizeTimetableFromFiles({ subjects, files, note });
      setDraft({ rows: recognizedDraftRows(result.lessons), assumedTimes: result.assumedTimes });
    } catch (cause) {
      setError(backendFailureText(cause, 'Etwas ist schiefgelaufen.'));
    } finally {
      setPhase('idle');
    }
  }

  function add(files: File[]): void {
    setError(null);
    picked.add(files);
  }

  return {
    picked: { ...picked, add, note, setNote },
    busy: phase !== 'idle',
    isReading: phase === 'reading',
    error,
    draft,
    start,
    dropDraft: () => setDraft(null),
  };
}

import { useState } from 'react';
import type { CheckConsent } from '#/shell/consent/useAiConsent.tsx';
import { recognizeTimetableFromFiles } from './aiScheduleService.ts';
import { recognizedDraftRows, type SubjectHint, type TimetableDraftRow } from './draftRows.ts';
import { usePickedFiles } from './usePickedFiles.ts';

export interface RecognizedDraft {
  rows: TimetableDraftRow[];
  assumedTimes: boolean;
}

export type TimetableRecognition = ReturnType<typeof useTimetableRecognition>;

/** From the picked files to a draft. Files and hint outlast a failure, for the next try. */
export function useTimetableRecognition(subjects: SubjectHint[], checkConsent: CheckConsent) {
  const picked = usePickedFiles();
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
      const result = await recognizeTimetableFromFiles({ subjects, files, note: picked.note });
      setDraft({ rows: recognizedDraftRows(result.lessons), assumedTimes: result.assumedTimes });
    } catch (cause) {
      setError((cause instanceof Error && cause.message) || 'Etwas ist schiefgelaufen.');
    } finally {
      setPhase('idle');
    }
  }

  function add(files: File[]): void {
    setError(null);
    picked.add(files);
  }

  return {
    picked: { ...picked, add },
    busy: phase !== 'idle',
    isReading: phase === 'reading',
    error,
    draft,
    start,
    dropDraft: () => setDraft(null),
  };
}

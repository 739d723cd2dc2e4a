import { countOf } from '#/data/base/german.ts';
import { useAppStore } from '#/data/store/store.ts';
import { AudienceNote } from '#/planner/editors/AudienceNote.tsx';
import { useAudienceText } from '#/planner/editors/useHomeworkSharing.ts';
import { type HomeworkRow, hasTitle, homeworkTask } from '../drafts/homeworkDraft.ts';

interface SharingNoteProps {
  rows: HomeworkRow[];
  onKeepPrivate: () => void;
}

/** Says which of the rows will be shared, and with whom. */
export function SharingNote({ rows, onKeepPrivate }: SharingNoteProps) {
  const subjects = useAppStore((state) => state.subjects);
  const audienceOf = useAudienceText();
  const audiences = rows
    .filter(hasTitle)
    .flatMap((row) => audienceOf(homeworkTask(row, subjects)) ?? []);
  if (audiences.length === 0) return null;

  const counts = [...new Set(audiences)].map((audience) => {
    const { length: count } = audiences.filter((one) => one === audience);
    return `${audience}: ${countOf(count, 'Aufgabe', 'Aufgaben')}`;
  });
  return <AudienceNote onKeepPrivate={onKeepPrivate}>{counts.join(' · ')}</AudienceNote>;
}

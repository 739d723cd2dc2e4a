import { Pencil, Trash2 } from 'lucide-react';
import { useState } from 'react';
import { formatDate } from '#/data/base/dates.ts';
import type { FocusSession } from '#/data/model/records.ts';
import { useAppStore } from '#/data/store/store.ts';
import { FOCUS_MODE_LABELS } from '#/data/study/focusModes.ts';
import { studiedTimeText } from '#/data/study/studyTotals.ts';
import { useAction } from '#/shell/hooks/useAction.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { FOCUS_MODE_ICONS } from '#/shell/kit/focusModeIcons.ts';
import { Tile } from '#/shell/kit/Tile.tsx';
import { useFocusTarget } from '../focus/useFocusTimer.ts';
import { StudySessionEditor } from './StudySessionEditor.tsx';
import './sessionRow.css';

const DAY_FORMAT = { weekday: 'short', day: '2-digit', month: '2-digit' } as const;

export function StudySessionRow({ session }: { session: FocusSession }) {
  const [view, setView] = useState<'row' | 'editor' | 'question'>('row');
  const { subject, test, title } = useFocusTarget(session);
  const showRow = () => setView('row');
  if (view === 'editor') return <StudySessionEditor session={session} onClose={showRow} />;
  if (view === 'question') return <DeleteQuestion sessionId={session.id} onNo={showRow} />;

  const subjectName = subject?.name ?? 'Allgemein';
  const day = formatDate(session.startedAt, DAY_FORMAT);
  const ModeIcon = FOCUS_MODE_ICONS[session.mode] ?? FOCUS_MODE_ICONS.timer;
  return (
    // Focusable, so that a tap moves the focus to the row, which then shows its buttons.
    <div className="session-row" tabIndex={-1}>
      <Tile size="sm" tone={subject?.color} off={!subject}>
        <ModeIcon aria-hidden="true" />
      </Tile>
      <span className="grow">
        <b className="title">
          {subjectName}
          {test && ` · ${title}`}
        </b>
        <span className="meta">
          {day} · {FOCUS_MODE_LABELS[session.mode]}
        </span>
      </span>
      <b className="title num whitespace-nowrap">{studiedTimeText(session.focusedMs)}</b>
      <span className="session-row-actions">
        <Button
          size="sm"
          icon={<Pencil />}
          title="Bearbeiten"
          aria-label={`${subjectName}, ${day} bearbeiten`}
          onClick={() => setView('editor')}
        />
        <Button
          size="sm"
          icon={<Trash2 />}
          title="Löschen"
          aria-label={`${subjectName}, ${day} löschen`}
          onClick={() => setView('question')}
        />
      </span>
    </div>
  );
}

function DeleteQuestion({ sessionId, onNo }: { sessionId: string; onNo: () => void }) {
  const deleting = useAction(useAppStore((state) => state.deleteFocusSession));
  return (
    <div className="session-row">
      <span className="grow">
        <b className="title">Session löschen?</b>
        {deleting.error && (
          <span className="small bad" role="alert">
            Das hat nicht geklappt.
          </span>
        )}
      </span>
      <Button
        size="sm"
        variant="danger"
        busy={deleting.busy}
        onClick={() => deleting.run(sessionId)}
      >
        Ja
      </Button>
      <Button size="sm" autoFocus onClick={onNo}>
        Nein
      </Button>
    </div>
  );
}

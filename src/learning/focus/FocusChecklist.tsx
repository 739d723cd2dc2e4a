import { ListChecks } from 'lucide-react';
import { useState } from 'react';
import type { Grade, Subject } from '#/data/model/records.ts';
import { Badge } from '#/shell/kit/Badge.tsx';
import { Button } from '#/shell/kit/Button.tsx';
import { ModalDialog } from '#/shell/kit/ModalDialog.tsx';
import { SubjectTile } from '#/shell/kit/Tile.tsx';
import { countWithStatus, readyPercent } from './checklistProgress.ts';
import { TestTopics } from './TestTopics.tsx';

interface FocusChecklistProps {
  test: Grade;
  title: string;
  subject?: Subject;
  isRunning: boolean;
  /** False during a break, which hides the button but does not close an open dialog. */
  hasButton: boolean;
}

export function FocusChecklist(props: FocusChecklistProps) {
  const { test, title, subject, isRunning, hasButton } = props;
  const [isOpen, setIsOpen] = useState(false);
  const items = test.studyChecklist ?? [];
  const greenCount = countWithStatus(items, 'green');
  const close = () => setIsOpen(false);

  return (
    <>
      {hasButton && (
        <Button
          variant="tone"
          icon={<ListChecks />}
          title="Lerncheckliste für diese Prüfung anzeigen und bearbeiten"
          onClick={() => setIsOpen(true)}
        >
          Lerncheckliste
          <Badge variant="solid">
            {items.length > 0 ? `${greenCount}/${items.length}` : 'Öffnen'}
          </Badge>
        </Button>
      )}
      <ModalDialog
        open={isOpen}
        onClose={close}
        dialogLabel="Lerncheckliste"
        title={`Lerncheckliste · ${title}`}
        headerBadge={subject && <SubjectTile subject={subject} />}
        hasChanges={false}
        footer={
          <>
            {isRunning && (
              <span className="small flex grow items-center gap-2.5 whitespace-nowrap">
                <i className="pulse good" />
                Timer läuft weiter
              </span>
            )}
            <Button variant="primary" onClick={close}>
              Fertig
            </Button>
          </>
        }
      >
        <div className="flex items-start justify-between gap-3">
          <div>
            <b className="title">
              {greenCount} von {items.length} Themen gemeistert
            </b>
            <span className="meta">Fach: {subject?.name ?? 'Prüfungsvorbereitung'}</span>
          </div>
          <b className="head num whitespace-nowrap">{readyPercent(items)}% bereit</b>
        </div>
        <TestTopics
          test={test}
          emptyText="Noch keine Themen eingetragen. Trage unten Stichpunkte ein!"
          placeholder="+ Thema während des Lernens notieren..."
          addLabel="Thema hinzufügen"
        />
      </ModalDialog>
    </>
  );
}

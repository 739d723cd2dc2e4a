import { ListChecks, X } from 'lucide-react';
import { useState } from 'react';
import { countOf } from '#/data/base/german.ts';
import type { Grade } from '#/data/model/records.ts';
import { useAppStore } from '#/data/store/store.ts';
import { StudyChecklist } from '#/shell/entry/StudyChecklist.tsx';
import { Button } from '#/shell/kit/Button.tsx';
import { ModalDialog } from '#/shell/kit/ModalDialog.tsx';
import { SectionHeader } from '#/shell/kit/SectionHeader.tsx';
import { readyPercent } from '../focus/checklistProgress.ts';
import type { FocusTarget } from '../focus/focusTarget.ts';
import { TestTopics } from '../focus/TestTopics.tsx';
import { DueDays, HubFigure, HubTile } from './HubTile.tsx';

interface ChecklistTileProps {
  test: Grade;
  target: FocusTarget;
  isLeaving: boolean;
  onDeselect: () => void;
}

export function ChecklistTile({ test, target, isLeaving, onDeselect }: ChecklistTileProps) {
  const updateGrade = useAppStore((state) => state.updateGrade);
  const [isEditing, setIsEditing] = useState(false);
  const items = test.studyChecklist ?? [];
  const closeEditor = () => setIsEditing(false);

  return (
    <HubTile name="check" isLeaving={isLeaving}>
      <SectionHeader
        icon={<ListChecks />}
        title="Lerncheckliste"
        right={<Button size="sm" icon={<X />} aria-label="Test abwählen" onClick={onDeselect} />}
      />
      <div className="mb-3 flex items-start justify-between gap-3">
        <HubFigure
          caption={<span className="small">{target.label}</span>}
          value={readyPercent(items)}
          unit="% bereit"
        />
        <DueDays date={test.date} />
      </div>
      <TestTopics
        key={test.id}
        test={test}
        emptyText="Was kommt dran? Trag die Themen ein und hak sie per Ampel ab."
        placeholder="Thema hinzufügen"
        addLabel="Hinzufügen"
      />
      <p className="hub-foot">
        <button type="button" className="hub-link" onClick={() => setIsEditing(true)}>
          Bearbeiten
        </button>
        {countOf(items.length, 'Thema', 'Themen')}
      </p>
      <ModalDialog
        open={isEditing}
        onClose={closeEditor}
        dialogLabel="Lerncheckliste"
        title={`Lerncheckliste · ${target.title}`}
        hasChanges={false}
        footer={
          <Button variant="primary" onClick={closeEditor}>
            Fertig
          </Button>
        }
      >
        <StudyChecklist
          framed={false}
          showHeader={false}
          items={items}
          deadline={test.studyDeadline}
          onChange={(studyChecklist) => updateGrade(test.id, { studyChecklist })}
          onDeadlineChange={(studyDeadline) => updateGrade(test.id, { studyDeadline })}
        />
      </ModalDialog>
    </HubTile>
  );
}

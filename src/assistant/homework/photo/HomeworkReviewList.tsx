import { Check } from 'lucide-react';
import { countOf } from '#/data/base/german.ts';
import type { Subject } from '#/data/model/records.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import type { HomeworkSaving } from '../drafts/useSaveHomework.ts';
import { RemoveRowButton, SubjectSelect, TitleInput } from '../review/RowControls.tsx';
import { HomeworkDuePicker, type HomeworkDuePickerProps } from './HomeworkDuePicker.tsx';
import type { PhotoCapture } from './usePhotoCapture.ts';

export interface HomeworkReviewListProps {
  capture: PhotoCapture;
  saving: HomeworkSaving;
  onSaved: () => void;
}

export function HomeworkReviewList({ capture, saving, onSaved }: HomeworkReviewListProps) {
  const { rows, hint, subjects } = capture;

  function restart() {
    saving.clearError();
    capture.restart();
  }

  async function save() {
    if (await saving.save(rows)) onSaved();
  }

  if (rows.length === 0) {
    return (
      <>
        <Notice>Keine Hausaufgaben mehr übrig. {saving.error}</Notice>
        <Button onClick={restart}>Zurück</Button>
      </>
    );
  }
  return (
    <>
      <Notice
        kind="success"
        title={`${countOf(rows.length, 'Hausaufgabe', 'Hausaufgaben')} erkannt`}
      >
        Bitte prüfen und bei Bedarf anpassen.
      </Notice>
      {hint && <Notice kind="info">{hint}</Notice>}
      <div className="grid gap-2">
        {rows.map((row) => (
          <ReviewCard
            key={row.id}
            row={row}
            subjects={subjects}
            isLocked={saving.busy || saving.isSaved(row)}
            onChange={(change) => capture.changeRow(row.id, change)}
            onRemove={() => capture.removeRow(row.id)}
          />
        ))}
      </div>
      {saving.error && <Notice>{saving.error}</Notice>}
      <div className="-mb-2 grid gap-0.5">
        <Button
          variant="primary"
          className="min-h-12.5"
          icon={<Check />}
          busy={saving.busy}
          onClick={save}
        >
          {countOf(rows.length, 'Aufgabe', 'Aufgaben')} speichern
        </Button>
        <Button variant="text" disabled={saving.busy} onClick={restart}>
          Neu
        </Button>
      </div>
    </>
  );
}

interface ReviewCardProps extends HomeworkDuePickerProps {
  subjects: Subject[];
  isLocked: boolean;
  onRemove: () => void;
}

function ReviewCard({ row, subjects, isLocked, onChange, onRemove }: ReviewCardProps) {
  return (
    <fieldset
      disabled={isLocked}
      className="grid min-w-0 grid-cols-[minmax(0,1fr)_auto] gap-x-0.5 gap-y-2 rounded-[20px] border border-line p-2.5 pr-0.5"
    >
      <TitleInput label="Titel" value={row.title} onChange={(title) => onChange({ title })} />
      <RemoveRowButton onClick={onRemove} />
      <div className="col-span-full flex flex-wrap items-center gap-1.5 pr-2">
        <SubjectSelect
          subjects={subjects}
          value={row.subjectId}
          onChange={(subjectId) => onChange({ subjectId })}
        />
        <HomeworkDuePicker row={row} onChange={onChange} />
      </div>
    </fieldset>
  );
}

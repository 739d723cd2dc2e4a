import type { Subject } from '#/data/model/records.ts';
import { RemoveRowButton, SubjectMenu, TitleInput } from '../review/RowControls.tsx';
import { HomeworkDuePicker, type HomeworkDuePickerProps } from './HomeworkDuePicker.tsx';

interface HomeworkRowCardProps extends HomeworkDuePickerProps {
  subjects: Subject[];
  isLocked: boolean;
  onRemove: () => void;
}

/** A recognised piece of homework, for the pupil to check and correct. */
export function HomeworkRowCard({
  row,
  subjects,
  isLocked,
  onChange,
  onRemove,
}: HomeworkRowCardProps) {
  return (
    <fieldset
      disabled={isLocked}
      className="grid min-w-0 grid-cols-[minmax(0,1fr)_auto] gap-x-0.5 gap-y-2 rounded-[20px] border border-line p-2.5 pr-0.5"
    >
      <TitleInput label="Titel" value={row.title} onChange={(title) => onChange({ title })} />
      <RemoveRowButton onClick={onRemove} />
      <div className="col-span-full flex flex-wrap items-center gap-1.5 pr-2">
        <SubjectMenu
          subjects={subjects}
          value={row.subjectId}
          onChange={(subjectId) => onChange({ subjectId, isPreselected: false })}
        />
        <HomeworkDuePicker row={row} onChange={onChange} />
      </div>
    </fieldset>
  );
}

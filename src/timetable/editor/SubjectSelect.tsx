import type { ComponentProps } from 'react';
import type { Subject } from '#/data/model/records.ts';
import { FormField } from '#/shell/kit/FormField.tsx';
import { Select } from '#/shell/kit/Select.tsx';
import { SubjectTile } from '#/shell/kit/Tile.tsx';

interface SubjectSelectProps extends ComponentProps<typeof Select> {
  /** The chosen subject, for its tile. */
  subject?: Pick<Subject, 'name' | 'icon' | 'color'>;
}

export function SubjectSelect({ subject, ...select }: SubjectSelectProps) {
  return (
    <FormField label="Fach">
      <div className="relative flex items-center">
        <Select className={subject && 'pl-12'} {...select} />
        {subject && (
          <span className="pointer-events-none absolute left-2 flex">
            <SubjectTile subject={subject} size="sm" />
          </span>
        )}
      </div>
    </FormField>
  );
}

interface OwnSubjectSelectProps {
  subjects: Subject[];
  subjectId: string;
  onChange: (subjectId: string) => void;
}

/** Selects one of the pupil's subjects by its id. */
export function OwnSubjectSelect({ subjects, subjectId, onChange }: OwnSubjectSelectProps) {
  const subject = subjects.find(({ id }) => id === subjectId);
  return (
    <SubjectSelect options={subjects} value={subjectId} onChange={onChange} subject={subject} />
  );
}

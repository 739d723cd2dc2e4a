import type { ReactNode } from 'react';
import type { Subject } from '#/data/model/records.ts';
import { FormField } from '#/shell/kit/FormField.tsx';
import { SubjectTile } from '#/shell/kit/Tile.tsx';

interface SubjectSelectProps {
  value: string;
  onChange: (value: string) => void;
  /** The chosen subject, for its tile. */
  subject?: Pick<Subject, 'name' | 'icon' | 'color'>;
  /** The options. */
  children: ReactNode;
}

export function SubjectSelect({ value, onChange, subject, children }: SubjectSelectProps) {
  return (
    <FormField label="Fach">
      <div className="relative flex items-center">
        <select
          className={subject ? 'input pl-12' : 'input'}
          value={value}
          onChange={(event) => onChange(event.target.value)}
        >
          {children}
        </select>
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

/** One of the pupil's subjects, by id. */
export function OwnSubjectSelect({ subjects, subjectId, onChange }: OwnSubjectSelectProps) {
  const subject = subjects.find(({ id }) => id === subjectId);
  return (
    <SubjectSelect value={subjectId} onChange={onChange} subject={subject}>
      {subjects.map(({ id, name }) => (
        <option key={id} value={id}>
          {name}
        </option>
      ))}
    </SubjectSelect>
  );
}

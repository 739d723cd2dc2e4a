import { Check } from 'lucide-react';
import type { Subject } from '#/data/model/records.ts';
import { SubjectTile } from '#/shell/kit/Tile.tsx';
import type { AbschlussSubjectRow } from './abschluss.ts';
import { enterExamGrade, toggleAbschlussSubject } from './abschlussChanges.ts';
import { changeAbschluss } from './useAbschluss.ts';

const GRADES = [1, 2, 3, 4, 5, 6];

interface AbschlussExamRowProps {
  row: AbschlussSubjectRow;
  subject: Subject;
  /** True for a subject that cannot be chosen, because enough others are. */
  disabled: boolean;
}

/** Lets the pupil choose a subject for the final exam and enter its exam grades. */
export function AbschlussExamRow({ row, subject, disabled }: AbschlussExamRowProps) {
  const { subjectId, subjectName, pruefungsfach, jahresfortgang } = row;
  return (
    <li>
      <button
        type="button"
        className="row"
        aria-pressed={pruefungsfach}
        disabled={disabled}
        onClick={() => changeAbschluss(toggleAbschlussSubject(subjectId))}
      >
        <span className="tick">
          <Check aria-hidden="true" />
        </span>
        <SubjectTile subject={subject} size="sm" />
        <b className="grow">{subjectName}</b>
        <span className="small">Jahr {jahresfortgang ?? '–'}</span>
      </button>
      {pruefungsfach && <ExamGrades row={row} />}
    </li>
  );
}

function ExamGrades({ row }: { row: AbschlussSubjectRow }) {
  const { subjectId, subjectName, schriftlich, muendlich, gesamtnote } = row;
  const enter = (exam: 'written' | 'oral') => (grade: number | null) =>
    changeAbschluss(enterExamGrade(exam, subjectId, grade));
  return (
    <fieldset
      className="flex flex-wrap items-end gap-x-4 gap-y-2.5 pb-3.5 pl-[36px] text-second text-sm/normal"
      aria-label={`Prüfungsnoten in ${subjectName}`}
    >
      <AbschlussGradeSelect label="schriftlich" value={schriftlich} onChange={enter('written')} />
      <AbschlussGradeSelect label="mündlich" value={muendlich} onChange={enter('oral')} />
      <span className="pb-[11px]">
        Zeugnisnote <b className="text-[1rem] text-strong">{gesamtnote ?? '–'}</b>
      </span>
    </fieldset>
  );
}

interface AbschlussGradeSelectProps {
  label: string;
  value: number | null;
  onChange: (grade: number | null) => void;
}

function AbschlussGradeSelect({ label, value, onChange }: AbschlussGradeSelectProps) {
  return (
    <label>
      {label}
      <select
        className="input sm w-[88px]"
        value={value ?? ''}
        onChange={(event) => onChange(Number(event.target.value) || null)}
      >
        <option value="">–</option>
        {GRADES.map((grade) => (
          <option key={grade}>{grade}</option>
        ))}
      </select>
    </label>
  );
}

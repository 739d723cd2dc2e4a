import { FormField } from '#/shell/kit/FormField.tsx';
import { Select } from '#/shell/kit/Select.tsx';
import { TextField } from '#/shell/kit/TextField.tsx';
import {
  type CourseDecision,
  courseDecisionOptions,
  namesNewCourse,
  withCourseAction,
} from './courseDecisions.ts';
import type { CourseQuestions } from './transitionService.ts';

interface CourseDecisionCardProps {
  decision: CourseDecision;
  questions: CourseQuestions;
  toGrade: number;
  onChange: (decision: CourseDecision) => void;
}

export function CourseDecisionCard(props: CourseDecisionCardProps) {
  const { decision, questions, onChange } = props;
  const options = courseDecisionOptions(questions.isManaged);
  return (
    <section
      className="well grid grid-cols-1 gap-3 p-4 sm:grid-cols-2"
      aria-label={decision.sourceName}
    >
      <div>
        <b className="title">{decision.sourceName}</b>
        <span className="meta">{decision.sourceSubject || 'Fach noch nicht zugeordnet'}</span>
      </div>
      <FormField
        label="Entscheidung"
        hint={options.find(({ value }) => value === decision.action)?.description}
      >
        <select
          className="input"
          value={decision.action}
          onChange={({ target }) =>
            onChange(withCourseAction(decision, options[target.selectedIndex].value))
          }
        >
          {options.map(({ value, label }) => (
            <option key={value} value={value}>
              {label}
            </option>
          ))}
        </select>
      </FormField>
      {decision.action === 'choose-existing' && <TargetCourseField {...props} />}
      {namesNewCourse(decision.action) && (
        <>
          <TextField
            label="Kursname"
            value={decision.courseName}
            onChange={(courseName) => onChange({ ...decision, courseName })}
          />
          <TextField
            label="Fach"
            value={decision.subjectName}
            onChange={(subjectName) => onChange({ ...decision, subjectName })}
          />
        </>
      )}
    </section>
  );
}

function TargetCourseField({
  decision,
  questions: { targets },
  toGrade,
  onChange,
}: CourseDecisionCardProps) {
  return (
    <div className="col-span-full">
      <FormField
        label={`Kurs in Klasse ${toGrade}`}
        hint={
          targets.length === 0 && `Für Klasse ${toGrade} ist noch kein vorhandener Kurs auswählbar.`
        }
      >
        <Select
          emptyLabel="Kurs auswählen …"
          options={targets.map(({ id, name, subjectName }) => ({
            id,
            name: subjectName ? `${name} · ${subjectName}` : name,
          }))}
          value={decision.targetGroupId ?? ''}
          onChange={(id) => onChange({ ...decision, targetGroupId: id || undefined })}
        />
      </FormField>
    </div>
  );
}

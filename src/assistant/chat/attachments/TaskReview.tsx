import '../proposals/proposals.css';
import { CircleCheck, X } from 'lucide-react';
import { countOf } from '#/data/base/german.ts';
import { taskKindLabel } from '#/grades/rules/gradeKinds.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { AnswerRow, DayPill } from '../cards/AnswerRow.tsx';
import { useShownRecords, useSubject } from '../cards/useShownRecords.ts';
import { useChat } from '../useChatHandlers.ts';
import type { ReadTask } from './attachmentHandlers.ts';

export interface TaskReviewProps {
  tasks: ReadTask[];
  onChange: (tasks: ReadTask[]) => void;
  onSave: () => void;
  onCancel: () => void;
}

export function TaskReview({ tasks, onChange, onSave, onCancel }: TaskReviewProps) {
  return (
    <>
      {tasks.map((task) => (
        <Row
          key={task.id}
          task={task}
          onRemove={() => onChange(tasks.filter((other) => other !== task))}
        />
      ))}
      <div className="proposal-buttons">
        <Button onClick={onCancel}>Abbrechen</Button>
        <Button variant="primary" disabled={tasks.length === 0} onClick={onSave}>
          {countOf(tasks.length, 'Aufgabe', 'Aufgaben')} eintragen
        </Button>
      </div>
    </>
  );
}

function Row({ task, onRemove }: { task: ReadTask; onRemove: () => void }) {
  const { config } = useChat();
  const subject = useSubject(task.subjectId);
  // After a save that failed halfway.
  const isSaved = useShownRecords('tasks', [task.id]).length > 0;
  return (
    <AnswerRow
      subject={subject}
      title={task.title}
      detail={[subject?.name ?? 'Ohne Fach', taskKindLabel(task.kind, config)]}
      trailing={
        <>
          <DayPill day={task.dueDate} />
          {isSaved ? (
            <CircleCheck className="good" role="img" aria-label="Eingetragen" />
          ) : (
            <Button
              variant="text"
              size="sm"
              className="-mx-2"
              icon={<X />}
              aria-label={`${task.title} nicht eintragen`}
              onClick={onRemove}
            />
          )}
        </>
      }
    />
  );
}

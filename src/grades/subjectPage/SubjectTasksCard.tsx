import { ListTodo } from 'lucide-react';
import { useMemo } from 'react';
import { now } from '#/data/clock.ts';
import type { Subject, Task } from '#/data/records.ts';
import { useAppStore } from '#/data/store/store.ts';
import { DAY_MS } from '#/shell/dates.ts';
import { Badge } from '#/shell/kit/Badge.tsx';
import { SectionHeader } from '#/shell/kit/SectionHeader.tsx';
import { daysAheadLabel, shortDayText } from '../dayTexts.ts';
import { iconForTaskKind } from '../taskKindIcons.ts';
import { openTasks } from './subjectFigures.ts';

export function SubjectTasksCard({ subject }: { subject: Subject }) {
  const stored = useAppStore((state) => state.tasks);
  const tasks = useMemo(() => openTasks(stored, subject.id), [stored, subject.id]);
  return (
    <section className="card">
      <SectionHeader
        icon={<ListTodo aria-hidden="true" />}
        title="Aufgaben"
        right={<Badge variant="count">{tasks.length} offen</Badge>}
      />
      {tasks.length === 0 && <p className="small">Keine offenen Aufgaben – stark!</p>}
      <ul>
        {tasks.map((task) => (
          <TaskLine key={task.id} task={task} />
        ))}
      </ul>
    </section>
  );
}

function TaskLine({ task }: { task: Task }) {
  const { title, kind, dueDate } = task;
  const Icon = iconForTaskKind(kind);
  const isUrgent = dueDate !== undefined && dueDate < now() + 2 * DAY_MS;
  return (
    <li
      className={isUrgent ? 'task-line tone urgent' : 'task-line'}
      style={{ '--tone': isUrgent ? 'var(--hue-orange)' : undefined }}
    >
      <Icon aria-hidden="true" />
      <span className="grow">
        <b className="title cut">{title}</b>
        <span className="meta">{dueDate === undefined ? 'Ohne Datum' : shortDayText(dueDate)}</span>
      </span>
      {dueDate !== undefined && <b className="when">{daysAheadLabel(dueDate)}</b>}
    </li>
  );
}

import { Check, Users, X } from 'lucide-react';
import { useMemo } from 'react';
import { formatDayMonthShort, relativeDayOrDate } from '#/data/base/dates.ts';
import { groupSameHomework, homeworkOfTask, isSameHomework } from '#/data/homework/sameHomework.ts';
import type { FriendTask, Subject, Task } from '#/data/model/records.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useAction } from '#/shell/hooks/useAction.ts';
import { useHasSettled } from '#/shell/hooks/useHasSettled.ts';
import { Avatar } from '#/shell/kit/Avatar.tsx';
import { Button } from '#/shell/kit/Button.tsx';
import { classNames } from '#/shell/kit/classNames.ts';
import { Notice } from '#/shell/kit/Notice.tsx';
import { SectionCountHeader } from './SectionCountHeader.tsx';

const CLASSMATE_GROUPS_SHOWN = 3;

/** The received homework, to accept or to decline. */
export function ClassmatesTasksPanel({ today }: { today: number }) {
  const groups = useReceivedHomework(today);
  const hasSettled = useHasSettled(groups.map(([first]) => first.id).join());
  if (groups.length === 0) return null;
  return (
    <section className="pb-1.5">
      <SectionCountHeader
        icon={<Users aria-hidden="true" />}
        title="Von Mitschülern"
        count={groups.length}
      />
      <div className={classNames('grid grid-cols-1 gap-2', !hasSettled && 'pointer-events-none')}>
        {groups.slice(0, CLASSMATE_GROUPS_SHOWN).map((group) => (
          <ReceivedHomeworkCard key={group[0].id} group={group} />
        ))}
      </div>
    </section>
  );
}

function ReceivedHomeworkCard({ group }: { group: FriendTask[] }) {
  const [first] = group;
  const { acceptFriendTask, dismissFriendTask } = useAppStore.getState();
  const answer = useAction(async (isAccepted: boolean) => {
    if (isAccepted) await acceptFriendTask(first);
    await dismissFriendTask(group.map(({ id }) => id));
  });

  return (
    <article className="card flex gap-3 p-3.5">
      <Avatar name={first.ownerName} />
      <div className="grow wrap-anywhere">
        <b className="title">{first.title}</b>
        {first.description && <p className="small whitespace-pre-wrap">{first.description}</p>}
        <span className="meta">{originText(group)}</span>
        <div className="mt-2.5 flex flex-wrap gap-2">
          <Button
            size="sm"
            variant="soft"
            icon={<Check />}
            busy={answer.busy}
            onClick={() => answer.run(true)}
          >
            Annehmen
          </Button>
          <Button size="sm" icon={<X />} disabled={answer.busy} onClick={() => answer.run(false)}>
            Ablehnen
          </Button>
        </div>
        {answer.error && <Notice>Das hat nicht geklappt. Versuch es noch einmal.</Notice>}
      </div>
    </article>
  );
}

function originText(group: FriendTask[]): string {
  const [{ subjectName, dueDate }] = group;
  const owners = [...new Set(group.map(({ ownerName }) => ownerName))];
  const due = dueDate
    ? `${relativeDayOrDate(dueDate)} · ${formatDayMonthShort(dueDate)}`
    : 'Ohne Fälligkeit';
  return [`Von ${owners.join(', ')}`, subjectName && `Fach: ${subjectName}`, `Fällig: ${due}`]
    .filter(Boolean)
    .join(' · ');
}

function useReceivedHomework(today: number): FriendTask[][] {
  const friendTasks = useAppStore((state) => state.friendTasks);
  const dismissedIds = useAppStore((state) => state.dismissedFriendTaskIds);
  const tasks = useAppStore((state) => state.tasks);
  const subjects = useAppStore((state) => state.subjects);
  return useMemo(
    () => dueFirst(receivedHomeworkGroups(friendTasks, dismissedIds, tasks, subjects), today),
    [friendTasks, dismissedIds, tasks, subjects, today],
  );
}

/** Puts what is overdue last, so that it does not hide new homework: only a few cards are shown. */
function dueFirst(groups: FriendTask[][], today: number): FriendTask[][] {
  const isOverdue = ([{ dueDate = today }]: FriendTask[]) => dueDate < today;
  return [...groups.filter((group) => !isOverdue(group)), ...groups.filter(isOverdue).toReversed()];
}

/** The received homework to accept or decline, with the same work of several pupils grouped. */
function receivedHomeworkGroups(
  friendTasks: FriendTask[],
  dismissedIds: Set<string>,
  tasks: Task[],
  subjects: Subject[],
): FriendTask[][] {
  // An accepted task without a due date hides all received homework with its title and subject.
  // Once done, the task hides nothing: otherwise later homework of that title would never be shown.
  const takenOver = tasks
    .filter(({ sharedFrom, done, dueDate }) => sharedFrom?.length && (dueDate || !done))
    .map((task) => homeworkOfTask(task, subjects));
  return groupSameHomework(
    friendTasks.filter(
      (shared) =>
        !dismissedIds.has(shared.id) && !takenOver.some((own) => isSameHomework(own, shared)),
    ),
  );
}

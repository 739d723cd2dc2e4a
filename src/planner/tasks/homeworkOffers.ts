import { groupSameHomework, homeworkOfTask } from '#/data/homework/sameHomework.ts';
import { correctionOf, isTaskFor } from '#/data/homework/takenOver.ts';
import type { FriendTask, Subject, Task } from '#/data/model/records.ts';

/** Received homework that the pupil has yet to accept or to decline. */
export interface HomeworkOffer {
  /** The same work of several pupils; the first one represents it. */
  group: FriendTask[];
  /** The pupil's own task, if the author has corrected the homework since it was accepted. */
  outdated?: Task;
}

/** What is overdue comes last, so that it does not hide new homework: only a few are shown. */
export function homeworkOffers(
  friendTasks: FriendTask[],
  dismissedIds: Set<string>,
  tasks: Task[],
  subjects: Subject[],
  today: number,
): HomeworkOffer[] {
  const corrections = friendTasks.flatMap((shared): HomeworkOffer[] => {
    const outdated = tasks.find((task) => correctionOf(task, shared) !== null);
    return outdated ? [{ group: [shared], outdated }] : [];
  });
  const groups = newHomeworkGroups(friendTasks, dismissedIds, tasks, subjects);
  const offers = [...corrections, ...groups.map((group) => ({ group }))];
  const isPast = (offer: HomeworkOffer) => isOverdue(offer, today);
  return [...offers.filter((offer) => !isPast(offer)), ...offers.filter(isPast).toReversed()];
}

export function isOverdue({ group: [{ dueDate }] }: HomeworkOffer, today: number): boolean {
  return dueDate !== undefined && dueDate < today;
}

function newHomeworkGroups(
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
  const answeredTasks = friendTasks.filter(({ id }) => dismissedIds.has(id));
  return groupSameHomework(
    friendTasks.filter(
      (shared) =>
        !dismissedIds.has(shared.id) &&
        !takenOver.some((own) => isTaskFor(own, shared, answeredTasks)),
    ),
  );
}

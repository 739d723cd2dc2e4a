import type { Task } from '../../model/records.ts';
import type { LoginEvent } from '../../services/authService.ts';

/** What other areas do for the store. Only `findSharingGroups` may fail. */
interface Reactions {
  /** Lessons, lesson changes or rotation weeks have changed: updates the shared timetable. */
  republishTimetable(): void;
  /** Tasks have changed: updates connected task lists a few seconds later. */
  syncTaskLists(): void;
  /** A task is shared, or its shared copy is out of date. */
  publishTask(task: Task): Promise<void>;
  withdrawTask(taskId: string): Promise<void>;
  /** Somebody has signed in, or is still signed in when the app starts. */
  recordLogin(event: LoginEvent): void;
  /** The account is connected with task lists. Called after every sync that finds this. */
  followTaskLists(): void;
  /** The automatic sync was stopped, possibly before its first run had ended. */
  syncStopped(): void;
  /** What friends and classmates share may have changed. */
  refreshFriendTasks(): void;
  /**
   * Ids of the pupil's courses in a subject, else of the classes, with which homework can be
   * shared; null when they could not be read.
   */
  findSharingGroups(schoolPeriodId: string, subjectName: string): Promise<string[] | null>;
}

/** The reactions that a change of records can name. */
export type Reaction = 'republishTimetable' | 'syncTaskLists';

/** Used until `connectReactions` is called, and so in tests of the store: does nothing. */
export const NO_REACTIONS: Reactions = {
  republishTimetable: () => {},
  syncTaskLists: () => {},
  publishTask: async () => {},
  withdrawTask: async () => {},
  recordLogin: () => {},
  followTaskLists: () => {},
  syncStopped: () => {},
  refreshFriendTasks: () => {},
  findSharingGroups: async () => null,
};

let reactions = NO_REACTIONS;

/** Called once by `app/connectAreas.ts`, so that the store needs to know none of the areas. */
export function connectReactions(all: Reactions): void {
  reactions = all;
}

export function react<Name extends keyof Reactions>(
  name: Name,
  ...details: Parameters<Reactions[Name]>
): ReturnType<Reactions[Name]> {
  const run = reactions[name] as (...args: unknown[]) => ReturnType<Reactions[Name]>;
  return run(...details);
}

/**
 * What other areas do after records were written. Each area puts its function in when it starts;
 * until then nothing happens, so the store needs to know none of them.
 */
const reactions = {
  /** Lessons, lesson changes or rotation weeks are different: the shared timetable follows. */
  republishSchedule: () => {},
  /** Tasks are different: connected task lists follow a few seconds later. */
  syncTaskLists: () => {},
};

export type Reaction = keyof typeof reactions;

export function onReaction(reaction: Reaction, run: () => void): void {
  reactions[reaction] = run;
}

export function react(reaction: Reaction): void {
  reactions[reaction]();
}

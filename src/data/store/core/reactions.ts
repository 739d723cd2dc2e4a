/** Functions of other areas that the store calls, or an area before them. */
export interface Reactions {
  /** The timetable that friends see may have changed: updates their copy. */
  republishTimetable(): void;
  /** Tasks have changed: updates connected external task lists a few seconds later. */
  syncTaskLists(): void;
  /** The account is connected with external task lists: keeps them up to date from now on. */
  followTaskLists(): void;
  /** The account's automatic sync has stopped: also stops the updates of external task lists. */
  syncStopped(): void;
  /** Called before signing out, while the account can still be reached. Never fails. */
  signingOut(): Promise<void>;
  /** What offers help beside a text that may be a private call for help; null for any other text. */
  helpHintFor(text: string): Promise<string | null>;
}

/**
 * `app/connectAreas.ts` replaces these, so that the store needs to know none of the areas. In tests
 * of the store, they do nothing.
 */
export const reactions: Reactions = {
  republishTimetable() {},
  syncTaskLists() {},
  followTaskLists() {},
  syncStopped() {},
  async signingOut() {},
  helpHintFor: async () => null,
};

// Another pupil, who has an account, too, and sometimes uses a device of the first one.

/** How the guest's address and the titles of the guest's tasks begin. */
export const GUEST = 'gast';

export interface Guest {
  email: string;
  titles: string[];
}

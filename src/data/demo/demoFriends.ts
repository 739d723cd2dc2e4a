import { now } from '../base/clock.ts';
import { addDays } from '../base/dates.ts';
import type { Friend, UserProfile } from '../model/friendTypes.ts';

export const DEMO_PUPIL_NAME = 'Mia';

export const DEMO_FRIENDS: UserProfile[] = [
  { userId: 'demo-emma', displayName: 'Emma', friendCode: 'EM4K7P' },
  { userId: 'demo-jonas', displayName: 'Jonas', friendCode: 'JN8R3T' },
  { userId: 'demo-leon', displayName: 'Leon', friendCode: 'LN5W9B' },
  { userId: 'demo-sophie', displayName: 'Sophie', friendCode: 'SP2H6X' },
];

export function demoProfile(name: string | undefined): UserProfile {
  return { userId: 'demo-mia', displayName: name || DEMO_PUPIL_NAME, friendCode: 'MA7D4K' };
}

export function demoFriends(): Friend[] {
  return DEMO_FRIENDS.map((profile, index) => ({
    ...profile,
    friendshipId: `demo-f-${index + 1}`,
    friendsSince: addDays(now(), -(30 - 5 * index)).getTime(),
  }));
}

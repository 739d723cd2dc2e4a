import { demoFriends, demoProfile } from '../../demo/demoFriends.ts';
import type { UserProfile } from '../../model/friendTypes.ts';
import { displayNameOrAnonymous } from '../../social/wordFilter.ts';
import { getState, setState } from '../core/state.ts';
import type { AppData } from '../core/types.ts';

type FriendshipService = typeof import('../../services/friendshipService.ts');

const friendshipService = () => import('../../services/friendshipService.ts');

let loadsStarted = 0;
let loadShown = 0;

/** The pupil's profile, friends and requests. Only the account stores them. */
export const friendActions = {
  loadFriends,
  sendFriendRequest: (code: string) => change((service) => service.requestFriendshipByCode(code)),
  sendFriendRequestToUser: (userId: string) =>
    change((service) => service.requestFriendshipWithUser(userId)),
  acceptFriendRequest: (id: string) => change((service) => service.acceptFriendship(id)),
  declineFriendRequest: (id: string) => change((service) => service.deleteFriendship(id)),
  removeFriend: (id: string) => change((service) => service.deleteFriendship(id)),

  setMyProfile(myProfile: UserProfile): void {
    setState({ myProfile });
  },
};

/** Never fails: when the lists cannot be read, the former ones stay. */
async function loadFriends(): Promise<void> {
  const { authUser, settings } = getState();
  if (!authUser) return setState(friendsWithoutAccount(settings));

  const load = ++loadsStarted;
  setState({ friendsLoading: true });
  try {
    const overview = await (await friendshipService()).fetchFriendOverview();
    const myProfile = await loadMyProfile(settings?.name, overview?.myProfile);
    if (!overview || getState().authUser?.id !== authUser.id || load < loadShown) return;
    loadShown = load;
    const { friends, incoming, outgoing, hasDeckShares } = overview;
    const requests = { incomingRequests: incoming, outgoingRequests: outgoing };
    setState({ myProfile, friends, ...requests, friendsFailed: false });
    if (hasDeckShares || getState().incomingDeckShares.length > 0) void getState().loadDeckShares();
  } catch (error) {
    console.warn('loadFriends failed:', error);
    if (load === loadsStarted) setState({ friendsFailed: true });
  } finally {
    if (load === loadsStarted) setState({ friendsLoading: false });
  }
}

/** Sends a change of friends or requests to the account, then reloads the friend lists. */
async function change(request: (service: FriendshipService) => Promise<unknown>): Promise<void> {
  await request(await friendshipService());
  await loadFriends();
}

function friendsWithoutAccount(settings: AppData['settings']): Partial<AppData> {
  return {
    myProfile: settings?.demo ? demoProfile(settings.name) : null,
    friends: settings?.demo ? demoFriends() : [],
    incomingRequests: [],
    outgoingRequests: [],
    friendsLoading: false,
    friendsFailed: false,
  };
}

async function loadMyProfile(
  name: string | undefined,
  known: UserProfile | null | undefined,
): Promise<UserProfile | null> {
  try {
    const { getOrCreateMyProfile } = await import('../../services/profileService.ts');
    // A name with a blocked word would be refused, and without a profile there is no friend code.
    return await getOrCreateMyProfile(name?.trim() && displayNameOrAnonymous(name), known);
  } catch (error) {
    console.warn('getOrCreateMyProfile failed:', error);
    return null;
  }
}

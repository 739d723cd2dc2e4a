export interface UserProfile {
  userId: string;
  displayName: string;
  friendCode: string;
  avatarUrl?: string;
}

export interface Friend extends UserProfile {
  friendshipId: string;
  friendsSince: number;
}

/** There is no picture and no friend code before the two are friends. */
export interface FriendRequest extends Pick<UserProfile, 'userId' | 'displayName'> {
  id: string;
  /** What the two have in common, as it is shown, such as "Klasse 8b". */
  common?: string;
  createdAt: number;
}

export interface FriendLists {
  /** Sorted by name. */
  friends: Friend[];
  /** Newest first, like `outgoing`. */
  incoming: FriendRequest[];
  outgoing: FriendRequest[];
}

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

export interface FriendRequest extends UserProfile {
  id: string;
  createdAt: number;
}

export interface FriendLists {
  /** Sorted by name. */
  friends: Friend[];
  /** Newest first, like `outgoing`. */
  incoming: FriendRequest[];
  outgoing: FriendRequest[];
}

import { useEffect, useState } from 'react';
import { useAppStore } from '#/data/store/store.ts';
import { FriendSuggestionsCard } from '../bar/FriendSuggestionsCard.tsx';
import { AddFriendSheet, type AddFriendTab } from '../friends/AddFriendSheet.tsx';
import { AddFriendByCodeCard } from './AddFriendByCodeCard.tsx';
import { BlockedPupilsCard } from './BlockedPupilsCard.tsx';
import { FriendListCard } from './FriendListCard.tsx';
import { FriendRequestsCard } from './FriendRequestsCard.tsx';
import { MyProfileCard } from './MyProfileCard.tsx';
import { SharingOptionsCard } from './SharingOptionsCard.tsx';

/** The friends section of the settings, for a pupil who is signed in. */
export function FriendsCards() {
  const [sheetTab, setSheetTab] = useState<AddFriendTab>();
  useEffect(() => void useAppStore.getState().loadFriends(), []);

  return (
    <div className="@container">
      <div className="stack @3xl:grid-cols-2">
        <div className="stack">
          <MyProfileCard onOpenQr={() => setSheetTab('friend')} />
          <AddFriendByCodeCard onScan={() => setSheetTab('scan')} />
          <FriendRequestsCard />
          <FriendSuggestionsCard />
        </div>
        <div className="stack">
          <FriendListCard />
          <SharingOptionsCard />
          <BlockedPupilsCard />
        </div>
      </div>
      <AddFriendSheet
        open={sheetTab !== undefined}
        initialTab={sheetTab}
        onClose={() => setSheetTab(undefined)}
      />
    </div>
  );
}

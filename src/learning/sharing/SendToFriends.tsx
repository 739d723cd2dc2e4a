import { Check, Send } from 'lucide-react';
import { useState } from 'react';
import { Link } from 'react-router';
import { countOf } from '#/data/base/german.ts';
import { toggleInList } from '#/data/base/toggleInList.ts';
import { useAppStore } from '#/data/store/store.ts';
import { ParentConsentGate } from '#/shell/consent/ParentConsentGate.tsx';
import { useAction } from '#/shell/hooks/useAction.ts';
import { Avatar } from '#/shell/kit/Avatar.tsx';
import { Button } from '#/shell/kit/Button.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import { SheetSection } from '#/shell/kit/SheetSection.tsx';
import { SignInNotice } from '#/shell/kit/SignInNotice.tsx';
import { WithoutFriends } from '#/social/friends/WithoutFriends.tsx';

interface SendToFriendsProps {
  deckId: string;
  hasCards: boolean;
}

export function SendToFriends(props: SendToFriendsProps) {
  const isSignedIn = useAppStore((state) => state.authUser !== null);
  return (
    <SheetSection title="An Freunde senden">
      {isSignedIn ? (
        <ParentConsentGate mode="block">
          <FriendChoice {...props} />
        </ParentConsentGate>
      ) : (
        <SignInNotice>Melde dich an, um Kästen direkt an deine Freunde zu schicken.</SignInNotice>
      )}
    </SheetSection>
  );
}

function FriendChoice({ deckId, hasCards }: SendToFriendsProps) {
  const friends = useAppStore((state) => state.friends);
  const [chosen, setChosen] = useState<string[]>([]);
  /** How many friends got the deck the last time it was sent. */
  const [reached, setReached] = useState<number | null>(null);
  const sending = useAction(async () => {
    setReached(await useAppStore.getState().sendDeckToFriends(deckId, chosen));
    setChosen([]);
  });
  const sendLabel = chosen.length > 0 ? `An ${chosen.length} senden` : 'Freunde auswählen';

  function toggle(userId: string) {
    setReached(null);
    setChosen(toggleInList(chosen, userId));
  }

  if (friends.length === 0) {
    return (
      <div className="well grid justify-items-start gap-2.5 p-4">
        <WithoutFriends>
          <p className="small">
            Du hast noch keine Freunde hinzugefügt. Unter „Freunde“ kannst du welche per Code
            hinzufügen.
          </p>
          <Link className="btn soft sm" to="/einstellungen?section=friends">
            Freunde hinzufügen
          </Link>
        </WithoutFriends>
      </div>
    );
  }
  return (
    <>
      <div className="rows well max-h-52 overflow-y-auto px-4">
        {friends.map(({ userId, displayName, avatarUrl }) => (
          <button
            key={userId}
            type="button"
            className="row"
            aria-label={displayName}
            aria-pressed={chosen.includes(userId)}
            onClick={() => toggle(userId)}
          >
            <Avatar name={displayName} avatarUrl={avatarUrl} className="size-9" />
            <b className="cut grow">{displayName}</b>
            <span className="tick">
              <Check aria-hidden="true" />
            </span>
          </button>
        ))}
      </div>
      <Button
        variant="primary"
        icon={<Send />}
        disabled={chosen.length === 0 || !hasCards}
        busy={sending.busy}
        onClick={sending.run}
      >
        {sending.busy ? 'Senden …' : sendLabel}
      </Button>
      {sending.error && <Notice>{sending.error}</Notice>}
      {reached !== null && (
        <Notice kind="success">An {countOf(reached, 'Freund:in', 'Freunde')} gesendet!</Notice>
      )}
    </>
  );
}

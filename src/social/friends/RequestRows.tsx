import { Check, Clock, X } from 'lucide-react';
import type { ReactNode } from 'react';
import type { FriendRequest } from '#/data/model/friendTypes.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useAction } from '#/shell/hooks/useAction.ts';
import { useHasSettled } from '#/shell/hooks/useHasSettled.ts';
import { Avatar } from '#/shell/kit/Avatar.tsx';
import { Button } from '#/shell/kit/Button.tsx';
import { classNames } from '#/shell/kit/classNames.ts';

// When an action fails, no message appears: the row stays, and its buttons can be tapped again.

export function IncomingRequestRow({ request }: { request: FriendRequest }) {
  const { acceptFriendRequest, declineFriendRequest } = useAppStore.getState();
  const answering = useAction((answer: (id: string) => Promise<void>) => answer(request.id));
  const order = useAppStore((state) => state.incomingRequests.map(({ id }) => id).join());
  return (
    <RequestRow request={request} takesTaps={useHasSettled(order)}>
      <Button
        variant="soft"
        icon={<Check />}
        aria-label={`Anfrage von ${request.displayName} annehmen`}
        title="Annehmen"
        busy={answering.busy}
        onClick={() => answering.run(acceptFriendRequest)}
      />
      <Button
        icon={<X />}
        aria-label={`Anfrage von ${request.displayName} ablehnen`}
        title="Ablehnen"
        disabled={answering.busy}
        onClick={() => answering.run(declineFriendRequest)}
      />
    </RequestRow>
  );
}

export function OutgoingRequestRow({ request }: { request: FriendRequest }) {
  const withdrawing = useAction(() => useAppStore.getState().declineFriendRequest(request.id));
  return (
    <RequestRow request={request}>
      <span className="small flex items-center gap-1">
        <Clock className="size-3.5" aria-hidden="true" />
        gesendet
      </span>
      <Button
        icon={<X />}
        aria-label={`Anfrage an ${request.displayName} zurückziehen`}
        title="Zurückziehen"
        busy={withdrawing.busy}
        onClick={withdrawing.run}
      />
    </RequestRow>
  );
}

interface RequestRowProps {
  request: FriendRequest;
  takesTaps?: boolean;
  children: ReactNode;
}

function RequestRow({ request, takesTaps = true, children }: RequestRowProps) {
  return (
    <li className="row">
      <Avatar name={request.displayName} />
      <div className="grow">
        <b className="title wrap-anywhere">{request.displayName}</b>
        {request.common && <span className="meta">{request.common}</span>}
      </div>
      <div className={classNames('flex items-center gap-2', !takesTaps && 'pointer-events-none')}>
        {children}
      </div>
    </li>
  );
}

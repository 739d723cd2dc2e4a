import { Check, X } from 'lucide-react';
import { useEffect, useState } from 'react';
import { backendFailureText } from '#/data/clients/connectionFailure.ts';
import {
  type ClassJoinRequest,
  decideClassJoin,
  fetchClassJoinRequests,
  ignoreClassJoin,
} from '#/data/services/classRequestService.ts';
import { useHasSettled } from '#/shell/hooks/useHasSettled.ts';
import { Avatar } from '#/shell/kit/Avatar.tsx';
import { Button } from '#/shell/kit/Button.tsx';
import { classNames } from '#/shell/kit/classNames.ts';
import { Notice } from '#/shell/kit/Notice.tsx';
import { useRowAction } from './useRowAction.ts';

interface ClassJoinRequestsPanelProps {
  groupId: string;
  onAccepted: () => Promise<void>;
}

export function ClassJoinRequestsPanel({ groupId, onAccepted }: ClassJoinRequestsPanelProps) {
  const [requests, setRequests] = useState<ClassJoinRequest[]>([]);
  const { run, busyId, error, setError } = useRowAction();
  const hasSettled = useHasSettled(requests.map(({ id }) => id).join());

  useEffect(() => {
    fetchClassJoinRequests(groupId).then(setRequests, (cause) =>
      setError(backendFailureText(cause)),
    );
  }, [groupId, setError]);

  const answer = (requestId: string, approve: boolean) =>
    run(requestId, async () => {
      try {
        await (approve
          ? decideClassJoin(requestId, true).then(onAccepted)
          : ignoreClassJoin(requestId));
        setRequests((open) => open.filter(({ id }) => id !== requestId));
      } catch (cause) {
        // A classmate may have answered the request meanwhile.
        setRequests(await fetchClassJoinRequests(groupId));
        throw cause;
      }
    });

  if (requests.length === 0 && !error) return null;
  return (
    <div
      className={classNames(
        '-mx-1.5 mt-2 -mb-1.5 rounded-md bg-accent-soft px-2.5 pt-3 pb-1 @min-[700px]:mx-0 @min-[700px]:mb-0 @min-[700px]:px-4',
        !hasSettled && 'pointer-events-none',
      )}
    >
      <h3 className="caps text-accent-text">Möchte in deine Klasse</h3>
      {error && (
        <div className="my-2">
          <Notice>{error}</Notice>
        </div>
      )}
      {requests.map(({ id, displayName }) => (
        <div className="row gap-1.5" key={id}>
          <Avatar name={displayName} className="mr-1 size-9" />
          <div className="grow">
            <b>{displayName}</b>
            <small>wartet auf Einlass</small>
          </div>
          <Button
            size="sm"
            variant="raised"
            icon={<X />}
            title="Ignorieren"
            disabled={busyId === id}
            onClick={() => answer(id, false)}
          />
          <Button
            size="sm"
            variant="primary"
            className="px-[10px]"
            icon={<Check />}
            busy={busyId === id}
            onClick={() => answer(id, true)}
          >
            Annehmen
          </Button>
        </div>
      ))}
    </div>
  );
}

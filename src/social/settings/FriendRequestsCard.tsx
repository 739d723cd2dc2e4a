import { Inbox } from 'lucide-react';
import type { ComponentType } from 'react';
import type { FriendRequest } from '#/data/model/friendTypes.ts';
import { useAppStore } from '#/data/store/store.ts';
import { Card } from '#/shell/kit/Card.tsx';
import { SectionHeader } from '#/shell/kit/SectionHeader.tsx';
import { IncomingRequestRow, OutgoingRequestRow } from '../friends/RequestRows.tsx';

export function FriendRequestsCard() {
  const incoming = useAppStore((state) => state.incomingRequests);
  const outgoing = useAppStore((state) => state.outgoingRequests);
  if (incoming.length === 0 && outgoing.length === 0) return null;
  return (
    <Card className="grid grid-cols-1 gap-3">
      <SectionHeader className="mb-0" icon={<Inbox />} title="Anfragen" />
      <RequestList title="Eingehend" requests={incoming} Row={IncomingRequestRow} />
      <RequestList
        title="Ausgehend (wartet auf Antwort)"
        requests={outgoing}
        Row={OutgoingRequestRow}
      />
    </Card>
  );
}

interface RequestListProps {
  title: string;
  requests: FriendRequest[];
  Row: ComponentType<{ request: FriendRequest }>;
}

function RequestList({ title, requests, Row }: RequestListProps) {
  if (requests.length === 0) return null;
  return (
    <section>
      <h3 className="caps">{title}</h3>
      <ul className="rows">
        {requests.map((request) => (
          <Row key={request.id} request={request} />
        ))}
      </ul>
    </section>
  );
}

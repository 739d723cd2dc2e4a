import { UserPlus } from 'lucide-react';
import { useAppStore } from '#/data/store/store.ts';
import { Badge } from '#/shell/kit/Badge.tsx';
import { Card } from '#/shell/kit/Card.tsx';
import { SectionHeader } from '#/shell/kit/SectionHeader.tsx';
import { IncomingRequestRow } from './RequestRows.tsx';

export function IncomingRequestsCard() {
  const requests = useAppStore((state) => state.incomingRequests);
  if (requests.length === 0) return null;
  return (
    <Card>
      <SectionHeader
        className="mb-1"
        icon={<UserPlus />}
        title="Anfragen"
        right={<Badge variant="count">{requests.length}</Badge>}
      />
      <ul className="rows">
        {requests.map((request) => (
          <IncomingRequestRow key={request.id} request={request} />
        ))}
      </ul>
    </Card>
  );
}

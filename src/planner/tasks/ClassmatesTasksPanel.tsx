import { Users } from 'lucide-react';
import { useHasSettled } from '#/shell/hooks/useHasSettled.ts';
import { classNames } from '#/shell/kit/classNames.ts';
import { ReceivedHomeworkCard } from './ReceivedHomeworkCard.tsx';
import { SectionCountHeader } from './SectionCountHeader.tsx';
import { useHomeworkOffers } from './useHomeworkOffers.ts';

const OFFERS_SHOWN = 3;

/** The received homework, to accept or to decline. */
export function ClassmatesTasksPanel({ today }: { today: number }) {
  const offers = useHomeworkOffers(today);
  const hasSettled = useHasSettled(offers.map(({ group: [first] }) => first.id).join());
  if (offers.length === 0) return null;
  return (
    <section className="pb-1.5">
      <SectionCountHeader
        icon={<Users aria-hidden="true" />}
        title="Von Mitschülern"
        count={offers.length}
      />
      <div className={classNames('grid grid-cols-1 gap-2', !hasSettled && 'pointer-events-none')}>
        {offers.slice(0, OFFERS_SHOWN).map((offer) => (
          <ReceivedHomeworkCard key={offer.group[0].id} offer={offer} />
        ))}
      </div>
    </section>
  );
}

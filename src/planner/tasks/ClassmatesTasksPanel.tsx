import { Users } from 'lucide-react';
import { useState } from 'react';
import { useHasSettled } from '#/shell/hooks/useHasSettled.ts';
import { classNames } from '#/shell/kit/classNames.ts';
import { ReceivedHomeworkCard } from './ReceivedHomeworkCard.tsx';
import { SectionCountHeader } from './SectionCountHeader.tsx';
import { ShowMoreButton } from './ShowMoreButton.tsx';
import { useHomeworkOffers } from './useHomeworkOffers.ts';

const OFFERS_SHOWN = 3;

/** The received homework, to accept or to decline. */
export function ClassmatesTasksPanel({ today }: { today: number }) {
  const offers = useHomeworkOffers(today);
  const hasSettled = useHasSettled(offers.map(({ group: [first] }) => first.id).join());
  const [showsAll, setShowsAll] = useState(false);
  if (offers.length === 0) return null;
  const shownOffers = showsAll ? offers : offers.slice(0, OFFERS_SHOWN);
  const hiddenCount = offers.length - shownOffers.length;
  return (
    <section className="pb-1.5">
      <SectionCountHeader
        icon={<Users aria-hidden="true" />}
        title="Von Mitschülern"
        count={offers.length}
      />
      <div className={classNames('grid grid-cols-1 gap-2', !hasSettled && 'pointer-events-none')}>
        {shownOffers.map((offer) => (
          <ReceivedHomeworkCard key={offer.group[0].id} offer={offer} />
        ))}
      </div>
      {hiddenCount > 0 && <ShowMoreButton count={hiddenCount} onClick={() => setShowsAll(true)} />}
    </section>
  );
}

import { useMediaQuery } from '#/shell/hooks/useMediaQuery.ts';
import { classNames } from '#/shell/kit/classNames.ts';
import { AppPreview } from './AppPreview.tsx';
import { BackgroundCard } from './BackgroundCard.tsx';
import { CardsAndBarsCard } from './CardsAndBarsCard.tsx';
import { ColorCard } from './ColorCard.tsx';
import { LookPicker } from './LookPicker.tsx';
import { OperationCard } from './OperationCard.tsx';

/** The settings for looks and motion, which take effect at once, with a preview of the app. */
export function AppearanceSection() {
  const hasRoomForPreview = useMediaQuery('(min-width: 1100px)');
  return (
    <div
      className={classNames(
        hasRoomForPreview && 'grid grid-cols-[minmax(0,1fr)_176px] items-start gap-5',
      )}
    >
      <div className="stack">
        <LookPicker hasPreview={!hasRoomForPreview} />
        <ColorCard />
        <BackgroundCard />
        <CardsAndBarsCard />
        <OperationCard />
      </div>
      {hasRoomForPreview && (
        <div className="sticky top-[calc(38px+var(--safe-top)+var(--bar-height))]">
          <AppPreview />
        </div>
      )}
    </div>
  );
}

import { useMediaQuery } from '#/shell/hooks/useMediaQuery.ts';
import { AppPreview } from './AppPreview.tsx';
import { BackgroundCard } from './BackgroundCard.tsx';
import { CardsAndBarsCard } from './CardsAndBarsCard.tsx';
import { ColorCard } from './ColorCard.tsx';
import { LookPicker } from './LookPicker.tsx';
import { OperationCard } from './OperationCard.tsx';

/** How the app looks and moves. Every choice takes effect at once; a preview shows the whole. */
export function AppearanceSection() {
  const hasRoomForPreview = useMediaQuery('(min-width: 1100px)');
  return (
    <div className="appearance">
      <div className="stack">
        <LookPicker hasPreview={!hasRoomForPreview} />
        <ColorCard />
        <BackgroundCard />
        <CardsAndBarsCard />
        <OperationCard />
      </div>
      {hasRoomForPreview && <AppPreview />}
    </div>
  );
}

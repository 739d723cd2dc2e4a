import { useMediaQuery } from '#/shell/useMediaQuery.ts';
import { AppPreview } from '../AppPreview.tsx';
import { BackgroundCard } from './appearance/BackgroundCard.tsx';
import { CardsAndBarsCard } from './appearance/CardsAndBarsCard.tsx';
import { ColorCard } from './appearance/ColorCard.tsx';
import { LookPicker } from './appearance/LookPicker.tsx';
import { OperationCard } from './appearance/OperationCard.tsx';

/** How the app looks and moves. Every choice holds at once; a preview shows the whole. */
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

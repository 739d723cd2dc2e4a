import { useFlashcards } from '../study/session/useStudy.ts';
import { LeitnerPiles } from './LeitnerPiles.tsx';
import { StatsCard, StatsCardEmpty } from './StatsCard.tsx';

export function CardProgressCard({ className }: { className?: string }) {
  const cards = useFlashcards();
  return (
    <StatsCard label="Leitner-System" title="Karten-Fortschritt" className={className}>
      {cards.length === 0 ? (
        <StatsCardEmpty action={{ label: 'Kasten anlegen', path: '/karteikarten' }}>
          Noch keine Karteikarten.
        </StatsCardEmpty>
      ) : (
        <>
          <LeitnerPiles
            cards={cards}
            className="mt-auto flex-none min-[900px]:[--pile-height:182px]"
          />
          <p className="small flex justify-between px-2">
            <span>neu</span>
            <span>sitzt</span>
          </p>
        </>
      )}
    </StatsCard>
  );
}

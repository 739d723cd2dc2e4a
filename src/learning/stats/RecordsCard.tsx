import { Flame, Layers, Timer } from 'lucide-react';
import { type ReactNode, useMemo } from 'react';
import { countOf } from '#/data/base/german.ts';
import { averageDailyReviews } from '#/data/decks/leitner.ts';
import { useStudyStreak } from '#/data/hooks/useStudyStreak.ts';
import { useAppStore } from '#/data/store/store.ts';
import { studiedTimeText } from '#/data/study/studyTotals.ts';
import { Tile } from '#/shell/kit/Tile.tsx';
import { useFlashcards } from '../study/session/useStudy.ts';
import { StatsCard } from './StatsCard.tsx';
import { longestSessionMs } from './subjectStudyTotals.ts';

export function RecordsCard({ today, className }: { today: number; className?: string }) {
  const sessions = useAppStore((state) => state.focusSessions);
  const cards = useFlashcards();
  const { record } = useStudyStreak(today);
  const cardsPerDay = useMemo(() => averageDailyReviews(cards, today), [cards, today]);

  return (
    <StatsCard label="Deine Rekorde" title="Bestwerte" className={className}>
      <ul className="grid flex-1 content-evenly gap-1">
        <RecordRow icon={<Flame />} tone="var(--hue-orange)" label="Längster Streak">
          {countOf(record, 'Tag', 'Tage')}
        </RecordRow>
        <RecordRow icon={<Timer />} tone="var(--theme-primary)" label="Längste Session">
          {studiedTimeText(longestSessionMs(sessions))}
        </RecordRow>
        <RecordRow icon={<Layers />} tone="var(--hue-emerald)" label="Karten/Tag im Schnitt">
          {cardsPerDay}
        </RecordRow>
      </ul>
    </StatsCard>
  );
}

interface RecordRowProps {
  icon: ReactNode;
  tone: string;
  label: string;
  children: ReactNode;
}

function RecordRow({ icon, tone, label, children }: RecordRowProps) {
  return (
    <li className="flex min-h-14 items-center gap-3.5">
      <Tile soft tone={tone}>
        {icon}
      </Tile>
      <span className="grow text-second">{label}</span>
      <b className="head num whitespace-nowrap text-xl">{children}</b>
    </li>
  );
}

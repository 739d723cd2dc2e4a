import './generate.css';
import { useEffect, useRef, useState } from 'react';
import { countOf } from '#/data/base/german.ts';
import type { DeckFileCard } from '#/data/decks/deckFile.ts';
import { LoadingLine } from '#/shell/kit/LoadingLine.tsx';
import { ProgressBar } from '#/shell/kit/ProgressBar.tsx';
import type { AiCardsMode } from './aiCardsService.ts';

const AI_CARDS_STATUS_TEXTS: Record<AiCardsMode, string[]> = {
  vocab: [
    'Foto wird hochgeladen …',
    'Seite wird gelesen …',
    'Spalten werden sortiert …',
    'Vokabeln werden geprüft …',
  ],
  cards: [
    'Material wird vorbereitet …',
    'Inhalte werden verstanden …',
    'Karten werden formuliert …',
    'Letzter Feinschliff …',
  ],
};
const WAITING_TITLES = { vocab: 'Seite wird gelesen', cards: 'Karten entstehen' };
const STATUS_MS = 1600;

/** The model does not say how many cards will come, so the bar is an estimate. */
const PERCENT = { start: 4, beforeCards: 25, perCard: 5, beforeEnd: 94 };

interface AiCardsGeneratingStepProps {
  mode: AiCardsMode;
  cards: DeckFileCard[];
  isDone: boolean;
}

export function AiCardsGeneratingStep({ mode, cards, isDone }: AiCardsGeneratingStepProps) {
  const hasCards = cards.length > 0;
  const status = useStatusText(AI_CARDS_STATUS_TEXTS[mode]);
  const waiting = useWaitingPercent();
  const written = Math.min(PERCENT.beforeEnd, PERCENT.beforeCards + PERCENT.perCard * cards.length);
  const running = hasCards ? written : waiting;
  const percent = isDone ? 100 : running;

  return (
    <>
      <div className="grid gap-3">
        <div className="flex items-baseline justify-between gap-3">
          <h3 className="head text-xl" aria-live="polite">
            {hasCards ? countOf(cards.length, 'Karte', 'Karten') : WAITING_TITLES[mode]}
          </h3>
          <span className="num font-semibold text-second">{percent}%</span>
        </div>
        <ProgressBar percent={percent} label="Fortschritt" />
        <LoadingLine>{hasCards ? 'Weitere Karten kommen …' : status}</LoadingLine>
      </div>
      <StreamedCards cards={cards} />
    </>
  );
}

function StreamedCards({ cards }: { cards: DeckFileCard[] }) {
  const list = useRef<HTMLUListElement>(null);
  useEffect(() => {
    if (list.current && cards.length > 0) list.current.scrollTop = list.current.scrollHeight;
  }, [cards]);

  return (
    <ul ref={list} className="rows h-64 overflow-y-auto">
      {cards.map(({ front, back }, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: cards are only appended
        <li key={index} className="ai-cards-pair arrives [animation-duration:.25s]">
          <b>{front}</b>
          <span>{back}</span>
        </li>
      ))}
    </ul>
  );
}

function useStatusText(texts: string[]): string {
  const [index, setIndex] = useState(0);
  useEffect(() => {
    if (index === texts.length - 1) return;
    const timer = setTimeout(() => setIndex(index + 1), STATUS_MS);
    return () => clearTimeout(timer);
  }, [index, texts]);
  return texts[index];
}

/** Estimated progress before the first card, which creeps forward in uneven steps. */
function useWaitingPercent(): number {
  const [counter, setCounter] = useState(0);
  useEffect(() => {
    if (counter >= PERCENT.beforeCards) return;
    const next = Math.min(PERCENT.beforeCards, counter + 2 + Math.random() * 3);
    const pauseMs = counter === 0 ? 100 : 220 + Math.random() * 160;
    const timer = setTimeout(() => setCounter(next), pauseMs);
    return () => clearTimeout(timer);
  }, [counter]);
  return Math.max(PERCENT.start, Math.round(counter));
}

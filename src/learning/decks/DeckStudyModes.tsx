import './decks.css';
import { GraduationCap } from 'lucide-react';
import { countOf } from '#/data/base/german.ts';
import { isVocabDeck } from '#/data/decks/decks.ts';
import { useAiFeatures } from '#/data/hooks/useFeatureFlags.ts';
import { Badge } from '#/shell/kit/Badge.tsx';
import { Card } from '#/shell/kit/Card.tsx';
import { SectionHeader } from '#/shell/kit/SectionHeader.tsx';
import { StudyModePicker } from '../study/options/StudyModePicker.tsx';
import { startStudy } from '../study/session/useStudy.ts';
import { cardsToStudy, deckStudyRequest } from './deckLists.ts';
import type { DeckView } from './useDeckView.ts';

export function DeckStudyModes({ view: { deck, cards, due } }: { view: DeckView }) {
  const allowAi = useAiFeatures().cards;
  return (
    <Card delay={0.06} className="deck-study-modes">
      <SectionHeader
        className="max-sm:*:first:hidden"
        icon={<GraduationCap aria-hidden="true" />}
        title="Wie willst du lernen?"
        right={
          due.length > 0 && <Badge>{countOf(due.length, 'Karte fällig', 'Karten fällig')}</Badge>
        }
      />
      <StudyModePicker
        deckName={deck.name}
        frontLabel={deck.frontLabel}
        backLabel={deck.backLabel}
        vocab={isVocabDeck(deck)}
        cardCount={due.length || cards.length}
        allowAi={allowAi}
        startVariant="soft"
        onStartMode={(mode, options) =>
          startStudy({ ...deckStudyRequest(deck, cardsToStudy(cards)), start: { mode, options } })
        }
      />
    </Card>
  );
}

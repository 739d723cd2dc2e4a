import { Play } from 'lucide-react';
import { useState } from 'react';
import { now } from '#/data/base/clock.ts';
import { countOf } from '#/data/base/german.ts';
import type { DeckFile } from '#/data/decks/deckFile.ts';
import { deckStyleColor, isVocabDeck } from '#/data/decks/decks.ts';
import type { Flashcard } from '#/data/model/records.ts';
import { Badge } from '#/shell/kit/Badge.tsx';
import { Button } from '#/shell/kit/Button.tsx';
import { Card } from '#/shell/kit/Card.tsx';
import { SubjectTile } from '#/shell/kit/Tile.tsx';
import { StudyModePicker } from '../study/options/StudyModePicker.tsx';
import type { StudyStart } from '../study/options/studyOptions.ts';
import { StudySession } from '../study/session/lazyStudySession.tsx';
import type { StudyRequest } from '../study/session/useStudy.ts';
import { AboutAppCard } from './AboutAppCard.tsx';
import { SaveDeckButton } from './SaveDeckButton.tsx';
import { SharedCardList } from './SharedCardList.tsx';
import type { SharedDeckSaving } from './useSaveSharedDeck.ts';

interface SharedDeckProps {
  deck: DeckFile;
  saving: SharedDeckSaving;
}

export function SharedDeck({ deck, saving }: SharedDeckProps) {
  const [request, setRequest] = useState<StudyRequest | null>(null);
  const { name: deckName, frontLabel, backLabel } = deck;
  const labels = { deckName, frontLabel, backLabel, vocab: isVocabDeck(deck) };

  async function study(start?: StudyStart) {
    await StudySession.preload();
    const cards = studyCardsFromDeckFile(deck);
    if (cards.length > 0) setRequest({ ...labels, cards, color: deckStyleColor(deck), start });
  }

  return (
    <>
      <Hero deck={deck} saving={saving} onStudy={() => study()} />
      <Facts deck={deck} />
      <Card className="mt-2">
        <h2 className="mb-3">Wie willst du lernen?</h2>
        <StudyModePicker
          {...labels}
          cardCount={deck.cards.length}
          allowAi={false}
          onStartMode={(mode, options) => study({ mode, options })}
        />
      </Card>
      <SharedCardList deck={deck} />
      <AboutAppCard />
      {request && (
        <StudySession
          {...request}
          isTrial
          onReview={keepNothing}
          restoreCard={keepNothing}
          onClose={() => setRequest(null)}
        />
      )}
    </>
  );
}

function Hero({ deck, saving, onStudy }: SharedDeckProps & { onStudy: () => void }) {
  const color = deckStyleColor(deck);
  const topicCount = deck.topics?.length ?? 0;
  return (
    <Card tone={color} className="hyphens-auto wrap-anywhere grid gap-3 md:p-7">
      <div className="flex items-center gap-3">
        <SubjectTile subject={{ ...deck, color }} size="lg" />
        <div className="flex grow flex-wrap items-center gap-x-2 gap-y-1">
          <span className="badge max-w-full">
            <span className="cut leading-normal">
              {deck.authorName ? `Geteilt von ${deck.authorName}` : 'Geteilter Kasten'}
            </span>
          </span>
          {topicCount > 0 && (
            <Badge variant="plain">{countOf(topicCount, 'Thema', 'Themen')}</Badge>
          )}
        </div>
      </div>
      <h1>{deck.name}</h1>
      {deck.description && <p className="text-second">{deck.description}</p>}
      <div className="mt-1 flex flex-wrap gap-2 max-sm:*:flex-auto">
        <Button variant="primary" icon={<Play aria-hidden="true" />} onClick={onStudy}>
          Jetzt lernen
        </Button>
        <SaveDeckButton saving={saving} />
      </div>
    </Card>
  );
}

function Facts({ deck }: { deck: DeckFile }) {
  const { frontLabel, backLabel, topics = [] } = deck;
  const labels =
    frontLabel || backLabel ? [`${frontLabel || 'Frage'} ➔ ${backLabel || 'Antwort'}`] : [];
  const facts = new Set([countOf(deck.cards.length, 'Karte', 'Karten'), ...labels, ...topics]);
  return (
    <ul className="flex flex-wrap gap-1.5">
      {[...facts].map((fact) => (
        <li
          key={fact}
          className="cut rounded-full bg-well px-3 py-1.5 font-semibold text-second text-sm"
        >
          {fact}
        </li>
      ))}
    </ul>
  );
}

function keepNothing(): void {}

/** The file's cards for a session that stores nothing. */
function studyCardsFromDeckFile(file: DeckFile): Flashcard[] {
  const createdAt = now();
  return file.cards.map(({ front, back }, index) => ({
    id: `shared-card-${index}`,
    deckId: 'shared-deck',
    front,
    back,
    box: 1,
    correctCount: 0,
    wrongCount: 0,
    createdAt,
  }));
}

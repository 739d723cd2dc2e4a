import * as v from 'valibot';
import type { Flashcard } from '#/data/model/records.ts';
import { requestAi, requireAiBackend, requireAiFeature } from '#/data/services/aiRequestService.ts';
import { splitPronunciation } from '../answers/pronunciation.ts';
import type { StudyDirection } from '../card/cardSides.ts';
import { readTestQuestion, type TestQuestion } from './testQuestions.ts';

const AI_TEST_CARD_LIMIT = 30;

const AnswerSchema = v.object({ questions: v.pipe(v.array(v.unknown()), v.nonEmpty()) });

interface AiTestOrder {
  cards: Flashcard[];
  frontLabel?: string;
  backLabel?: string;
  direction: StudyDirection;
  deckName?: string;
}

/** Questions about the first 30 cards. Incomplete questions are dropped. */
export async function generateAiTest(order: AiTestOrder): Promise<TestQuestion[]> {
  requireAiBackend();
  if (order.cards.length === 0) throw new Error('Keine Karten für eine Prüfung vorhanden.');
  await requireAiFeature('test', 'KI-Übungstests sind gerade vorübergehend deaktiviert.');

  const cards = order.cards.slice(0, AI_TEST_CARD_LIMIT).map(({ front, back }) => ({
    front: splitPronunciation(front).word,
    back: splitPronunciation(back).word,
  }));
  const body = {
    cards,
    frontLabel: order.frontLabel?.trim() || undefined,
    backLabel: order.backLabel?.trim() || undefined,
    direction: order.direction,
    deckName: order.deckName?.trim() || undefined,
  };
  const answer = await requestAi('ai-test', body, {
    failureText: 'KI-Prüfung konnte nicht erstellt werden.',
    logSource: 'ai-test',
  });
  if (!v.is(AnswerSchema, answer))
    throw new Error('Die KI hat keine Prüfungsfragen zurückgegeben.');

  const questions = answer.questions
    .flatMap((entry) => readTestQuestion(entry) ?? [])
    .filter(({ cardIndex }) => cardIndex < cards.length);
  if (questions.length === 0)
    throw new Error('Die KI-Antwort war unbrauchbar. Bitte erneut versuchen.');
  return questions;
}

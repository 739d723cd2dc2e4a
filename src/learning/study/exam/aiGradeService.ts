import * as v from 'valibot';
import { orAbsent } from '#/data/base/valueSchemas.ts';
import type { ReviewOutcome } from '#/data/decks/leitner.ts';
import { requestAi, requireAiBackend, requireAiFeature } from '#/data/services/aiRequestService.ts';
import { AI_GRADE_ITEM_LIMIT, type AiGradeItem } from './testItems.ts';
import { FilledTextSchema, IndexSchema, isFilledText } from './testQuestions.ts';

const VerdictSchema = v.object({
  index: IndexSchema,
  verdict: v.picklist(['correct', 'partial', 'wrong']),
  note: orAbsent(FilledTextSchema),
});

const AnswerSchema = v.object({
  feedback: v.fallback(FilledTextSchema, ''),
  focusAreas: v.fallback(v.array(v.unknown()), []),
  perQuestion: v.fallback(v.array(v.fallback(v.nullable(VerdictSchema), null)), []),
});

export interface AiGradeResult {
  /** May be empty. */
  feedback: string;
  focusAreas: string[];
  /** By the question's position in the test. */
  perQuestion: Map<number, { verdict: ReviewOutcome; note?: string }>;
}

/** The AI's comments on the first 40 answers. */
export async function gradeAnswersWithAi(
  items: AiGradeItem[],
  { deckName }: { deckName?: string } = {},
): Promise<AiGradeResult> {
  requireAiBackend();
  if (items.length === 0) throw new Error('Keine Fragen zum Auswerten vorhanden.');
  await requireAiFeature(
    'grade',
    'KI-Bewertung freier Antworten ist gerade vorübergehend deaktiviert.',
  );

  const body = {
    items: items.slice(0, AI_GRADE_ITEM_LIMIT),
    deckName: deckName?.trim() || undefined,
  };
  const answer = await requestAi('ai-grade', body, {
    failureText: 'KI-Auswertung fehlgeschlagen.',
    logSource: 'ai-grade',
  });
  const result = readGradeResult(answer);
  if (!result) throw new Error('Die KI hat kein brauchbares Feedback zurückgegeben.');
  return result;
}

function readGradeResult(answer: unknown): AiGradeResult | null {
  const { success, output } = v.safeParse(AnswerSchema, answer);
  if (!success) return null;
  const verdicts = output.perQuestion.filter((entry) => entry !== null);
  if (output.feedback === '' && verdicts.length === 0) return null;
  return {
    feedback: output.feedback,
    focusAreas: [...new Set(output.focusAreas.filter(isFilledText))],
    perQuestion: new Map(verdicts.map(({ index, ...verdict }) => [index, verdict])),
  };
}

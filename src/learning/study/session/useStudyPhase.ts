import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { backendFailureText } from '#/data/clients/connectionFailure.ts';
import type { CheckConsent } from '#/shell/consent/useAiConsent.tsx';
import { drawSample } from '../card/chance.ts';
import { generateAiTest } from '../exam/aiTestService.ts';
import { aiTest, type Test } from '../exam/testItems.ts';
import type { StudyStart } from '../options/studyOptions.ts';
import type { RunResult } from './sessionReviews.ts';
import type { StudyRequest } from './useStudy.ts';

export interface Run extends StudyStart {
  /** Written by the AI. */
  aiTest?: Test;
}

type StudyPhase =
  | { name: 'config'; aiError?: string }
  | { name: 'testGen' }
  | ({ name: 'run' } & Run)
  | { name: 'done'; result: RunResult; rightShare: number };

/** The phases of a session: mode picker, waiting for the AI, a mode, and the end screen. */
export function useStudyPhase(
  request: StudyRequest,
  canWriteTest: boolean,
  checkConsent: CheckConsent,
) {
  const needsAi = ({ mode, options }: StudyStart) =>
    mode === 'test' && options.aiTest && canWriteTest;
  const [phase, setPhase] = useState<StudyPhase>(() =>
    request.start && !needsAi(request.start)
      ? { name: 'run', ...request.start }
      : { name: 'config' },
  );
  const lastStart = useRef(request.start);
  const isAskingAi = useRef(false);

  async function start(choice: StudyStart): Promise<void> {
    if (isAskingAi.current) return;
    lastStart.current = choice;
    if (!needsAi(choice)) return setPhase({ name: 'run', ...choice });

    isAskingAi.current = true;
    await checkConsent(async () => {
      setPhase({ name: 'testGen' });
      setPhase(await writeAiTest(request, choice));
    });
    isAskingAi.current = false;
  }

  const startAiTest = useEffectEvent(() => {
    if (request.start && phase.name === 'config') void start(request.start);
  });
  useEffect(() => startAiTest(), []);

  return {
    phase,
    start,
    finish: (result: RunResult, rightShare = 1) => setPhase({ name: 'done', result, rightShare }),
    restart() {
      if (request.start && lastStart.current) void start(lastStart.current);
      else setPhase({ name: 'config' });
    },
  };
}

async function writeAiTest(request: StudyRequest, choice: StudyStart): Promise<StudyPhase> {
  const { direction, limit } = choice.options;
  const cards = drawSample(request.cards, limit);
  try {
    const questions = await generateAiTest({ ...request, cards, direction });
    return { name: 'run', ...choice, aiTest: aiTest(questions, cards, request.vocab) };
  } catch (error) {
    const aiError = backendFailureText(error, 'KI-Prüfung konnte nicht erstellt werden.');
    return { name: 'config', aiError };
  }
}

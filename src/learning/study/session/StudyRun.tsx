/*
 * Chooses the component that asks the cards of a run. A test goes to its own component, since it
 * also needs the limit, the questions of the AI, the consent and a way to report unsaved answers;
 * the other modes share one set of props.
 */
import type { CheckConsent } from '#/shell/consent/useAiConsent.tsx';
import { TestMode } from '../exam/TestMode.tsx';
import { ChoiceMode } from '../modes/ChoiceMode.tsx';
import { FlipMode } from '../modes/FlipMode.tsx';
import { GravityMode } from '../modes/GravityMode.tsx';
import { LearnMode } from '../modes/LearnMode.tsx';
import { MatchMode } from '../modes/MatchMode.tsx';
import type { ModeProps } from '../modes/modeProps.ts';
import { WriteMode } from '../modes/WriteMode.tsx';
import type { Run } from './useStudyPhase.ts';

const CARD_MODES = {
  flip: FlipMode,
  learn: LearnMode,
  choice: ChoiceMode,
  write: WriteMode,
  match: MatchMode,
  gravity: GravityMode,
};

/**
 * The tolerance is left out of the props because it comes from the options of the run.
 */
interface StudyRunProps extends Omit<ModeProps, 'tolerance'> {
  run: Run;
  deckName: string;
  /** Asks for consent before the AI comments on a test. Absent where it never comments. */
  checkConsent?: CheckConsent;
  /** Says whether closing would lose the answers of a test. */
  onDraft: (hasDraft: boolean) => void;
}

export function StudyRun({ run, deckName, checkConsent, onDraft, ...common }: StudyRunProps) {
  const { tolerance, limit } = run.options;
  if (run.mode === 'test') {
    return (
      <TestMode
        {...common}
        {...{ tolerance, limit, deckName, checkConsent, onDraft }}
        aiTest={run.aiTest}
      />
    );
  }
  // The test has returned above, so the mode left here is a key of the table.
  const Mode = CARD_MODES[run.mode];
  return <Mode {...common} tolerance={tolerance} />;
}

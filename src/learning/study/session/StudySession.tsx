import './studySession.css';
import { useCallback, useEffect, useEffectEvent, useRef, useState } from 'react';
import { useLocation, useNavigate, useNavigationType } from 'react-router';
import { useAiFeatures } from '#/data/hooks/useFeatureFlags.ts';
import type { Deck, Flashcard } from '#/data/model/records.ts';
import { useAiConsent } from '#/shell/consent/useAiConsent.tsx';
import { askToConfirm } from '#/shell/kit/askToConfirm.tsx';
import { studyRunSalt } from '../card/chance.ts';
import { StudyDoneScreen, StudySessionConfig, TestGenerationScreen } from './SessionScreens.tsx';
import { StudyLayer } from './StudyLayer.tsx';
import { StudyRun } from './StudyRun.tsx';
import { createSessionReviews, type ReviewStorage } from './sessionReviews.ts';
import type { StudyRequest } from './useStudy.ts';
import { useStudyPhase } from './useStudyPhase.ts';

/** The least share of right answers for which the end screen celebrates. */
const SUCCESS_SHARE = 0.5;

interface StudySessionProps extends StudyRequest, ReviewStorage {
  /** All cards of the studied decks, when the session asks only some of them. */
  pool?: Flashcard[];
  decks?: ReadonlyMap<string, Deck>;
  onClose: () => void;
  /** A visitor tries a shared deck: there is no AI, and no progress is kept. */
  isTrial?: boolean;
}

/** A session lasts while this component is mounted, and keeps the cards with which it started. */
export function StudySession(props: StudySessionProps) {
  const [deck] = useState(props);
  const [salt] = useState(studyRunSalt);
  const [reviews] = useState(() => createSessionReviews(deck));
  const { deckName, cards, pool = cards, isTrial = false } = deck;
  const { frontLabel, backLabel, vocab, decks } = deck;
  const deckTexts = { frontLabel, backLabel, vocab };
  const { onClose, onDraft } = useCloseQuestion(props.onClose);
  useCloseOnNewPage(onClose);

  const ai = useAiFeatures();
  const canWriteTest = !isTrial && ai.test;
  const canGrade = !isTrial && ai.grade;
  const { checkConsent, modal } = useAiConsent();
  const { phase, start, finish, restart } = useStudyPhase(deck, canWriteTest, checkConsent);

  return (
    <>
      <StudyLayer
        deckName={deckName}
        color={deck.color}
        showsQuota={canWriteTest || canGrade}
        onClose={onClose}
      >
        {phase.name === 'config' && (
          <StudySessionConfig
            {...{ ...deckTexts, deckName, checkConsent }}
            cardCount={cards.length}
            allowAi={canWriteTest}
            aiError={phase.aiError}
            onStartMode={(mode, options) => start({ mode, options })}
          />
        )}
        {phase.name === 'testGen' && <TestGenerationScreen />}
        {phase.name === 'run' && (
          <StudyRun
            {...{ cards, pool, reviews, deckName, onClose, onDraft }}
            run={phase}
            asking={{ ...deckTexts, decks, salt, direction: phase.options.direction }}
            checkConsent={canGrade ? checkConsent : undefined}
            onDone={(rightShare) => finish(reviews.endRun(), rightShare)}
          />
        )}
        {phase.name === 'done' && (
          <StudyDoneScreen
            deckName={deckName}
            result={phase.result}
            isSaved={!isTrial}
            isSuccess={phase.rightShare >= SUCCESS_SHARE}
            onRestart={restart}
            onClose={onClose}
          />
        )}
      </StudyLayer>
      {modal}
    </>
  );
}

/** Closing the session asks first if a test has answers that are not handed in. */
function useCloseQuestion(close: () => void) {
  const hasDraft = useRef(false);
  const onDraft = useCallback((value: boolean) => {
    hasDraft.current = value;
  }, []);

  async function onClose(): Promise<boolean> {
    const mayClose = !hasDraft.current || (await askToLeaveTest());
    if (mayClose) close();
    return mayClose;
  }

  return { onClose, onDraft };
}

/**
 * The session covers every page, so it closes when a link in it, or Back, has opened another. If
 * the pupil chooses to stay in the session, the page where it began is opened again.
 */
function useCloseOnNewPage(onClose: () => Promise<boolean>): void {
  const { pathname } = useLocation();
  const navigate = useNavigate();
  const isBack = useNavigationType() === 'POP';
  const [startPath] = useState(pathname);
  const close = useEffectEvent(async () => {
    if (!(await onClose())) navigate(isBack ? 1 : -1);
  });
  useEffect(() => {
    if (pathname !== startPath) void close();
  }, [pathname, startPath]);
}

function askToLeaveTest(): Promise<boolean> {
  return askToConfirm({
    title: 'Prüfung beenden?',
    text: 'Deine Antworten gehen verloren.',
    confirmLabel: 'Beenden',
    cancelLabel: 'Weiter bearbeiten',
    danger: true,
  });
}

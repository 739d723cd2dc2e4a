import { type ReactNode, useCallback, useEffect, useRef, useState } from 'react';
import { parentConsentOf, refreshParentConsent } from '#/data/services/parentConsentService.ts';
import { isBlockedByParentConsent } from '#/data/social/parentConsent.ts';
import { useAppStore } from '#/data/store/store.ts';
import { Button } from '../kit/Button.tsx';
import { ModalDialog } from '../kit/ModalDialog.tsx';
import { AiConsentModal } from './AiConsentModal.tsx';
import { isAiAgeReached } from './ageRules.ts';
import { ParentalConsentCard } from './ParentalConsentCard.tsx';

/**
 * Runs the action once the pupil may use AI, and resolves to true when it is done. Resolves to
 * false whenever the gate ends without the action, so release a busy state on that: `onCancel`
 * runs only when the pupil closes a dialog, not when the parents agree meanwhile.
 */
export type CheckConsent = (action?: () => unknown, onCancel?: () => void) => Promise<boolean>;

type Question = 'switchedOff' | 'notice' | 'parents';
/** "dropped": the screen went away, or a newer check took over. */
type Answer = 'agreed' | 'closed' | 'dropped';

/**
 * The gate in front of every AI request; the screen renders `modal`. `knownBirthDate` is for
 * screens that know it before the settings do.
 */
export function useAiConsent({ knownBirthDate }: { knownBirthDate?: string } = {}): {
  checkConsent: CheckConsent;
  modal: ReactNode;
  /** One of the gate's dialogs is open. */
  isAsking: boolean;
} {
  const { question, ask, answer } = useQuestion();

  const checkConsent = useCallback<CheckConsent>(
    async (action, onCancel) => {
      function refuse(reply: Answer) {
        if (reply === 'closed') onCancel?.();
        return false;
      }

      // The assistant has no switch of its own, and "off" promises that nothing is sent.
      if (useAppStore.getState().settings?.aiEnabled === false) {
        return refuse(await ask('switchedOff'));
      }
      if (!hasAcceptedNotice()) {
        const reply = await ask('notice');
        if (reply !== 'agreed') return refuse(reply);
      }
      // Also when the parents agree, which may be hours later: the pupil starts the feature again.
      if (await isWaitingForParents()) return refuse(await ask('parents'));
      await action?.();
      return true;
    },
    [ask],
  );

  const modal = (
    <>
      <SwitchedOffDialog open={question === 'switchedOff'} onClose={() => answer('closed')} />
      <AiConsentModal
        open={question === 'notice'}
        knownBirthDate={knownBirthDate}
        onAccept={() => answer('agreed')}
        onClose={() => answer('closed')}
      />
      <ModalDialog
        open={question === 'parents'}
        onClose={() => answer('closed')}
        title="Zustimmung deiner Eltern"
        dialogLabel="Zustimmung deiner Eltern"
        zIndexClass="z-(--z-menu)"
      >
        <ParentalConsentCard onAllowed={() => answer('agreed')} />
      </ModalDialog>
    </>
  );
  return { checkConsent, modal, isAsking: question !== null };
}

function SwitchedOffDialog({ open, onClose }: { open: boolean; onClose: () => void }) {
  return (
    <ModalDialog
      open={open}
      onClose={onClose}
      title="Die KI ist ausgeschaltet"
      dialogLabel="Die KI ist ausgeschaltet"
      zIndexClass="z-(--z-menu)"
      footer={<Button onClick={onClose}>Alles klar</Button>}
    >
      <p>Du kannst sie in den Einstellungen unter „KI“ wieder einschalten.</p>
    </ModalDialog>
  );
}

/** The open dialog as a promise of its answer. */
function useQuestion() {
  const [question, setQuestion] = useState<Question | null>(null);
  const settle = useRef<(answer: Answer) => void>(undefined);
  const isShown = useRef(false);

  useEffect(() => {
    isShown.current = true;
    return () => {
      isShown.current = false;
      settle.current?.('dropped');
    };
  }, []);

  const ask = useCallback(async (next: Question): Promise<Answer> => {
    if (!isShown.current) return 'dropped';
    settle.current?.('dropped');
    setQuestion(next);
    return new Promise((resolve) => {
      settle.current = resolve;
    });
  }, []);

  function answer(reply: Answer) {
    setQuestion(null);
    settle.current?.(reply);
  }

  return { question, ask, answer };
}

function hasAcceptedNotice(): boolean {
  const { settings } = useAppStore.getState();
  return settings?.aiConsentAccepted === true && isAiAgeReached(settings.birthDate ?? '');
}

async function isWaitingForParents(): Promise<boolean> {
  const userId = useAppStore.getState().authUser?.id;
  if (!userId) return false;
  await refreshParentConsent();
  return isBlockedByParentConsent(parentConsentOf(userId));
}

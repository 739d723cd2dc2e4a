/*
 * Lets a pupil into an account, either through a provider button or through a form for e-mail and
 * password that signs in or registers. The mode state decides what is on screen: null stands for
 * the row of buttons, any other value for the form. The typed address and password are held above
 * the form, so they outlive a change of mode and the way back to the buttons. The store's actions
 * do the real work and answer with a problem text or nothing, which the form turns into closing, a
 * request to confirm the address, or an error.
 */
import { type FormEvent, useCallback, useState } from 'react';
import { logEvent } from '#/data/clients/eventLog.ts';
import { isAndroid } from '#/data/device/platform.ts';
import { CONFIRM_EMAIL, passwordRuleError } from '#/data/services/authService.ts';
import { hasLocalPhotoStorage } from '#/data/services/photoService.ts';
import { useAppStore } from '#/data/store/store.ts';
import { PasswordResetLink } from '#/onboarding/password/PasswordResetLink.tsx';
import { useAction } from '#/shell/hooks/useAction.ts';
import { useGiveUpSignIn } from '#/shell/hooks/useGiveUpSignIn.ts';
import { useMovingPlanner } from '#/shell/hooks/useMovingPlanner.ts';
import { AccountFields, type AccountFieldsProps } from '#/shell/kit/AccountFields.tsx';
import { AppleLogoIcon } from '#/shell/kit/AppleLogoIcon.tsx';
import { Button } from '#/shell/kit/Button.tsx';
import { GoogleLogoIcon } from '#/shell/kit/GoogleLogoIcon.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import { useBackHandler } from '#/shell/layers/useBackHandler.ts';

/** Higher than that of the settings page, so that Back gives up a running sign-in first. */
const BACK_PRIORITY = 15;

/** The store action that the form runs. It also decides the form's texts. */
type FormMode = 'signIn' | 'signUp';

const TITLES: Record<FormMode, string> = { signIn: 'Anmelden', signUp: 'Registrieren' };

/**
 * The texts depend on the place: the data section speaks of devices and photos, the other place of
 * devices and friends. Apple's button needs both a place outside the data section and a platform
 * other than Android.
 */
export function CloudSignIn({ inDataSection }: { inDataSection: boolean }) {
  const [mode, setMode] = useState<FormMode | null>(null);
  const [email, setEmail] = useState('');
  const [password, setPassword] = useState('');
  const [mustConfirm, setMustConfirm] = useState(false);
  const movingPlanner = useMovingPlanner();
  // Keeps one identity across renders, so that the form hands the same function to useBackHandler
  // each time.
  const close = useCallback(() => setMode(null), []);

  return (
    <>
      <p className="small mb-3">
        {inDataSection
          ? `Melde dich an, um deine Daten auf allen Geräten zu haben. ${photosText()}`
          : 'Melde dich an, um deine Daten auf allen Geräten zu haben und Freunde hinzuzufügen.'}
      </p>
      {movingPlanner && <p className="mb-3">{movingPlanner}</p>}
      {mustConfirm && mode === 'signIn' && (
        <div className="mb-3">
          <Notice kind="success">{CONFIRM_EMAIL}</Notice>
        </div>
      )}
      {mode === null ? (
        <WaysIn onMode={setMode} hasApple={!inDataSection && !isAndroid()} />
      ) : (
        <AccountForm
          mode={mode}
          email={email}
          password={password}
          onEmail={setEmail}
          onPassword={setPassword}
          onClose={close}
          onConfirm={() => {
            // Going from 'signUp' straight to 'signIn' keeps the form mounted and what was typed
            // in place, so the pupil can submit again once the address is confirmed.
            setMustConfirm(true);
            setMode('signIn');
          }}
          inDataSection={inDataSection}
        />
      )}
    </>
  );
}

function photosText(): string {
  return hasLocalPhotoStorage()
    ? 'Fotos, die du hier aufnimmst, bleiben auf diesem Gerät.'
    : 'Fotos, die du dann hinzufügst, werden in deinem Konto gespeichert.';
}

/**
 * Each provider has its own useAction, so a running Google sign-in marks just its own button as
 * busy. Apple's hook runs even when its button is hidden, because React needs the same hooks on
 * each render.
 */
function WaysIn({ onMode, hasApple }: { onMode: (mode: FormMode) => void; hasApple: boolean }) {
  const google = useAction(useAppStore((state) => state.signInWithGoogle));
  const apple = useAction(useAppStore((state) => state.signInWithApple));
  return (
    <div className="grid gap-2 sm:flex sm:flex-wrap">
      <Button variant="primary" onClick={() => onMode('signIn')}>
        Anmelden
      </Button>
      <Button variant="soft" onClick={() => onMode('signUp')}>
        Neu registrieren
      </Button>
      <Button icon={<GoogleLogoIcon />} busy={google.busy} onClick={google.run}>
        Mit Google anmelden
      </Button>
      {hasApple && (
        <Button
          className="bg-black text-white dark:ring-1 dark:ring-control"
          icon={<AppleLogoIcon />}
          busy={apple.busy}
          onClick={apple.run}
        >
          Mit Apple anmelden
        </Button>
      )}
    </div>
  );
}

/**
 * Leaves out isNew, which the form derives from its mode, so that the two cannot contradict each
 * other.
 */
interface AccountFormProps extends Omit<AccountFieldsProps, 'isNew'> {
  mode: FormMode;
  onClose: () => void;
  /** Called after a registration whose address has yet to be confirmed. */
  onConfirm: () => void;
  inDataSection: boolean;
}

function AccountForm({ mode, onClose, onConfirm, inDataSection, ...account }: AccountFormProps) {
  const { email, password } = account;
  // The mode doubles as the name of the store action: 'signUp' picks state.signUp. A further mode
  // would need an action of the same name that takes address and password and resolves to a
  // problem text or nothing.
  const enter = useAppStore((state) => state[mode]);
  const { run, busy, error, clearError } = useAction(async () => {
    // CONFIRM_EMAIL arrives as a problem although the registration went through, so it is sorted
    // out before anything is logged or thrown. Whatever remains is thrown, which makes useAction
    // offer it as the error shown below the fields.
    const problem = await enter(email, password);
    if (!problem) return onClose();
    if (problem === CONFIRM_EMAIL) return onConfirm();
    if (!inDataSection) logEvent('warn', mode === 'signIn' ? 'login' : 'signup', problem);
    throw new Error(problem);
  });
  useGiveUpSignIn(busy);
  // Going back calls onClose, which sets the mode to null and thereby unmounts this form. The
  // panel's tests expect exactly one signOut when that happens during a running sign-in.
  useBackHandler(onClose, busy, BACK_PRIORITY);

  const isNew = mode === 'signUp';
  // The rule applies to new passwords only, so an existing one that breaks it can still be used to
  // sign in.
  const isWeak = isNew && passwordRuleError(password) !== null;

  function submit(event: FormEvent) {
    // Without this the browser would submit the form itself and reload the page.
    event.preventDefault();
    void run();
  }

  return (
    <form className="grid gap-3" onSubmit={submit}>
      <h3 className="title">{TITLES[mode]}</h3>
      <AccountFields {...account} isNew={isNew} />
      {error && <Notice>{error}</Notice>}
      <div className="flex gap-2">
        <Button onClick={onClose}>Zurück</Button>
        <Button
          type="submit"
          variant="primary"
          className="grow"
          busy={busy}
          disabled={!email || !password || isWeak}
        >
          {busy ? 'Bitte warten…' : TITLES[mode]}
        </Button>
      </div>
      {mode === 'signIn' && !inDataSection && (
        <PasswordResetLink email={email} onSent={clearError} />
      )}
    </form>
  );
}

import { type FormEvent, useEffect, useEffectEvent, useState } from 'react';
import { CONFIRM_EMAIL, passwordRuleError } from '#/data/services/authService.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useAction } from '#/shell/hooks/useAction.ts';
import { AccountFields, type AccountFieldsProps } from '#/shell/kit/AccountFields.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import {
  Marked,
  SetupErrorNote,
  SetupFooter,
  SetupScreen,
  SetupSecondaryButton,
} from '#/shell/setup/SetupScreen.tsx';
import { PasswordResetLink } from '../password/PasswordResetLink.tsx';

/** Signs in or creates an account with an e-mail address. */
export function EmailAccount({ preferLogin }: { preferLogin: boolean }) {
  const [isNew, setIsNew] = useState(!preferLogin);
  const [email, setEmail] = useState('');
  const [password, setPassword] = useState('');
  const [mustConfirm, setMustConfirm] = useState(false);
  return (
    <EmailForm
      key={String(isNew)}
      isNew={isNew}
      email={email}
      password={password}
      onEmail={setEmail}
      onPassword={setPassword}
      mustConfirm={mustConfirm}
      onConfirm={() => {
        setMustConfirm(true);
        setIsNew(false);
      }}
      onSwitch={() => setIsNew(!isNew)}
    />
  );
}

interface EmailFormProps extends AccountFieldsProps {
  /** A new account was created, but its address has yet to be confirmed. */
  mustConfirm: boolean;
  onConfirm: () => void;
  /** Switches between the forms for signing in and for a new account. */
  onSwitch: () => void;
}

function EmailForm({ mustConfirm, onConfirm, onSwitch, ...account }: EmailFormProps) {
  const { isNew, email, password } = account;
  const enter = useAppStore((state) => (isNew ? state.signUp : state.signIn));
  const { run, busy, error, clearError } = useAction(async () => {
    const problem = await enter(email, password);
    if (problem === CONFIRM_EMAIL) onConfirm();
    else if (problem) throw new Error(problem);
  });
  const isWeak = isNew && passwordRuleError(password) !== null;
  const canEnter = !busy && email !== '' && password !== '' && !isWeak;

  const giveUp = useEffectEvent(() => {
    const { authUser, signOut } = useAppStore.getState();
    if (busy && !authUser) void signOut();
  });
  // The pupil may go back while the sign-in is still running.
  useEffect(() => () => giveUp(), []);

  function submit(event: FormEvent) {
    event.preventDefault();
    void run();
  }

  return (
    <SetupScreen
      title={
        isNew ? (
          <>
            Konto mit <span className="whitespace-nowrap">E-Mail</span> <Marked>erstellen</Marked>
          </>
        ) : (
          <>
            Mit E-Mail <Marked>anmelden</Marked>
          </>
        )
      }
      footer={
        <SetupFooter
          next={run}
          disabled={!canEnter}
          label={busy ? 'Bitte warten …' : isNew ? 'Konto erstellen' : 'Anmelden'}
          extra={
            <SetupSecondaryButton disabled={busy} onClick={onSwitch}>
              {isNew ? 'Ich habe schon ein Konto' : 'Neues Konto erstellen'}
            </SetupSecondaryButton>
          }
        />
      }
    >
      {mustConfirm && !isNew && <Notice kind="success">{CONFIRM_EMAIL}</Notice>}
      <form className="grid gap-3.5" onSubmit={submit}>
        <AccountFields {...account} />
        {/* Lets the Enter key submit the form. */}
        <button type="submit" hidden disabled={!canEnter} />
      </form>
      {!isNew && <PasswordResetLink email={email} onSent={clearError} />}
      {error && <SetupErrorNote>{error}</SetupErrorNote>}
    </SetupScreen>
  );
}

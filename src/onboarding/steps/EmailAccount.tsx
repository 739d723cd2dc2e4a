import { type FormEvent, useState } from 'react';
import { CONFIRM_EMAIL, passwordRuleError } from '#/data/services/authService.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useAction } from '#/shell/hooks/useAction.ts';
import { useGiveUpSignIn } from '#/shell/hooks/useGiveUpSignIn.ts';
import { AccountFields } from '#/shell/kit/AccountFields.tsx';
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
  const [mustConfirm, setMustConfirm] = useState(false);
  const [email, setEmail] = useState('');
  const [password, setPassword] = useState('');
  const enter = useAppStore((state) => (isNew ? state.signUp : state.signIn));
  const { run, busy, error, clearError } = useAction(async () => {
    const problem = await enter(email, password);
    if (problem && problem !== CONFIRM_EMAIL) throw new Error(problem);
    setMustConfirm(problem !== null);
    if (problem) setIsNew(false);
  });
  const isWeak = isNew && passwordRuleError(password) !== null;
  const canEnter = !busy && email !== '' && password !== '' && !isWeak;

  useGiveUpSignIn(busy);

  function switchForm() {
    clearError();
    setIsNew(!isNew);
  }

  function submit(event: FormEvent) {
    event.preventDefault();
    void run();
  }

  return (
    <SetupScreen
      key={String(isNew)}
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
            <SetupSecondaryButton disabled={busy} onClick={switchForm}>
              {isNew ? 'Ich habe schon ein Konto' : 'Neues Konto erstellen'}
            </SetupSecondaryButton>
          }
        />
      }
    >
      {mustConfirm && !isNew && <Notice kind="success">{CONFIRM_EMAIL}</Notice>}
      <form className="grid gap-3.5" onSubmit={submit}>
        <AccountFields
          isNew={isNew}
          email={email}
          password={password}
          onEmail={setEmail}
          onPassword={setPassword}
        />
        {/* Lets the Enter key submit the form. */}
        <button type="submit" hidden disabled={!canEnter} />
      </form>
      {!isNew && <PasswordResetLink email={email} onSent={clearError} />}
      {error && <SetupErrorNote>{error}</SetupErrorNote>}
    </SetupScreen>
  );
}

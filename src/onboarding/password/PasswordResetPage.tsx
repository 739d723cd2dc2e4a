import { Check, KeyRound } from 'lucide-react';
import { type FormEvent, type ReactNode, useEffect, useState } from 'react';
import { Link } from 'react-router';
import { isBackendConfigured } from '#/data/clients/backend.ts';
import { passwordRuleError } from '#/data/services/authService.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useAction } from '#/shell/hooks/useAction.ts';
import { askToConfirm } from '#/shell/kit/askToConfirm.tsx';
import { Button } from '#/shell/kit/Button.tsx';
import { TextField } from '#/shell/kit/TextField.tsx';
import { changePassword, type PasswordSession, waitForSession } from './passwordResetService.ts';

type LinkCheck = 'checking' | 'invalid' | PasswordSession;

/** After this time without a session, the link is shown as invalid. */
const LINK_CHECK_MS = 4000;

/** The page that the link in the mail opens, perhaps in a browser without the pupil's planner. */
export function PasswordResetPage() {
  const session = useLinkCheck();
  const ownEmail = useAppStore((state) => state.authUser?.email);
  const isOnboarded = useAppStore((state) => state.settings?.onboarded);
  const [isDone, setIsDone] = useState(false);

  if (session === 'checking') {
    return (
      <PasswordCard title="Prüfe den Link …">
        <span className="spin" />
      </PasswordCard>
    );
  }
  if (session === 'invalid') {
    return (
      <PasswordCard title="Link nicht mehr gültig">
        <p>
          Zurücksetzen-Links gelten eine Stunde und lassen sich nur einmal benutzen. Tippe beim
          Anmelden mit E-Mail noch einmal auf „Passwort vergessen?“.
        </p>
        <Link
          className="btn primary"
          to={isOnboarded ? '/einstellungen?section=profile' : '/login'}
        >
          Zum Anmelden
        </Link>
      </PasswordCard>
    );
  }
  if (isDone) {
    return (
      <PasswordCard title="Passwort geändert" icon={<Check aria-hidden="true" />}>
        {ownEmail === session.email && <p>Du bist bereits angemeldet.</p>}
        <Link className="btn primary" to="/">
          Weiter zur App
        </Link>
      </PasswordCard>
    );
  }
  return (
    <PasswordCard title="Neues Passwort">
      <p>Ab jetzt meldest du dich damit an.</p>
      <NewPasswordForm session={session} onDone={() => setIsDone(true)} />
    </PasswordCard>
  );
}

function useLinkCheck(): LinkCheck {
  const [phase, setPhase] = useState<LinkCheck>(isBackendConfigured ? 'checking' : 'invalid');

  useEffect(() => {
    const timer = setTimeout(
      () => setPhase((current) => (current === 'checking' ? 'invalid' : current)),
      LINK_CHECK_MS,
    );
    // Keeps waiting after the timeout: the link may be valid and the network slow.
    const stopWaiting = waitForSession(setPhase);
    return () => {
      clearTimeout(timer);
      stopWaiting();
    };
  }, []);

  return phase;
}

function NewPasswordForm({ session, onDone }: { session: PasswordSession; onDone: () => void }) {
  const [password, setPassword] = useState('');
  const [isTyping, setIsTyping] = useState(true);
  const { run, busy, error } = useAction(async () => {
    const ruleError = passwordRuleError(password);
    if (ruleError) throw new Error(ruleError);
    await changePassword(session, password);
    if (session.isFromLink) await signInAfterReset(session.email, password);
    onDone();
  });

  function save() {
    setIsTyping(false);
    if (!busy) void run();
  }

  function submit(event: FormEvent) {
    event.preventDefault();
    save();
  }

  return (
    <form className="grid w-full gap-3 text-left" onSubmit={submit}>
      <p className="small mx-auto text-center wrap-anywhere">Konto: {session.email}</p>
      <TextField
        error={isTyping ? password && passwordRuleError(password) : error}
        type="password"
        placeholder="Neues Passwort"
        aria-label="Neues Passwort"
        autoComplete="new-password"
        autoFocus
        value={password}
        onChange={(text) => {
          setPassword(text);
          setIsTyping(true);
        }}
      />
      <Button variant="primary" wide disabled={!password} busy={busy} onClick={save}>
        Passwort speichern
      </Button>
    </form>
  );
}

/**
 * If the pupil's own planner has no account yet, asks before signing in. The link may come from a
 * stranger, whose account would then get the planner.
 */
async function signInAfterReset(email: string, password: string): Promise<void> {
  const { authUser, settings, schoolYears, signIn } = useAppStore.getState();
  if (authUser && authUser.email !== email) return;
  const hasOwnPlanner = !authUser && schoolYears.length > 0 && !settings?.demo;
  const question = {
    title: `Auf diesem Gerät als ${email} anmelden?`,
    text: 'Die Fächer und Noten von hier kommen dann in dieses Konto.',
    confirmLabel: 'Anmelden',
  };
  if (!hasOwnPlanner || (await askToConfirm(question))) await signIn(email, password);
}

interface PasswordCardProps {
  title: string;
  icon?: ReactNode;
  children: ReactNode;
}

function PasswordCard({
  title,
  icon = <KeyRound aria-hidden="true" />,
  children,
}: PasswordCardProps) {
  return (
    <div className="grid min-h-full place-items-center p-4">
      <div className="card empty w-full max-w-md">
        <span className="ico">{icon}</span>
        <h1 className="text-xl">{title}</h1>
        {children}
      </div>
    </div>
  );
}

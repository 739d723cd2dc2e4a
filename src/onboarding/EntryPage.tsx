import { CirclePlay } from 'lucide-react';
import { type FormEvent, useState } from 'react';
import { isBackendConfigured } from '#/data/backend.ts';
import { loadDemoData } from '#/data/demoService.ts';
import { useAppStore } from '#/data/store/store.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { FormField } from '#/shell/kit/FormField.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import { TabSwitch } from '#/shell/kit/TabSwitch.tsx';
import { useAction } from '#/shell/useAction.ts';

/** The plain way in: an account, an empty planner or the demo. */
export function EntryPage() {
  const user = useAppStore((state) => state.authUser);

  return (
    <main className="mx-auto grid min-h-dvh w-full max-w-sm content-center gap-6 p-4">
      <h1 className="text-center text-[3.5rem]">pultino</h1>
      {user ? <SignedIn email={user.email} /> : isBackendConfigured && <AccountForm />}
      <WithoutAccount />
    </main>
  );
}

function AccountForm() {
  const [mode, setMode] = useState<'signIn' | 'signUp'>('signIn');
  const [email, setEmail] = useState('');
  const [password, setPassword] = useState('');
  const action = useAppStore((state) => state[mode]);

  const { run, busy, error } = useAction(async () => {
    const problem = await action(email.trim(), password);
    if (problem) throw new Error(problem);
  });

  function submit(event: FormEvent) {
    event.preventDefault();
    void run();
  }

  return (
    <form className="card grid gap-4" onSubmit={submit}>
      <TabSwitch
        value={mode}
        onChange={setMode}
        options={[
          { value: 'signIn', label: 'Anmelden' },
          { value: 'signUp', label: 'Neu registrieren' },
        ]}
      />
      <FormField label="E-Mail">
        <input
          className="input"
          type="email"
          autoComplete="email"
          required
          value={email}
          onChange={(event) => setEmail(event.target.value)}
        />
      </FormField>
      <FormField label="Passwort">
        <input
          className="input"
          type="password"
          autoComplete={mode === 'signIn' ? 'current-password' : 'new-password'}
          required
          value={password}
          onChange={(event) => setPassword(event.target.value)}
        />
      </FormField>
      {error && <Notice>{error}</Notice>}
      <Button type="submit" variant="primary" wide busy={busy}>
        {mode === 'signIn' ? 'Anmelden' : 'Konto anlegen'}
      </Button>
    </form>
  );
}

function SignedIn({ email }: { email?: string }) {
  const signOut = useAppStore((state) => state.signOut);
  const { run, busy, error } = useAction(signOut);
  return (
    <div className="card grid gap-4 text-center">
      <p>
        Angemeldet als <b>{email}</b>
      </p>
      {error && <Notice>{error}</Notice>}
      <Button wide busy={busy} onClick={run}>
        Abmelden
      </Button>
    </div>
  );
}

function WithoutAccount() {
  const isOnboarded = useAppStore((state) => state.settings?.onboarded ?? false);
  const isSignedIn = useAppStore((state) => state.authUser !== null);
  const setSettings = useAppStore((state) => state.setSettings);
  const load = useAppStore((state) => state.load);

  const empty = useAction(() => setSettings({ onboarded: true }));
  const demo = useAction(async () => {
    await loadDemoData({ asDemoMode: true });
    await load();
  });

  if (isOnboarded) {
    return (
      <a className="btn text" href="/">
        Zum Planer
      </a>
    );
  }
  return (
    <div className="grid gap-2">
      <Button variant="soft" wide busy={empty.busy} onClick={empty.run}>
        Leer starten
      </Button>
      {!isSignedIn && (
        <Button
          variant="text"
          wide
          busy={demo.busy}
          icon={<CirclePlay aria-hidden="true" />}
          onClick={demo.run}
        >
          Erst mal die Demo ansehen
        </Button>
      )}
      {(empty.error ?? demo.error) && <Notice>{empty.error ?? demo.error}</Notice>}
    </div>
  );
}

import {
  BellOff,
  type LucideIcon,
  Mail,
  School,
  ShieldAlert,
  Smartphone,
  Users,
} from 'lucide-react';
import type { ButtonHTMLAttributes } from 'react';
import { Link, useLocation } from 'react-router';
import { isBackendConfigured } from '#/data/clients/backend.ts';
import { isAndroid, isNativeApp } from '#/data/device/platform.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useMovingPlanner } from '#/shell/hooks/useMovingPlanner.ts';
import { AppleLogoIcon } from '#/shell/kit/AppleLogoIcon.tsx';
import { classNames } from '#/shell/kit/classNames.ts';
import { GoogleLogoIcon } from '#/shell/kit/GoogleLogoIcon.tsx';
import {
  Marked,
  SetupFooter,
  SetupScreen,
  SetupSecondaryButton,
} from '#/shell/setup/SetupScreen.tsx';
import { AccountCheck } from './AccountCheck.tsx';
import { EmailAccount } from './EmailAccount.tsx';

interface AccountStepProps {
  name: string;
  /** The pupil wants to sign in, not to create an account. */
  preferLogin: boolean;
  /** The open screen: "email", "skip", or "choice" for the first one. */
  mode: string;
  setMode: (mode: string) => void;
  /** Called when the pupil is signed in and the account has no planner yet. */
  onReady: () => void;
  /** Called before the sign-in opens another page. */
  onBeforeRedirect: () => void;
  onSkip: () => void;
}

/** Asks whether the pupil wants to use the app with an account or without one. */
export function AccountStep(props: AccountStepProps) {
  const { preferLogin, mode, setMode, onReady, onSkip } = props;
  const userId = useAppStore((state) => state.authUser?.id);

  if (userId) return <AccountCheck key={userId} onReady={onReady} />;
  if (!isBackendConfigured) return <WithoutCloud onSkip={onSkip} />;
  if (mode === 'skip') return <SkipQuestion onStay={() => setMode('choice')} onSkip={onSkip} />;
  if (mode === 'email') return <EmailAccount preferLogin={preferLogin} />;
  return <WaysIn {...props} />;
}

function WithoutCloud({ onSkip }: { onSkip: () => void }) {
  return (
    <SetupScreen
      title={
        <>
          Ohne <Marked>Cloud</Marked> starten
        </>
      }
      sub="Die Cloud ist auf diesem Server nicht eingerichtet. Deine Daten bleiben auf diesem Gerät."
      footer={<SetupFooter next={onSkip} />}
    />
  );
}

function WaysIn({ name, preferLogin, setMode, onBeforeRedirect }: AccountStepProps) {
  const signInWithApple = useAppStore((state) => state.signInWithApple);
  const signInWithGoogle = useAppStore((state) => state.signInWithGoogle);
  const { search } = useLocation();
  // After the setup was started again.
  const movingPlanner = useMovingPlanner();

  function leaveFor(signIn: () => Promise<void>) {
    onBeforeRedirect();
    void signIn();
  }

  return (
    <SetupScreen
      title={preferLogin ? <LoginTitle /> : <AccountTitle name={name.trim()} />}
      sub={
        preferLogin
          ? (confirmationText(search) ?? 'Melde dich an. Deine Daten werden danach geladen.')
          : 'Kostenlos. Damit sind deine Daten gesichert, auf allen Geräten da, und du kannst deine Schule, Klasse und Freunde finden.'
      }
      footer={
        <>
          <SetupSecondaryButton onClick={() => setMode('skip')}>
            Ohne Konto starten
          </SetupSecondaryButton>
          <nav className="setup-links">
            <Link to="/datenschutz">Datenschutz</Link>
            <Link to="/impressum">Impressum</Link>
          </nav>
        </>
      }
    >
      {movingPlanner && <p className="on-page">{movingPlanner}</p>}
      {!isAndroid() && (
        <WayIn
          className="not-dark:shadow-none bg-black text-white"
          onClick={() => leaveFor(signInWithApple)}
        >
          <AppleLogoIcon />
          Mit Apple fortfahren
        </WayIn>
      )}
      <WayIn onClick={() => leaveFor(signInWithGoogle)}>
        <GoogleLogoIcon />
        Mit Google fortfahren
      </WayIn>
      <WayIn onClick={() => setMode('email')}>
        <Mail aria-hidden="true" />
        Mit E-Mail fortfahren
      </WayIn>
    </SetupScreen>
  );
}

function WayIn({ className, ...button }: ButtonHTMLAttributes<HTMLButtonElement>) {
  return (
    <button
      type="button"
      className={classNames('setup-btn setup-btn-quiet font-[650] text-[1rem]', className)}
      {...button}
    />
  );
}

/** The message for a pupil who has opened the link in the sign-up mail. */
function confirmationText(search: string): string | null {
  const query = new URLSearchParams(search);
  if (!query.has('confirmed')) return null;
  return query.has('error')
    ? 'Dieser Link ist abgelaufen oder schon benutzt. Hast du deine E-Mail-Adresse schon bestätigt, dann melde dich einfach an. Sonst erstelle das Konto noch einmal: Dann kommt eine neue Mail.'
    : 'Deine E-Mail-Adresse ist bestätigt. Melde dich jetzt auf dem Gerät an, auf dem das Konto angelegt wurde.';
}

function LoginTitle() {
  return (
    <>
      Willkommen <Marked>zurück</Marked>
    </>
  );
}

function AccountTitle({ name }: { name: string }) {
  return (
    <>
      {name && `Hallo ${name}! `}Erstelle dein <Marked>Konto</Marked>
    </>
  );
}

const CONSEQUENCES: [icon: LucideIcon, text: string][] = [
  [Smartphone, 'Deine Daten liegen nur auf diesem Gerät – kein Abgleich mit Handy oder Laptop.'],
  [ShieldAlert, 'Kein Backup: Löschst du die App, sind Noten und Aufgaben weg.'],
  [School, 'Keine Schulsuche, keine Klasse, kein Stundenplan-Foto.'],
  [Users, 'Keine Freunde, kein Teilen von Hausaufgaben und Stundenplänen.'],
];
const NO_REMINDERS: typeof CONSEQUENCES = [
  [BellOff, 'Keine Erinnerungen an Hausaufgaben und Tests: Im Browser kommen sie über dein Konto.'],
];

function SkipQuestion({ onStay, onSkip }: { onStay: () => void; onSkip: () => void }) {
  return (
    <SetupScreen
      title={
        <>
          Wirklich <Marked>ohne Konto</Marked>?
        </>
      }
      sub="Noten, Aufgaben und Stundenplan funktionieren ganz normal. Anmelden kannst du dich jederzeit später in den Einstellungen."
      footer={
        <SetupFooter
          next={onStay}
          label="Doch lieber ein Konto"
          extra={<SetupSecondaryButton onClick={onSkip}>Ohne Konto weiter</SetupSecondaryButton>}
        />
      }
    >
      <ul className="on-page mt-1 grid gap-4.5">
        {[...(isNativeApp() ? [] : NO_REMINDERS), ...CONSEQUENCES].map(([Icon, text]) => (
          <li key={text} className="flex gap-3.5">
            <span className="chipicon size-[38px] rounded-[13px]">
              <Icon aria-hidden="true" />
            </span>
            <span>{text}</span>
          </li>
        ))}
      </ul>
    </SetupScreen>
  );
}

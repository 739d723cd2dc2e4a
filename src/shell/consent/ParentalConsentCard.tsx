import { type FormEvent, useEffect, useEffectEvent, useMemo, useState } from 'react';
import { now } from '#/data/base/clock.ts';
import {
  refreshParentConsent,
  requestBirthDateChange,
  requestParentConsent,
} from '#/data/services/parentConsentService.ts';
import {
  consentResendWaitMs,
  isBlockedByParentConsent,
  type ParentConsentState,
} from '#/data/social/parentConsent.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useAction } from '../hooks/useAction.ts';
import { useNow } from '../hooks/useNow.ts';
import { Button } from '../kit/Button.tsx';
import { classNames } from '../kit/classNames.ts';
import { LoadingLine } from '../kit/LoadingLine.tsx';
import { Notice } from '../kit/Notice.tsx';
import { BirthDateForm } from './BirthDateForm.tsx';
import {
  AGE_QUESTION,
  type ConsentTexts,
  consentTexts,
  NO_ANSWER,
  parentRequest,
} from './consentTexts.ts';
import { useParentConsent } from './useParentConsent.ts';

interface ParentalConsentCardProps {
  /** Draws a card around the content, which otherwise must be inside a card. */
  framed?: boolean;
  /** What the consent means for the page around it. */
  hint?: string;
  /** A new birth date (YYYY-MM-DD), earlier than the stored one. The parents must confirm it. */
  birthDate?: string;
  /** Called when the pupil no longer wants to change the birth date. */
  onCancel?: () => void;
  /** Called once friends, sharing and AI are allowed. */
  onAllowed?: () => void;
}

const CONSENT_CHECK_MS = 20_000;

/** Under 16, the parents agree by mail: to friends, sharing and AI, or to an earlier birth date. */
export function ParentalConsentCard({
  framed,
  hint,
  birthDate,
  onCancel,
  onAllowed,
}: ParentalConsentCardProps) {
  const consent = useParentConsent(useAppStore((state) => state.authUser?.id));
  const isAllowed = !birthDate && consent !== null && !isBlockedByParentConsent(consent);
  const reportAllowed = useEffectEvent(() => onAllowed?.());
  useEffect(() => {
    if (isAllowed) reportAllowed();
  }, [isAllowed]);

  if (!consent) return <LoadingLine />;
  if (parentRequest(consent, birthDate).status === 'confirmed') return null;

  return (
    <section className={classNames('grid gap-3', framed ? 'card' : 'well p-4')}>
      {!birthDate && consent.needsParentConsent === null ? (
        <>
          <Explanation {...AGE_QUESTION} hint={hint} />
          <BirthDateForm />
        </>
      ) : (
        <ParentQuestion consent={consent} hint={hint} birthDate={birthDate} />
      )}
      {!birthDate && consent.correctableUntil && (
        <p className="small">
          Geburtsdatum vertippt? Berichtige es, bevor du deine Eltern fragst: einen Tag lang unter
          Einstellungen → Profil.
        </p>
      )}
      {!birthDate && (
        <p className="small">
          Planer, Noten und Stundenplan funktionieren die ganze Zeit ganz normal.
        </p>
      )}
      {birthDate && onCancel && (
        <Button
          variant="text"
          size="sm"
          className="-my-1 -ml-3 justify-self-start"
          onClick={onCancel}
        >
          Doch nicht ändern
        </Button>
      )}
    </section>
  );
}

function Explanation({ title, text, hint }: ConsentTexts & { hint?: string }) {
  return (
    <div className="grid gap-1">
      <h3 className="title">{title}</h3>
      <p className="small">{text}</p>
      {hint && <p className="small">{hint}</p>}
    </div>
  );
}

interface ParentQuestionProps {
  consent: ParentConsentState;
  hint?: string;
  birthDate?: string;
}

function ParentQuestion({ consent, hint, birthDate }: ParentQuestionProps) {
  const [isReaddressing, setIsReaddressing] = useState(false);
  const [isMailOut, setIsMailOut] = useState(false);
  const request = parentRequest(consent, birthDate);
  const { status, parentEmail = '', lastSentAt } = request;

  async function send(address: string) {
    setIsMailOut(false);
    await (birthDate ? requestBirthDateChange(address, birthDate) : requestParentConsent(address));
    setIsReaddressing(false);
    setIsMailOut(true);
  }

  if (isReaddressing) {
    return (
      <>
        <Explanation {...consentTexts({}, birthDate)} title="Andere Adresse eingeben" hint={hint} />
        <AddressForm key="other" onSend={send} onCancel={() => setIsReaddressing(false)} />
      </>
    );
  }
  return (
    <>
      <Explanation {...consentTexts(request, birthDate)} hint={hint} />
      {status === 'pending' ? (
        <WaitingActions
          lastSentAt={lastSentAt}
          onResend={() => send(parentEmail)}
          onReaddress={() => setIsReaddressing(true)}
        />
      ) : (
        <AddressForm known={consent.parentEmail ?? parentEmail} onSend={send} />
      )}
      {status === 'pending' && isMailOut && (
        <Notice kind="success">E-Mail ist raus – sag deinen Eltern kurz Bescheid.</Notice>
      )}
    </>
  );
}

interface WaitingActionsProps {
  lastSentAt?: string;
  onResend: () => Promise<void>;
  onReaddress: () => void;
}

function WaitingActions({ lastSentAt, onResend, onReaddress }: WaitingActionsProps) {
  const resend = useAction(onResend);
  const check = useAction(async () => {
    if (!(await refreshParentConsent())) throw new Error(NO_ANSWER);
  });
  const isBusy = resend.busy || check.busy;
  const error = check.error ?? resend.error;
  const time = useNow(1000).getTime();
  const waitEnd = useMemo(() => now() + consentResendWaitMs(lastSentAt, now()), [lastSentAt]);
  const waitSeconds = Math.ceil((waitEnd - time) / 1000);

  // The parents may answer on their own phone while the pupil waits here.
  useEffect(() => {
    const timer = setInterval(() => {
      if (document.visibilityState === 'visible') void refreshParentConsent();
    }, CONSENT_CHECK_MS);
    return () => clearInterval(timer);
  }, []);

  return (
    <div className="grid gap-2 sm:flex sm:flex-wrap">
      <Button
        size="sm"
        busy={resend.busy}
        disabled={isBusy || waitSeconds > 0}
        onClick={resend.run}
      >
        {waitSeconds > 0 ? `Nochmal senden in ${waitSeconds} s` : 'Nochmal senden'}
      </Button>
      <Button size="sm" disabled={isBusy} onClick={onReaddress}>
        Adresse ändern
      </Button>
      <Button size="sm" busy={check.busy} disabled={resend.busy} onClick={check.run}>
        Schon zugestimmt?
      </Button>
      {error && <Notice>{error}</Notice>}
    </div>
  );
}

interface AddressFormProps {
  /** The parents' address from an earlier request. */
  known?: string;
  onSend: (address: string) => Promise<void>;
  /** Returns to the request that the parents have not answered yet. */
  onCancel?: () => void;
}

function AddressForm({ known = '', onSend, onCancel }: AddressFormProps) {
  const [typed, setTyped] = useState(known);
  const address = typed.trim();
  const { run, busy, error } = useAction(() => onSend(address));

  function submit(event: FormEvent) {
    event.preventDefault();
    void run();
  }

  return (
    <form className="grid gap-2" onSubmit={submit}>
      <div className="flex flex-wrap gap-2">
        <input
          className="input min-w-0 flex-1 basis-56"
          type="email"
          placeholder="E-Mail-Adresse deiner Eltern"
          aria-label="E-Mail-Adresse deiner Eltern"
          value={typed}
          onChange={({ target }) => setTyped(target.value)}
        />
        <Button
          type="submit"
          variant="primary"
          className="max-sm:grow"
          busy={busy}
          disabled={!address}
        >
          E-Mail schicken
        </Button>
        {onCancel && (
          <Button variant="text" onClick={onCancel}>
            Abbrechen
          </Button>
        )}
      </div>
      {error && <Notice>{error}</Notice>}
    </form>
  );
}

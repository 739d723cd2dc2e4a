import { type FormEvent, useState } from 'react';
import { useAppStore } from '#/data/store/store.ts';
import { dayKeyToMs, formatDate } from '#/shell/dates.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { LoadingLine } from '#/shell/kit/LoadingLine.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import { useAction } from '#/shell/useAction.ts';
import { useNow } from '#/shell/useNow.ts';
import { type BirthDateChange, consentResendWaitMs, maskEmail } from '#/social/parentConsent.ts';
import { refreshParentConsent, requestBirthDateChange } from '#/social/parentConsentService.ts';
import { useParentConsent } from '#/social/useParentConsent.ts';

export interface ParentalConsentCardProps {
  /** An earlier day than the pupil gave before, as YYYY-MM-DD. */
  birthDate: string;
  /** The pupil drops the change. */
  onCancel: () => void;
}

/** Under 16, a pupil becomes older only when the parents confirm it by mail. */
export function ParentalConsentCard({ birthDate, onCancel }: ParentalConsentCardProps) {
  const consent = useParentConsent(useAppStore((state) => state.authUser?.id));
  const [isReaddressing, setIsReaddressing] = useState(false);
  const [isMailOut, setIsMailOut] = useState(false);
  if (!consent) return <LoadingLine />;

  const { birthDateChange } = consent;
  const change = birthDateChange?.newBirthDate === birthDate ? birthDateChange : undefined;
  if (change?.status === 'confirmed') return null;

  async function send(address: string) {
    await requestBirthDateChange(address, birthDate);
    setIsReaddressing(false);
    setIsMailOut(true);
  }

  const { title, text } = cardTexts(birthDate, change, isReaddressing);
  return (
    <section className="well grid gap-3 p-4">
      <div>
        <h4 className="title">{title}</h4>
        <p className="small">{text}</p>
      </div>
      {change?.status === 'pending' && !isReaddressing ? (
        <>
          {isMailOut && (
            <Notice kind="success">Mail ist raus – sag deinen Eltern kurz Bescheid.</Notice>
          )}
          <WaitingActions
            change={change}
            onResend={() => send(change.parentEmail)}
            onReaddress={() => setIsReaddressing(true)}
          />
        </>
      ) : (
        <AddressForm
          key={String(isReaddressing)}
          known={isReaddressing ? '' : (consent.parentEmail ?? change?.parentEmail ?? '')}
          onSend={send}
          onCancel={isReaddressing ? () => setIsReaddressing(false) : undefined}
        />
      )}
      <Button variant="text" size="sm" className="justify-self-start" onClick={onCancel}>
        Doch nicht ändern
      </Button>
    </section>
  );
}

function cardTexts(
  birthDate: string,
  change: BirthDateChange | undefined,
  isReaddressing: boolean,
): { title: string; text: string } {
  const day = formatDate(dayKeyToMs(birthDate), { day: 'numeric', month: 'long', year: 'numeric' });
  if (change?.status === 'pending' && !isReaddressing) {
    return {
      title: 'Wartet auf deine Eltern',
      text: `Die Mail ging an ${maskEmail(change.parentEmail)}. Sobald deine Eltern den ${day} bestätigen, wird er übernommen. Nichts angekommen? Dann sollen sie im Spam-Ordner nachsehen.`,
    };
  }
  if (change?.status === 'rejected') {
    return {
      title: 'Deine Eltern haben das Datum nicht bestätigt',
      text: 'Du kannst sie nochmal fragen – am besten, nachdem ihr kurz darüber gesprochen habt.',
    };
  }
  return {
    title: isReaddressing
      ? 'Andere Adresse eingeben'
      : 'Älter eintragen geht nur mit deinen Eltern',
    text: `Unter 16 schalten deine Eltern Freunde und KI frei – deshalb bestätigen sie auch, wenn du dich älter einträgst (${day}). Wir schicken ihnen eine kurze E-Mail.`,
  };
}

interface WaitingActionsProps {
  change: BirthDateChange;
  onResend: () => Promise<void>;
  onReaddress: () => void;
}

function WaitingActions({ change, onResend, onReaddress }: WaitingActionsProps) {
  const resend = useAction(onResend);
  const check = useAction(refreshParentConsent);
  const isBusy = resend.busy || check.busy;
  const time = useNow(1000).getTime();
  const waitSeconds = Math.ceil(consentResendWaitMs(change.lastSentAt, time) / 1000);

  return (
    <div className="flex flex-wrap gap-2">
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
      {resend.error && <Notice>{resend.error}</Notice>}
    </div>
  );
}

interface AddressFormProps {
  /** Where the last mail went. */
  known: string;
  onSend: (address: string) => Promise<void>;
  /** Back to the request that is waiting. */
  onCancel?: () => void;
}

function AddressForm({ known, onSend, onCancel }: AddressFormProps) {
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
        <Button type="submit" variant="primary" busy={busy} disabled={!address}>
          Mail schicken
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

/*
 * Shows a signed-in pupil the account, the time of the last synchronisation and a note on how it
 * is going, followed by rows to act on. Outside the data section there is a row for changing the
 * password; inside it, a foldable group to upload, download and wipe. The parts read what they
 * need from the store themselves, and syncStatus there links them: it disables upload and download
 * together and tells whether a download has failed. The wipe is only reported upwards through
 * onWipe, as its dialog lives outside these rows.
 */
import { useEffect, useState } from 'react';
import { useAppStore } from '#/data/store/store.ts';
import { PasswordResetLink } from '#/onboarding/password/PasswordResetLink.tsx';
import { useAction } from '#/shell/hooks/useAction.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import { SettingsRow } from '#/shell/kit/SettingsRow.tsx';
import { SignOutDialog } from './SignOutDialog.tsx';
import { useSyncState } from './useSyncState.ts';

/**
 * How long the result of a download stays visible, in milliseconds: 3 seconds.
 */
const PULL_MESSAGE_MS = 3000;

interface SignedInRowsProps {
  inDataSection: boolean;
  /** Opens the dialog that asks before all data of the account is deleted. */
  onWipe: () => void;
}

export function SignedInRows({ inDataSection, onWipe }: SignedInRowsProps) {
  // May be undefined even for a signed-in pupil. The row for the password is then left out, as its
  // link needs an address.
  const email = useAppStore((state) => state.authUser?.email);
  // Only the time of day is displayed, in German format; without a value the whole line is
  // missing.
  const lastSyncedAt = useAppStore((state) => state.lastSyncedAt);
  const [isLeaving, setIsLeaving] = useState(false);

  return (
    <>
      <Notice kind="success">
        Angemeldet als <span className="inline-block font-semibold wrap-anywhere">{email}</span>
        {lastSyncedAt && (
          <small className="block">
            Letzter Abgleich: {new Date(lastSyncedAt).toLocaleTimeString('de-DE')}
          </small>
        )}
      </Notice>
      <SyncNote />
      {!inDataSection && email && (
        <SettingsRow
          inline
          label="Passwort"
          hint="Wir schicken dir eine E-Mail mit einem Link zum Ändern."
        >
          <PasswordResetLink email={email} label="Passwort ändern" />
        </SettingsRow>
      )}
      <SettingsRow inline label="Abmelden">
        <Button size="sm" onClick={() => setIsLeaving(true)}>
          Abmelden
        </Button>
      </SettingsRow>
      <SignOutDialog open={isLeaving} onClose={() => setIsLeaving(false)} />
      {inDataSection && <ManualActions onWipe={onWipe} />}
    </>
  );
}

/**
 * The first condition that holds decides the text. Records that stay behind come first, since they
 * need the pupil to act, and the promise that changes travel by themselves comes last. The hooks
 * all stand above the first return, because React needs them in the same order on each render.
 */
function SyncNote() {
  const hasRefusedRecords = useAppStore((state) => state.hasRefusedRecords);
  const largeRecord = useAppStore((state) => state.largeRecord);
  const takingOver = useAction(useAppStore((state) => state.takeOverRefused));
  const state = useSyncState();
  if (hasRefusedRecords) {
    return (
      <div className="my-3">
        <Notice kind="warning" title="Nicht alles wird abgeglichen">
          Auf diesem Gerät liegen Einträge aus einem anderen Konto. Sie bleiben hier erhalten,
          kommen aber nicht in dieses Konto. Sind es deine, kannst du sie übernehmen.
          <div className="mt-2">
            <Button size="sm" busy={takingOver.busy} onClick={takingOver.run}>
              Übernehmen
            </Button>
          </div>
        </Notice>
      </div>
    );
  }
  // Inserted into the sentence as it stands, so the store has to deliver it ready for display,
  // quotation marks included, such as „Referat“.
  if (largeRecord) {
    return (
      <div className="my-3">
        <Notice kind="warning" title="Nicht alles wird abgeglichen">
          {largeRecord} ist zu groß für dein Konto und liegt nur auf diesem Gerät. Teile den Eintrag
          auf oder kürze ihn, dann kommt er auch auf deine anderen Geräte.
        </Notice>
      </div>
    );
  }
  // In these states the pupil mainly needs to know that nothing typed is lost, as the badge by
  // itself could suggest otherwise.
  if (state === 'offline' || state === 'waiting' || state === 'error') {
    return (
      <p className="small my-3">
        Deine Einträge sind auf diesem Gerät sicher gespeichert. Sie werden abgeglichen, sobald die
        Cloud wieder erreichbar ist.
      </p>
    );
  }
  return <p className="small my-3">Änderungen kommen von selbst auf alle deine Geräte.</p>;
}

function ManualActions({ onWipe }: { onWipe: () => void }) {
  const [isOpen, setIsOpen] = useState(false);
  // Comes from the store and not from a press here, so a synchronisation started elsewhere
  // disables the buttons too.
  const isSyncing = useAppStore((state) => state.syncStatus === 'syncing');
  const syncNow = useAppStore((state) => state.syncNow);

  return (
    <>
      <Button
        variant="text"
        size="sm"
        className="fold-btn"
        aria-expanded={isOpen}
        onClick={() => setIsOpen(!isOpen)}
      >
        {isOpen ? '− Manuelle Aktionen ausblenden' : '+ Manuelle Aktionen anzeigen'}
      </Button>
      {isOpen && (
        <div>
          <SettingsRow
            inline
            label="Alles hochladen"
            hint="Alles von diesem Gerät in die Cloud schreiben, falls dort etwas fehlt."
          >
            <Button size="sm" disabled={isSyncing} onClick={() => void syncNow()}>
              {isSyncing ? 'Gleicht ab …' : 'Hochladen'}
            </Button>
          </SettingsRow>
          <PullRow isSyncing={isSyncing} />
          <SettingsRow
            inline
            label="Cloud-Daten löschen"
            hint="Alle deine Daten vom Server entfernen. Auf diesem Gerät bleibt alles erhalten, bis auf Fotos, die nur in der Cloud liegen."
          >
            <Button size="sm" variant="danger-soft" onClick={onWipe}>
              Cloud leeren
            </Button>
          </SettingsRow>
        </div>
      )}
    </>
  );
}

/**
 * The result is shown beside the button and clears itself. It is kept in this component, so
 * folding the manual actions away discards it.
 */
function PullRow({ isSyncing }: { isSyncing: boolean }) {
  const pullFromCloud = useAppStore((state) => state.pullFromCloud);
  const [message, setMessage] = useState<string | null>(null);

  // A new text stops the old timer and starts its own. If one message appears at 0 ms and a
  // different one at 2000 ms, the second stays until 5000 ms instead of vanishing at 3000 ms. The
  // clean-up also stops the timer when the row is unmounted.
  useEffect(() => {
    if (!message) return;
    const timer = setTimeout(() => setMessage(null), PULL_MESSAGE_MS);
    return () => clearTimeout(timer);
  }, [message]);

  async function pull() {
    const hasArrived = await pullFromCloud();
    // Read afresh after the wait, since a value taken during rendering would date from before the
    // download. The boolean from pullFromCloud does not explain a false, so this status separates
    // a failure from an account without data.
    const hasFailed = useAppStore.getState().syncStatus === 'error';
    if (hasFailed) setMessage('Laden hat nicht geklappt. Prüf deine Verbindung.');
    else setMessage(hasArrived ? 'Daten vom Server geladen!' : 'Keine Cloud-Daten gefunden.');
  }

  return (
    <SettingsRow
      inline
      label="Alles herunterladen"
      hint="Alles aus der Cloud auf dieses Gerät laden."
    >
      <div className="flex items-center gap-x-3 gap-y-1 max-sm:max-w-32 max-sm:flex-col-reverse max-sm:items-end max-sm:text-right">
        {message && (
          <span className="small" role="status">
            {message}
          </span>
        )}
        <Button size="sm" disabled={isSyncing} onClick={pull}>
          Herunterladen
        </Button>
      </div>
    </SettingsRow>
  );
}

/*
 * Asks how to leave the account: sign out and keep the planner on the device, or remove it as
 * well. Removal may take two presses, because the first looks up what exists only here and, if it
 * finds something, stops at a warning. For a reset, a cancel button takes the place of signing out
 * alone. Both actions lock each other and the closing of the dialog while they run.
 */
import { useState } from 'react';
import type { DeviceOnly } from '#/data/services/otherPlannerService.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useAction } from '#/shell/hooks/useAction.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { type DialogProps, ModalDialog } from '#/shell/kit/ModalDialog.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import { PhotosWarning } from './AccountQuestionDialog.tsx';

interface SignOutDialogProps extends DialogProps {
  /** The pupil wants to empty the device, so that signing out alone is not offered. */
  isReset?: boolean;
}

/** Warns that the planner stays readable on this device, and offers to remove it. */
export function SignOutDialog({ open, onClose, isReset = false }: SignOutDialogProps) {
  const { signOut, prepareRemoval, signOutAndRemove } = useAppStore.getState();
  /** What exists only on this device; null until the pupil is warned of it. */
  const [missing, setMissing] = useState<DeviceOnly | null>(null);
  const leaving = useAction(signOut);
  // On the first press nothing is stored yet, so prepareRemoval is asked. If it reports neither
  // unsent data nor photos, the removal follows at once. If it reports hasPhotos: true, the result
  // is only stored, the warning appears and the button reads 'Trotzdem entfernen'. The second
  // press finds the stored result and removes without asking again.
  const removing = useAction(async () => {
    const deviceOnly = missing ?? (await prepareRemoval());
    // Without a result it is not known what would be lost, so nothing is removed.
    if (!deviceOnly) return;
    if (missing || !(deviceOnly.hasUnsent || deviceOnly.hasPhotos)) await signOutAndRemove();
    else setMissing(deviceOnly);
  });
  // Covers the lookup as well as the removal, since both run inside the same action.
  const isBusy = leaving.busy || removing.busy;
  const removalLabel = isReset ? 'Abmelden und löschen' : 'Planer hier entfernen';

  // Refuses to close during an action. Forgetting the warning matters because the component can
  // stay mounted while closed: otherwise the next opening would start at 'Trotzdem entfernen' and
  // remove on the first press, based on an old lookup.
  function close() {
    if (isBusy) return;
    onClose();
    setMissing(null);
  }

  return (
    <ModalDialog
      open={open}
      onClose={close}
      title={isReset ? 'Wirklich ALLE Daten zurücksetzen?' : 'Abmelden?'}
      footer={
        <>
          {isReset && (
            <Button disabled={isBusy} onClick={close}>
              Abbrechen
            </Button>
          )}
          <Button
            variant="danger-soft"
            busy={removing.busy}
            disabled={leaving.busy}
            onClick={removing.run}
          >
            {missing ? 'Trotzdem entfernen' : removalLabel}
          </Button>
          {!isReset && (
            <Button
              variant="primary"
              busy={leaving.busy}
              disabled={removing.busy}
              onClick={leaving.run}
            >
              Nur abmelden
            </Button>
          )}
        </>
      }
    >
      <div className="stack">
        {isReset ? (
          <p>
            Solange du angemeldet bist, bringt dein Konto alles auf dieses Gerät zurück. Damit es
            leer bleibt, melde dich dabei ab. In deinem Konto bleibt dein Planer erhalten.
          </p>
        ) : (
          <>
            <p>
              Dein Planer bleibt auf diesem Gerät: Wer es benutzt, kann deine Noten weiter lesen und
              ändern.
            </p>
            <p>
              Benutzen es auch andere? Dann entferne ihn beim Abmelden von hier. In deinem Konto
              bleibt er erhalten.
            </p>
          </>
        )}
        {missing?.hasUnsent && (
          <Notice kind="warning" title="Nicht alles ist sicher in der Cloud">
            Was fehlt, wartet auf diesem Gerät und wird hochgeladen, sobald du dich hier wieder
            anmeldest.
          </Notice>
        )}
        {missing?.hasPhotos && <PhotosWarning />}
        {(leaving.error || removing.error) && (
          <Notice>Das hat nicht geklappt. Versuch es noch einmal.</Notice>
        )}
      </div>
    </ModalDialog>
  );
}

/*
 * Asks what to do when the device holds the planner of a different account from the one signing
 * in. The kind of the question decides the second button: 'unchecked' means that the new account
 * could not be examined, so it offers another try; otherwise it removes the data on the device.
 * Neither button hides the dialog, which is open for as long as its parent renders it.
 */
import type { AccountQuestion } from '#/data/store/core/types.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useAction } from '#/shell/hooks/useAction.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { ModalDialog } from '#/shell/kit/ModalDialog.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';

const TITLE = 'Hier liegt schon ein anderer Planer';

/** Keeps the planners of two accounts apart. Closing it cancels the sign-in. */
export function OtherPlannerDialog({ question }: { question: AccountQuestion }) {
  // The settings on the device still belong to the other planner, so this is the name of its owner
  // and not of the pupil signing in.
  const ownerName = useAppStore((state) => state.settings?.name);
  // Read without subscribing, since these are functions to call and not data to display.
  const { signOut, removeOtherPlanner, checkAccountAgain } = useAppStore.getState();
  const isUnchecked = question.kind === 'unchecked';
  const cancelling = useAction(signOut);
  // A single hook serves both kinds of question, so the busy state and the error message work the
  // same for either.
  const goingOn = useAction(isUnchecked ? checkAccountAgain : removeOtherPlanner);
  // Ignored while the other action runs, so that a sign-out cannot cut into a check or a removal.
  // This matters for closing the dialog too, which the disabled button alone would not stop.
  const cancel = () => !goingOn.busy && cancelling.run();
  const account = <b className="wrap-anywhere">{question.user.email ?? 'dein Konto'}</b>;

  return (
    <ModalDialog
      open
      onClose={cancel}
      title={TITLE}
      dialogLabel={TITLE}
      footer={
        <>
          <Button busy={cancelling.busy} disabled={goingOn.busy} onClick={cancel}>
            Abbrechen
          </Button>
          <Button
            variant={isUnchecked ? 'primary' : 'danger'}
            busy={goingOn.busy}
            disabled={cancelling.busy}
            onClick={goingOn.run}
          >
            {isUnchecked ? 'Nochmal versuchen' : 'Daten entfernen'}
          </Button>
        </>
      }
    >
      <div className="stack">
        <p>
          Die Daten auf diesem Gerät gehören zu einem anderen Konto{ownerName && ` (${ownerName})`}.
        </p>
        {isUnchecked ? (
          <p>
            Ob {account} einen eigenen Planer hat, ließ sich nicht prüfen. Prüf deine Verbindung.
          </p>
        ) : (
          <>
            <p>
              {account} hat einen eigenen Planer. Damit sich nichts vermischt, werden die anderen
              Daten vor der Anmeldung von diesem Gerät entfernt.
            </p>
            <UnsentNote hasUnsent={question.hasUnsent} />
          </>
        )}
        {(goingOn.error || cancelling.error) && (
          <Notice>Das hat nicht geklappt. Versuch es noch einmal.</Notice>
        )}
      </div>
    </ModalDialog>
  );
}

/**
 * With nothing unsent, removal costs only the copy on this device. Otherwise the unsent part would
 * be lost for good, so the text advises cancelling and signing in to the other account first.
 */
function UnsentNote({ hasUnsent }: { hasUnsent: boolean }) {
  if (!hasUnsent) return <p className="small">Im anderen Konto bleiben sie erhalten.</p>;
  return (
    <Notice kind="warning" title="Nicht alles davon ist in der Cloud">
      Was nie hochgeladen wurde, geht verloren. Brich ab und melde dich erst mit dem anderen Konto
      an, um es zu sichern.
    </Notice>
  );
}

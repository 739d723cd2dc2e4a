/*
 * Leads through deleting the cloud data in three steps: asking, wiping and done. Asking requires a
 * typed word before the button works, and wiping cannot be closed. A success goes on to the counts
 * of what was deleted, while a failure returns to the question with a notice. The dialog keeps its
 * step itself, so it has to stay mounted after the sign-out that ends the wipe.
 */
import { useState } from 'react';
import { countOf } from '#/data/base/german.ts';
import { useAppStore } from '#/data/store/store.ts';
import type { WipeCounts } from '#/data/sync/cloudCopy.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { LoadingLine } from '#/shell/kit/LoadingLine.tsx';
import { type DialogProps, ModalDialog } from '#/shell/kit/ModalDialog.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import { TextField } from '#/shell/kit/TextField.tsx';

/**
 * Compared after trimming but with exact case: ' LÖSCHEN ' enables the button, 'löschen' does not.
 */
const CONFIRMATION = 'LÖSCHEN';

/**
 * Each kind carries just the data that it needs, so the compiler prevents reading counts before
 * the wipe is done.
 */
type Step =
  | { kind: 'asking'; hasFailed: boolean }
  | { kind: 'wiping' }
  | { kind: 'done'; counts: WipeCounts };

const FIRST_STEP: Step = { kind: 'asking', hasFailed: false };

/** Deletes the planner in the account, signs the pupil out, and stays open to show the result. */
export function WipeCloudDialog({ open, onClose }: DialogProps) {
  const wipeCloud = useAppStore((state) => state.wipeCloud);
  const [step, setStep] = useState(FIRST_STEP);
  const [typed, setTyped] = useState('');

  // A missing result means failure and leads back to the question. The typed word is still in the
  // field then, so another try takes one press. Counts of zero rows and zero files are still an
  // object and therefore end in 'done', not in a failure.
  async function wipe() {
    setStep({ kind: 'wiping' });
    const counts = await wipeCloud();
    setStep(counts ? { kind: 'done', counts } : { kind: 'asking', hasFailed: true });
  }

  // Does nothing during the wipe, so its result cannot be missed. Otherwise step and typed word
  // are reset, because the component stays mounted in the panel: the next opening must ask again
  // and require the word anew.
  function close() {
    if (step.kind === 'wiping') return;
    onClose();
    setStep(FIRST_STEP);
    setTyped('');
  }

  // Each step returns a whole dialog with its own title and footer, while open and close stay the
  // same for all three.
  switch (step.kind) {
    case 'asking':
      return (
        <ModalDialog
          open={open}
          onClose={close}
          title="Alle Cloud-Daten löschen?"
          footer={
            <>
              <Button onClick={close}>Abbrechen</Button>
              <Button variant="danger" disabled={typed.trim() !== CONFIRMATION} onClick={wipe}>
                Endgültig löschen
              </Button>
            </>
          }
        >
          <div className="stack">
            <p>
              Dadurch werden auf dem Server <b>alle</b> deine Fächer, Noten, Aufgaben, Stunden,
              Schuljahre, Fotos und Einstellungen gelöscht. Deine anderen Geräte behalten ihren
              Planer, synchronisieren aber nicht mehr.
            </p>
            <Notice kind="warning">
              Deine Daten auf <strong>diesem Gerät</strong> bleiben erhalten, aber Fotos, die nur in
              der Cloud liegen, gehen verloren. Anschließend wirst du automatisch abgemeldet, damit
              nicht direkt wieder hochgeladen wird.
            </Notice>
            <TextField
              label={
                <span>
                  Tippe <code>{CONFIRMATION}</code> zur Bestätigung:
                </span>
              }
              placeholder={CONFIRMATION}
              autoComplete="off"
              autoFocus
              value={typed}
              onChange={setTyped}
            />
            {step.hasFailed && (
              <Notice>
                Die Cloud ließ sich nicht leeren. Prüf deine Verbindung und versuch es noch einmal.
              </Notice>
            )}
          </div>
        </ModalDialog>
      );
    // No footer here, since there is nothing to decide and close is ignored in this step.
    case 'wiping':
      return (
        <ModalDialog open={open} onClose={close} dialogLabel="Lösche alle Cloud-Daten …">
          <LoadingLine>Lösche alle Cloud-Daten …</LoadingLine>
          <p className="small">Datenbank-Zeilen und Foto-Dateien werden entfernt.</p>
        </ModalDialog>
      );
    // The pupil is already signed out at this point, so the dialog reports that too and offers
    // nothing but closing.
    case 'done':
      return (
        <ModalDialog
          open={open}
          onClose={close}
          title="Cloud ist leer."
          footer={
            <Button variant="primary" onClick={close}>
              Schließen
            </Button>
          }
        >
          <p>
            {countOf(step.counts.rows, 'Datenbank-Zeile', 'Datenbank-Zeilen')} und{' '}
            {countOf(step.counts.files, 'Foto-Datei', 'Foto-Dateien')} gelöscht. Du wurdest
            abgemeldet.
          </p>
        </ModalDialog>
      );
  }
}

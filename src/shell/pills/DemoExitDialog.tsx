import { FlaskConical, Trash2 } from 'lucide-react';
import { exitDemoMode } from '#/data/demo/demoModeService.ts';
import { useAction } from '../hooks/useAction.ts';
import { Button } from '../kit/Button.tsx';
import { type DialogProps, ModalDialog } from '../kit/ModalDialog.tsx';
import { Notice } from '../kit/Notice.tsx';

export function DemoExitDialog({ open, onClose }: DialogProps) {
  const { run, busy, error } = useAction(exitDemoMode);
  const close = () => {
    if (!busy) onClose();
  };

  return (
    <ModalDialog
      open={open}
      onClose={close}
      eyebrow="Demo-Modus"
      eyebrowIcon={<FlaskConical aria-hidden="true" />}
      title="Demo-Modus beenden?"
      maxWidth="28rem"
      footer={
        <>
          <Button disabled={busy} onClick={close}>
            Abbrechen
          </Button>
          <Button variant="danger" icon={<Trash2 aria-hidden="true" />} busy={busy} onClick={run}>
            {busy ? 'Wird beendet...' : 'Demo beenden'}
          </Button>
        </>
      }
    >
      <p>
        Möchtest du den Demo-Modus beenden? Alle Beispieldaten werden zurückgesetzt, damit du
        pultino mit deinen eigenen Daten einrichten kannst.
      </p>
      {error && <Notice kind="error">{error}</Notice>}
    </ModalDialog>
  );
}

import { Flag } from 'lucide-react';
import { useState } from 'react';
import { useAction } from '#/shell/hooks/useAction.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { ModalDialog } from '#/shell/kit/ModalDialog.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import { reportSocialContent } from '../feedWriteService.ts';
import type { ReportTarget } from '../post/PostMenu.tsx';

const REPORT_REASONS = [
  'Spam oder Werbung',
  'Beleidigung oder Mobbing',
  'Unangemessenes Foto',
  'Sonstiges',
];

interface ReportContentDialogProps {
  /** Null closes the dialog. */
  target: ReportTarget | null;
  onClose: () => void;
  onReported: () => void;
}

export function ReportContentDialog({ target, onClose, onReported }: ReportContentDialogProps) {
  const [reason, setReason] = useState('');
  const sending = useAction(async () => {
    if (!target) return;
    await reportSocialContent(target.postId, target.commentId, reason);
    onClose();
    onReported();
  });

  return (
    <ModalDialog
      open={target !== null}
      onClose={() => sending.busy || onClose()}
      title="Inhalt melden"
      maxWidth="28rem"
      footer={
        <Button
          variant="primary"
          wide
          icon={<Flag />}
          busy={sending.busy}
          disabled={!reason}
          onClick={() => sending.run()}
        >
          Meldung absenden
        </Button>
      }
    >
      <fieldset>
        <legend className="mb-1 text-second">
          Warum möchtest du diesen Inhalt melden? Wir prüfen ihn innerhalb von 24 Stunden.
        </legend>
        <div className="rows">
          {REPORT_REASONS.map((text) => (
            <label key={text} className="row cursor-pointer">
              <input
                type="radio"
                name="report-reason"
                className="size-5 shrink-0 accent-accent"
                checked={text === reason}
                onChange={() => setReason(text)}
              />
              <b>{text}</b>
            </label>
          ))}
        </div>
      </fieldset>
      {sending.error && <Notice>Fehler beim Melden: {sending.error}</Notice>}
    </ModalDialog>
  );
}

import { Trash2, TriangleAlert } from 'lucide-react';
import { useState } from 'react';
import { useFlash } from '#/shell/hooks/useFlash.ts';
import { useFormKey } from '#/shell/hooks/useFormKey.ts';
import { Toast } from '#/shell/kit/Toast.tsx';
import type { ReportTarget } from '../post/PostMenu.tsx';
import type { Feed } from '../useFeed.ts';
import { BlockUserDialog } from './BlockUserDialog.tsx';
import { ReportContentDialog } from './ReportContentDialog.tsx';

const TOAST_MS = 4000;

/** The dialogs to report and to block, which a list of posts shows beside them, and its messages. */
export function usePostDialogs({ reload, failure, deletion }: Feed) {
  const [reportTarget, setReportTarget] = useState<ReportTarget | null>(null);
  const [blockTarget, setBlockTarget] = useState<string | null>(null);
  const [isReported, showReported] = useFlash(TOAST_MS);
  const [isBlocked, showBlocked] = useFlash(TOAST_MS);
  const reportKey = useFormKey(reportTarget !== null, undefined);
  const blockKey = useFormKey(blockTarget !== null, undefined);

  function finishBlock() {
    void reload();
    showBlocked();
  }

  const dialogs = (
    <>
      <ReportContentDialog
        key={`report-${reportKey}`}
        target={reportTarget}
        onClose={() => setReportTarget(null)}
        onReported={showReported}
      />
      <BlockUserDialog
        key={`block-${blockKey}`}
        userId={blockTarget}
        onClose={() => setBlockTarget(null)}
        onBlocked={finishBlock}
      />
      {isReported && <Toast>Der Inhalt wurde erfolgreich gemeldet und wird von uns geprüft.</Toast>}
      {isBlocked && <Toast>Nutzer wurde erfolgreich blockiert.</Toast>}
      {deletion && (
        <Toast icon={<Trash2 />} actions={[{ label: 'Rückgängig', run: deletion.undo }]}>
          {deletion.text}
        </Toast>
      )}
      {failure && <Toast icon={<TriangleAlert />}>{failure}</Toast>}
    </>
  );
  return { onReport: setReportTarget, onBlock: setBlockTarget, dialogs };
}

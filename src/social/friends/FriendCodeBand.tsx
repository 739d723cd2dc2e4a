import { Check, Copy, QrCode } from 'lucide-react';
import { copyText } from '#/data/device/clipboard.ts';
import { useFlash } from '#/shell/hooks/useFlash.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { haptics } from '#/shell/touch/haptics.ts';

const COPIED_MS = 1500;

interface FriendCodeBandProps {
  /** Absent until the profile has loaded. */
  code?: string;
  qrButton?: { label: string; onClick: () => void };
  copiedLabel?: string;
}

/** The pupil's own code, to read out or copy. */
export function FriendCodeBand({ code, qrButton, copiedLabel = 'Kopiert' }: FriendCodeBandProps) {
  const [isCopied, showCopied] = useFlash(COPIED_MS);

  async function copy() {
    if (!code || !(await copyText(code))) return;
    showCopied();
    haptics.success();
  }

  return (
    <div className="@container grid gap-1.5">
      <span className="small">Dein Freundecode</span>
      <div className="flex flex-wrap items-center justify-end gap-0.5 rounded-control bg-well p-1 pl-3.5">
        <b className="flex-auto select-all font-bold font-mono text-lg text-strong tracking-[.14em]">
          {code ?? '······'}
        </b>
        {qrButton && (
          <Button
            variant="text"
            icon={<QrCode />}
            title={qrButton.label}
            onClick={qrButton.onClick}
          />
        )}
        <Button
          variant="text"
          className="px-3"
          icon={isCopied ? <Check /> : <Copy />}
          title="Code kopieren"
          disabled={!code}
          onClick={copy}
        >
          <span className="@max-[300px]:sr-only">{isCopied ? copiedLabel : 'Kopieren'}</span>
        </Button>
      </div>
    </div>
  );
}

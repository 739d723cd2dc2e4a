import { Check, Share2 } from 'lucide-react';
import { useFlash } from '#/shell/hooks/useFlash.ts';
import { Button, type ButtonProps } from '#/shell/kit/Button.tsx';
import { haptics } from '#/shell/touch/haptics.ts';
import { shareFriendInvite } from '../invites/inviteShareService.ts';

const COPIED_MS = 1800;

interface ShareLinkButtonProps extends Pick<ButtonProps, 'variant' | 'children'> {
  code?: string;
  name?: string;
}

/** Shares the pupil's invite link, and tells the pupil when the link was only copied. */
export function ShareLinkButton({ code, name, variant, children }: ShareLinkButtonProps) {
  const [isCopied, showCopied] = useFlash(COPIED_MS);

  async function share() {
    if (!code) return;
    haptics.light();
    if (!(await shareFriendInvite(code, name)).copied) return;
    haptics.success();
    showCopied();
  }

  return (
    <Button
      variant={variant}
      icon={isCopied ? <Check /> : <Share2 />}
      disabled={!code}
      onClick={share}
    >
      {isCopied ? 'Link kopiert' : children}
    </Button>
  );
}

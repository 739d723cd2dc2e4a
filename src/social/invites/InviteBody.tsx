import type { ReactNode } from 'react';
import { Link } from 'react-router';
import { useAppStore } from '#/data/store/store.ts';
import { useDelay } from '#/shell/hooks/useDelay.ts';
import { Badge } from '#/shell/kit/Badge.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';

const CLOSE_AFTER_SUCCESS_MS = 1400;

interface InviteBodyProps {
  picture: ReactNode;
  kind: string;
  title: string;
  subtitle?: string;
  /** The invite was answered: the dialog closes in a moment. */
  isDone: boolean;
  onClose: () => void;
  buttons: ReactNode;
  children: ReactNode;
}

/** What the invites of a friend and of a class have in common. */
export function InviteBody(props: InviteBodyProps) {
  useDelay(props.isDone, CLOSE_AFTER_SUCCESS_MS, props.onClose);

  return (
    <>
      <div className="grid justify-items-center gap-2 text-center">
        {props.picture}
        <Badge>{props.kind}</Badge>
        <h2 className="wrap-anywhere text-xl">{props.title}</h2>
        {props.subtitle && <p className="small">{props.subtitle}</p>}
      </div>
      {props.children}
      <div className="grid auto-cols-fr grid-flow-col gap-2">{props.buttons}</div>
    </>
  );
}

/** Whether the pupil needs an account before an invite can be accepted. */
export function useLacksAccount(): boolean {
  return useAppStore(({ loginKnown, authUser }) => loginKnown && !authUser);
}

export function AccountNotice() {
  return (
    <Notice kind="info">
      Dafür brauchst du ein Konto. Dein Planer bleibt, wie er ist, und diese Einladung wartet auf
      dich.
    </Notice>
  );
}

export function AccountLink({ onLeave }: { onLeave: () => void }) {
  return (
    <Link className="btn primary" to="/einstellungen?section=sync" onClick={onLeave}>
      Konto erstellen
    </Link>
  );
}

import type { MouseEvent, ReactNode } from 'react';
import { Link, useNavigate } from 'react-router';
import { askToConfirm } from './askToConfirm.tsx';
import { Notice } from './Notice.tsx';

const SIGN_IN_PATH = '/einstellungen?section=sync';

interface SignInNoticeProps {
  /** What the pupil needs an account for. */
  children: ReactNode;
  /** The notice is part of a form, which the link to the account would close. */
  inForm?: boolean;
}

/** Explains what needs an account, and links to the sign-in. */
export function SignInNotice({ children, inForm = false }: SignInNoticeProps) {
  const navigate = useNavigate();

  async function askAndLeave(event: MouseEvent) {
    event.preventDefault();
    const isSure = await askToConfirm({
      title: 'Formular verlassen?',
      text: 'Was du hier noch nicht gespeichert hast, geht verloren.',
      confirmLabel: 'Zur Anmeldung',
      cancelLabel: 'Weiter bearbeiten',
    });
    if (isSure) navigate(SIGN_IN_PATH);
  }

  return (
    <Notice kind="info">
      <p>{children}</p>
      <Link
        className="btn soft sm mt-2.5"
        to={SIGN_IN_PATH}
        onClick={inForm ? askAndLeave : undefined}
      >
        Anmelden
      </Link>
    </Notice>
  );
}

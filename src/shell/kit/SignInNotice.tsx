import type { ReactNode } from 'react';
import { Link } from 'react-router';
import { FormLink } from './FormLink.tsx';
import { Notice } from './Notice.tsx';

interface SignInNoticeProps {
  /** What the pupil needs an account for. */
  children: ReactNode;
  /** Set in a form: the link then asks before it leaves the form, whose unsaved text gets lost. */
  inForm?: boolean;
}

/** Explains what needs an account, and links to the sign-in. */
export function SignInNotice({ children, inForm = false }: SignInNoticeProps) {
  const SignInLink = inForm ? FormLink : Link;
  return (
    <Notice kind="info">
      <p>{children}</p>
      <SignInLink className="btn soft sm mt-2.5" to="/einstellungen?section=sync">
        Anmelden
      </SignInLink>
    </Notice>
  );
}

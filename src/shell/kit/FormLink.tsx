import type { MouseEvent } from 'react';
import { Link, type LinkProps, useNavigate } from 'react-router';
import { askToConfirm } from './askToConfirm.tsx';

/** A link in a form. It asks before it leaves, because the form would lose its unsaved text. */
export function FormLink({ to, onClick, ...rest }: LinkProps) {
  const navigate = useNavigate();

  async function askAndLeave(event: MouseEvent<HTMLAnchorElement>) {
    event.preventDefault();
    onClick?.(event);
    const isSure = await askToConfirm({
      title: 'Formular verlassen?',
      text: 'Was du hier noch nicht gespeichert hast, geht verloren.',
      confirmLabel: 'Verlassen',
      cancelLabel: 'Weiter bearbeiten',
    });
    if (isSure) navigate(to);
  }

  return <Link {...rest} to={to} onClick={askAndLeave} />;
}

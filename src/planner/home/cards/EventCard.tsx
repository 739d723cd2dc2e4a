import '../home.css';
import { X } from 'lucide-react';
import type { ReactNode } from 'react';
import { Button } from '#/shell/kit/Button.tsx';
import { useCardAction } from './useCardAction.ts';

interface EventCardFrameProps {
  /** Such as `var(--hue-pink)`; defaults to the theme's colour. */
  tone?: string;
  /** Shown on a tile at the start. */
  icon?: ReactNode;
  /** Makes the card, apart from `dismiss`, a button; `children` must not contain another one. */
  onClick?: () => void;
  /** Adds a button that dismisses the card. */
  dismiss?: DismissButtonProps;
  children: ReactNode;
}

export function EventCard(props: EventCardFrameProps) {
  const { tone = 'var(--theme-primary)', icon, onClick, dismiss, children } = props;
  const Body = onClick ? 'button' : 'div';
  return (
    <article className="card arrives tone home-event" style={{ '--tone': tone }}>
      <Body type={onClick && 'button'} className="home-event-body" onClick={onClick}>
        {icon && <span className="tile soft s self-start">{icon}</span>}
        {children}
      </Body>
      {dismiss && <DismissButton {...dismiss} />}
    </article>
  );
}

interface EventTextProps {
  title: ReactNode;
  detail?: ReactNode;
  /** Set when the card's last action failed. The pupil always reads the same sentence. */
  error?: string | null;
  /** Controls, in a row below the text. */
  children?: ReactNode;
}

export function EventText({ title, detail, error, children }: EventTextProps) {
  return (
    <span className="grow">
      <b className="title">{title}</b>
      {detail && <span className="meta">{detail}</span>}
      {children && <span className="mt-2.5 flex flex-wrap gap-2">{children}</span>}
      {error && (
        <span className="meta bad mt-2" role="alert">
          Das hat nicht geklappt. Versuch es noch einmal.
        </span>
      )}
    </span>
  );
}

interface DismissButtonProps {
  label: string;
  onDismiss: () => Promise<void>;
}

function DismissButton({ label, onDismiss }: DismissButtonProps) {
  const { run, busy } = useCardAction(`${label}:`);
  return (
    <Button
      size="sm"
      variant="quiet"
      className="m-[12px_8px_0_4px] self-start"
      icon={<X />}
      title={label}
      busy={busy}
      onClick={() => run(onDismiss)}
    />
  );
}

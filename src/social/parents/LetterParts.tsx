import type { ReactNode } from 'react';
import { Button } from '#/shell/kit/Button.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import type { Deciding, Decision, ParentConsentInfo } from './useConsentRequest.ts';

export interface DecisionProps {
  info: ParentConsentInfo;
  /** The child's name, or "Ihr Kind". */
  who: string;
  deciding: Deciding;
}

export interface SealProps {
  icon: ReactNode;
  hue: 'amber' | 'emerald' | 'sky';
}

export function Seal({ icon, hue }: SealProps) {
  return (
    <span className="letter-seal tone" style={{ '--tone': `var(--hue-${hue})` }}>
      {icon}
    </span>
  );
}

/** The whole letter, when there is nothing to decide. */
export function StatusPanel(props: SealProps & { title: string; children: ReactNode }) {
  return (
    <section className="letter-paper letter-status" role="status">
      <Seal icon={props.icon} hue={props.hue} />
      <h1>{props.title}</h1>
      <p>{props.children}</p>
    </section>
  );
}

/** Without its label, a button is missing. */
export interface DecisionLabels {
  revokeLabel?: string;
  grantLabel?: string;
}

interface DecisionButtonsProps extends DecisionLabels {
  deciding: Deciding;
}

const PLAIN_BUTTON = 'border border-control bg-white text-strong';

/** The buttons to agree and to refuse have the same size. */
export function DecisionButtons({ deciding, revokeLabel, grantLabel }: DecisionButtonsProps) {
  const { sending, error, decide } = deciding;
  const buttonFor = (decision: Decision) => ({
    busy: sending === decision,
    disabled: sending !== null && sending !== decision,
    onClick: () => decide(decision),
  });
  return (
    <>
      <div className="m-[24px_auto_14px] grid max-w-120 auto-cols-fr grid-flow-col gap-[12px] *:px-[10px] *:text-[1rem]">
        {revokeLabel && (
          <Button size="lg" className={PLAIN_BUTTON} {...buttonFor('revoke')}>
            {revokeLabel}
          </Button>
        )}
        {grantLabel && (
          <Button
            size="lg"
            // After a no, the page must not urge the parent to change it.
            variant={revokeLabel ? 'primary' : 'plain'}
            className={revokeLabel ? 'shadow-none' : PLAIN_BUTTON}
            {...buttonFor('grant')}
          >
            {grantLabel}
          </Button>
        )}
      </div>
      {error && <Notice>{error}</Notice>}
    </>
  );
}

import { type CSSProperties, useEffect, useEffectEvent } from 'react';
import { createPortal } from 'react-dom';
import { Link } from 'react-router';
import {
  type AiQuota,
  aiQuotaPercent,
  formatDayMonthBerlin,
  formatDayMonthYearBerlin,
} from '#/data/model/aiQuota.ts';
import type { AiQuotaState } from '#/data/services/aiQuotaService.ts';
import { useAppStore } from '#/data/store/store.ts';
import { FormLink } from '../kit/FormLink.tsx';
import { LoadingLine } from '../kit/LoadingLine.tsx';
import { useFocusTrap } from '../layers/useFocusTrap.ts';
import { useLayer } from '../layers/useLayer.ts';
import { QuotaFigure, QuotaLeft } from './QuotaLeft.tsx';

const AI_QUOTA_POPOVER_WIDTH = 224;
/** With less room than this below the `AiQuotaChip`, the popover opens above the chip. */
const ROOM_NEEDED = 180;
const GAP = 8;
/** Higher than the priority of every layer that may contain a chip. */
const POPOVER_PRIORITY = 90;

export type AiQuotaPlace = 'form' | 'setup' | 'chat' | 'study';

interface AiQuotaPopoverProps {
  /** Where the chip is in the window. */
  anchor: DOMRect;
  state: AiQuotaState;
  place: AiQuotaPlace;
  onClose: () => void;
}

export function AiQuotaPopover({ anchor, state, place, onClose }: AiQuotaPopoverProps) {
  const isOnboarded = useAppStore(({ settings }) => settings?.onboarded);
  const panel = useFocusTrap<HTMLDivElement>(true);
  useLayer(true, onClose, POPOVER_PRIORITY);
  useCloseOnMove(onClose);
  const hasLinks = place !== 'setup';
  // A `FormLink` asks before it leaves the form. A study session asks by itself.
  const SettingsLink = place === 'form' ? FormLink : Link;

  return createPortal(
    <div className="dialog-layer z-(--z-toast)" data-no-swipe="">
      <button
        type="button"
        className="fixed inset-0 w-full cursor-default"
        tabIndex={-1}
        aria-hidden="true"
        onClick={onClose}
      />
      <div
        ref={panel}
        className="quota-popover"
        style={placement(anchor)}
        tabIndex={-1}
        role="dialog"
        aria-label="KI-Kontingent"
      >
        <QuotaDetails state={state} />
        {hasLinks && state.status === 'anon' && (
          <SettingsLink to="/einstellungen?section=sync" onClick={onClose}>
            Anmelden
          </SettingsLink>
        )}
        {hasLinks && state.status !== 'anon' && isOnboarded && (
          <SettingsLink to="/einstellungen?section=ai" onClick={onClose}>
            Einstellungen
          </SettingsLink>
        )}
      </div>
    </div>,
    document.body,
  );
}

function QuotaDetails({ state: { status, quota } }: { state: AiQuotaState }) {
  if (status === 'loading') return <LoadingLine>Lade Kontingent …</LoadingLine>;
  if (!quota) {
    return (
      <>
        <b className="title">KI-Kontingent</b>
        <p className="small">
          {status === 'anon'
            ? 'Melde dich an, um dein monatliches KI-Kontingent zu nutzen.'
            : 'Der Stand konnte gerade nicht geladen werden.'}
        </p>
      </>
    );
  }
  if (quota.source !== 'unlimited') return <LimitedQuota quota={quota} />;
  return (
    <>
      <QuotaFigure figure="Unbegrenzt" />
      {quota.expiresAt && <p className="small">bis {formatDayMonthYearBerlin(quota.expiresAt)}</p>}
    </>
  );
}

function LimitedQuota({ quota }: { quota: AiQuota }) {
  return (
    <>
      <QuotaLeft percent={aiQuotaPercent(quota) ?? 0} />
      {quota.resetsAt && <p className="small">neu ab {formatDayMonthBerlin(quota.resetsAt)}</p>}
    </>
  );
}

function placement(chip: DOMRect): CSSProperties {
  const width = AI_QUOTA_POPOVER_WIDTH;
  const left = Math.max(GAP, Math.min(chip.right - width, innerWidth - width - GAP));
  if (innerHeight - chip.bottom >= ROOM_NEEDED) return { width, left, top: chip.bottom + GAP };
  return { width, left, bottom: innerHeight - chip.top + GAP };
}

/** The popover does not follow its chip, so whatever may move the chip closes it. */
function useCloseOnMove(onClose: () => void): void {
  const close = useEffectEvent(onClose);
  useEffect(() => {
    const listening = new AbortController();
    const options = { capture: true, signal: listening.signal };
    window.addEventListener('resize', () => close(), options);
    window.addEventListener('scroll', () => close(), options);
    return () => listening.abort();
  }, []);
}

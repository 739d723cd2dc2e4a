import './quota.css';
import { useState } from 'react';
import { useAiQuota } from '#/data/hooks/useAiQuota.ts';
import { aiQuotaPercent } from '#/data/model/aiQuota.ts';
import type { AiQuotaState } from '#/data/services/aiQuotaService.ts';
import { classNames } from '../kit/classNames.ts';
import { type AiQuotaPlace, AiQuotaPopover } from './AiQuotaPopover.tsx';
import { aiQuotaColor } from './quotaColors.ts';

const AI_QUOTA_RING_LENGTH = 2 * Math.PI * 9;

/** Shown next to every AI feature: a ring for what is left, and the details on a tap. */
export function AiQuotaChip({ place = 'form' }: { place?: AiQuotaPlace }) {
  const state = useAiQuota();
  const [anchor, setAnchor] = useState<DOMRect | null>(null);
  const percent = ringPercent(state);
  const color = aiQuotaColor(percent);

  return (
    <>
      <button
        type="button"
        className={classNames('quota-chip', color && 'tone')}
        style={{ '--tone': color }}
        aria-label="KI-Kontingent"
        title="KI-Kontingent"
        aria-haspopup="dialog"
        aria-expanded={anchor !== null}
        onClick={({ currentTarget }) =>
          setAnchor(anchor ? null : currentTarget.getBoundingClientRect())
        }
      >
        <svg viewBox="0 0 24 24" aria-hidden="true">
          <circle cx="12" cy="12" r="9" />
          <circle
            cx="12"
            cy="12"
            r="9"
            strokeDasharray={AI_QUOTA_RING_LENGTH}
            strokeDashoffset={AI_QUOTA_RING_LENGTH * (1 - percent / 100)}
          />
        </svg>
        <b aria-hidden="true">KI</b>
      </button>
      {anchor && <AiQuotaPopover {...{ anchor, state, place }} onClose={() => setAnchor(null)} />}
    </>
  );
}

function ringPercent({ status, quota }: AiQuotaState): number {
  if (status === 'anon' || status === 'loading' || quota?.source === 'unlimited') return 100;
  return aiQuotaPercent(quota) ?? 0;
}

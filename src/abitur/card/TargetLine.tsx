import { ArrowRight, Target } from 'lucide-react';
import { Badge } from '#/shell/kit/Badge.tsx';
import type { TargetGradePlan } from '../engine/targetGrade.ts';
import { formatTenth, isOutOfReach, missingPointsText, STATUS_TONES } from '../parts/display.ts';

interface TargetLineProps {
  plan: TargetGradePlan | null;
  onOpenCockpit: () => void;
}

export function TargetLine({ plan, onOpenCockpit }: TargetLineProps) {
  return (
    <button type="button" className="abitur-goal well" onClick={onOpenCockpit}>
      <span className="chipicon">
        <Target />
      </span>
      <span className="grow basis-40">
        {plan ? (
          <Standing plan={plan} />
        ) : (
          <span className="text-second text-sm">
            <b className="text-strong">Wunschschnitt festlegen</b> – Finde heraus, welche Noten du
            fürs Abitur brauchst
          </span>
        )}
      </span>
      <span className="abitur-goal-link">
        {plan ? 'Cockpit' : 'Rechner öffnen'}
        <ArrowRight />
      </span>
    </button>
  );
}

function Standing({ plan }: { plan: TargetGradePlan }) {
  const { remainingPoints, neededAveragePoints } = plan;
  return (
    <>
      <span className="flex flex-wrap items-center gap-x-2.5 gap-y-1">
        <b className="title">Wunschziel: {formatTenth(plan.targetGrade)}</b>
        <Badge tone={STATUS_TONES[plan.statusColor]}>{plan.statusLabel}</Badge>
      </span>
      <span className="meta num">
        {remainingPoints > 0
          ? missingPointsText(plan)
          : !isOutOfReach(plan) && <span className="good">Ziel rechnerisch erreicht</span>}
        {remainingPoints > 0 && neededAveragePoints > 0 && !isOutOfReach(plan) && (
          <span className="max-md:hidden"> · Ø {formatTenth(neededAveragePoints)} P nötig</span>
        )}
      </span>
    </>
  );
}

import { Activity, Flag, Sigma, Target } from 'lucide-react';
import { useState } from 'react';
import { Badge } from '#/shell/kit/Badge.tsx';
import { Button } from '#/shell/kit/Button.tsx';
import { Card } from '#/shell/kit/Card.tsx';
import { MetaTile, MetaTiles } from '#/shell/kit/MetaTile.tsx';
import { SectionHeader } from '#/shell/kit/SectionHeader.tsx';
import { AbiturTargetCockpit } from '../cockpit/AbiturTargetCockpit.tsx';
import type { TargetGradePlan } from '../engine/targetGrade.ts';
import { formatTenth, STATUS_TONES } from '../parts/display.ts';

export function TargetCard({ plan }: { plan: TargetGradePlan | null }) {
  const [isCockpitOpen, setIsCockpitOpen] = useState(false);
  return (
    <Card className="grid grid-cols-1 gap-3">
      <SectionHeader
        icon={<Target />}
        title="Persönliche Zielnote (Wunschschnitt)"
        className="mb-0 *:whitespace-normal"
      />
      <div className="flex items-center justify-between gap-3 max-md:flex-col max-md:items-stretch">
        <p className="small grow">
          {plan
            ? `Du zielst aktuell auf ein Abitur von ${formatTenth(plan.targetGrade)}.`
            : 'Definiere deine Wunsch-Abiturnote, um die nötigen Punkte in Block I und II im Blick zu behalten.'}
        </p>
        <Button variant="soft" onClick={() => setIsCockpitOpen(true)}>
          {plan ? 'Ziel anpassen' : 'Ziel festlegen'}
        </Button>
      </div>
      {plan && (
        <MetaTiles>
          <MetaTile icon={<Flag />} label="Zielnote">
            {formatTenth(plan.targetGrade)}
          </MetaTile>
          <MetaTile icon={<Sigma />} label="Gesamtpunkte nötig">
            {plan.targetPoints} P.
          </MetaTile>
          <MetaTile icon={<Activity />} label="Status">
            <Badge tone={STATUS_TONES[plan.statusColor]}>{plan.statusLabel}</Badge>
          </MetaTile>
        </MetaTiles>
      )}
      <AbiturTargetCockpit open={isCockpitOpen} onClose={() => setIsCockpitOpen(false)} />
    </Card>
  );
}

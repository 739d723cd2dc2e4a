import { Sparkles } from 'lucide-react';
import { useAiQuota } from '#/data/hooks/useAiQuota.ts';
import { type AiQuota, aiQuotaPercent, aiQuotaSummary } from '#/data/model/aiQuota.ts';
import type { AiQuotaState } from '#/data/services/aiQuotaService.ts';
import { Card } from '#/shell/kit/Card.tsx';
import { LoadingLine } from '#/shell/kit/LoadingLine.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import { SectionHeader } from '#/shell/kit/SectionHeader.tsx';
import { SignInNotice } from '#/shell/kit/SignInNotice.tsx';
import { QuotaFigure, QuotaLeft } from '#/shell/quota/QuotaLeft.tsx';
import { type AiFeatureStats, aiLongDateFormat, totalUses } from './aiUsage.ts';

export function AiQuotaCard({ stats }: { stats: AiFeatureStats }) {
  const state = useAiQuota();
  const { quota } = state;
  const isUsedUp = quota !== null && quota.source !== 'unlimited' && !aiQuotaPercent(quota);

  return (
    <Card>
      <SectionHeader
        icon={<Sparkles />}
        title="Dein KI-Kontingent"
        tone={isUsedUp ? 'danger' : 'accent'}
      />
      <div className="grid gap-3">
        <QuotaState state={state} total={totalUses(stats)} />
        {isUsedUp && (
          <Notice kind="warning">Aufgebraucht – bis dahin gehen keine KI-Aufträge mehr.</Notice>
        )}
        <p className="small">
          Jeder KI-Auftrag zählt eine Nutzung. Klappt es nicht, weil die KI nicht antwortet,
          bekommst du sie wieder gutgeschrieben.
        </p>
      </div>
    </Card>
  );
}

function QuotaState({ state: { status, quota }, total }: { state: AiQuotaState; total: number }) {
  if (status === 'loading') return <LoadingLine>Wird geladen …</LoadingLine>;
  if (status === 'anon') {
    return <SignInNotice>Melde dich an, dann siehst du hier dein KI-Kontingent.</SignInNotice>;
  }
  if (!quota) return <p>Der Stand konnte gerade nicht geladen werden.</p>;

  if (quota.source === 'unlimited') {
    return (
      <>
        <QuotaFigure figure={total}>
          {total === 1 ? 'KI-Auftrag' : 'KI-Aufträge'} bisher
        </QuotaFigure>
        <p>{aiQuotaSummary(quota)?.text}</p>
      </>
    );
  }
  return (
    <>
      <QuotaLeft percent={aiQuotaPercent(quota) ?? 0} />
      <Renewal quota={quota} />
    </>
  );
}

function Renewal({ quota: { source, resetsAt } }: { quota: AiQuota }) {
  if (!resetsAt) return null;
  const day = aiLongDateFormat(resetsAt);
  if (source !== 'personal') return <p>Setzt sich am {day} von selbst zurück.</p>;
  return <p>Dein persönliches Kontingent gilt für das ganze Schuljahr. Neu ab {day}.</p>;
}

import { ChartColumn } from 'lucide-react';
import { Card } from '#/shell/kit/Card.tsx';
import { LoadingLine } from '#/shell/kit/LoadingLine.tsx';
import { ProgressBar } from '#/shell/kit/ProgressBar.tsx';
import { SectionHeader } from '#/shell/kit/SectionHeader.tsx';
import {
  type AiFeatureStatRow,
  type AiFeatureStats,
  type AiUsageEntry,
  aiLongDateFormat,
  aiShortDateFormat,
  aiUsageEntries,
  totalUses,
} from './aiUsage.ts';

export function AiUsageCard({ stats }: { stats: AiFeatureStats }) {
  const { status, rows } = stats;
  return (
    <Card>
      <SectionHeader
        icon={<ChartColumn />}
        title="Deine Nutzung"
        right={rows && <span className="small tabular-nums">{totalUses(stats)} gesamt</span>}
      />
      {status === 'loading' && <LoadingLine>Wird geladen …</LoadingLine>}
      {status === 'anon' && <p>Melde dich an, dann zählt die App deine KI-Aufträge hier mit.</p>}
      {status === 'error' && <p>Die Statistik konnte gerade nicht geladen werden.</p>}
      {rows && <Usage rows={rows} />}
    </Card>
  );
}

function Usage({ rows }: { rows: AiFeatureStatRow[] }) {
  const since = rows.find((row) => row.counting_since)?.counting_since;
  return (
    <div className="grid gap-4">
      {aiUsageEntries(rows).map((entry) => (
        <UsageRow key={entry.label} {...entry} />
      ))}
      <p className="small">
        {since
          ? `Gezählt wird seit dem ${aiLongDateFormat(since)} – davor hat die App das nicht mitgeschrieben.`
          : 'Gezählt werden nur erfolgreiche KI-Aufträge.'}
      </p>
    </div>
  );
}

function UsageRow({ label, count, percent, lastUsed }: AiUsageEntry) {
  return (
    <div className="grid gap-1.5">
      <p className="flex items-baseline justify-between gap-3">
        <span>
          <b className="font-semibold text-strong">{label}</b>{' '}
          {lastUsed && (
            <span className="whitespace-nowrap text-muted text-sm">
              · zuletzt {aiShortDateFormat(lastUsed)}
            </span>
          )}
        </span>
        <b className="text-strong tabular-nums">{count}</b>
      </p>
      <ProgressBar percent={percent} label={label} />
    </div>
  );
}

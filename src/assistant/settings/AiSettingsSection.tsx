import { Check, ShieldCheck } from 'lucide-react';
import { useEffect, useState } from 'react';
import { Card } from '#/shell/kit/Card.tsx';
import { SectionHeader } from '#/shell/kit/SectionHeader.tsx';
import { AiPermissionsCard } from './AiPermissionsCard.tsx';
import { AiQuotaCard } from './AiQuotaCard.tsx';
import { AiUsageCard } from './AiUsageCard.tsx';
import type { AiFeatureStats } from './aiUsage.ts';
import { fetchAiFeatureStats } from './aiUsageService.ts';

const FACTS = [
  'Die KI kommt von Mistral AI aus Frankreich – also aus der EU.',
  'Der Zugangsschlüssel liegt nur auf unserem Server, nie auf deinem Gerät.',
  'Geschickt wird erst etwas, wenn du eine KI-Funktion startest: dein Text oder Foto und was sie aus deinem Planer braucht, etwa Fächer, Klassenstufe, Aufgaben, Stundenplan oder Noten.',
  'Die KI-Funktionen sind laut Vorgaben des Anbieters erst ab 13 Jahren freigegeben.',
];

export function AiSettingsSection() {
  const stats = useAiFeatureStats();
  return (
    <div className="stack">
      <AiQuotaCard stats={stats} />
      <AiPermissionsCard />
      <AiUsageCard stats={stats} />
      <AiProviderInfoCard />
    </div>
  );
}

function useAiFeatureStats(): AiFeatureStats {
  const [stats, setStats] = useState<AiFeatureStats>({ status: 'loading', rows: null });
  useEffect(() => void fetchAiFeatureStats().then(setStats), []);
  return stats;
}

function AiProviderInfoCard() {
  return (
    <Card>
      <SectionHeader icon={<ShieldCheck />} title="Woher die KI kommt" />
      <ul className="grid gap-3">
        {FACTS.map((fact) => (
          <li key={fact} className="flex gap-3">
            <Check className="mt-0.5 size-4.5 flex-none text-accent-text" aria-hidden="true" />
            {fact}
          </li>
        ))}
      </ul>
    </Card>
  );
}

import { useEffect, useState } from 'react';
import { AiPermissionsCard } from './AiPermissionsCard.tsx';
import { AiProviderInfoCard } from './AiProviderInfoCard.tsx';
import { AiQuotaCard } from './AiQuotaCard.tsx';
import { AiUsageCard } from './AiUsageCard.tsx';
import type { AiFeatureStats } from './aiUsage.ts';
import { fetchAiFeatureStats } from './aiUsageService.ts';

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

import { Sparkles } from 'lucide-react';
import { useAiFeatures } from '#/data/hooks/useFeatureFlags.ts';
import { Button } from '#/shell/kit/Button.tsx';

/** Opens the AI card wizard. Renders nothing while AI cards are switched off. */
export function AiGenerateButton({ onClick }: { onClick: () => void }) {
  if (!useAiFeatures().cards) return null;
  return (
    <Button variant="soft" icon={<Sparkles />} onClick={onClick}>
      KI generieren
    </Button>
  );
}

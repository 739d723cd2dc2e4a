import { DatabaseZap, RotateCw } from 'lucide-react';
import { repairDatabase } from '#/data/clients/database.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useAction } from '../hooks/useAction.ts';
import { Button } from '../kit/Button.tsx';
import { FullScreenCard } from '../kit/FullScreenCard.tsx';

/** Shown when the planner is on the device, but cannot be read. */
export function LoadFailedPage() {
  const load = useAppStore((state) => state.load);
  const { run, busy } = useAction(async () => {
    await repairDatabase();
    await load();
  });

  return (
    <FullScreenCard
      icon={<DatabaseZap aria-hidden="true" />}
      tone="var(--hue-amber)"
      title="Deine Daten lassen sich gerade nicht öffnen"
      text="Gelöscht ist nichts. Schließ andere Fenster von pultino und versuch es noch einmal."
      actions={
        <Button variant="primary" icon={<RotateCw aria-hidden="true" />} busy={busy} onClick={run}>
          Noch einmal versuchen
        </Button>
      }
    />
  );
}

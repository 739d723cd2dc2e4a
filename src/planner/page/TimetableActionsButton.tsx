import { Camera, Download, Ellipsis, Pencil, Share2 } from 'lucide-react';
import { useAiFeatures, useFeatureFlags } from '#/data/hooks/useFeatureFlags.ts';
import { ActionMenu, type MenuEntry } from '#/shell/kit/ActionMenu.tsx';
import type { PlannerCommands } from './usePlannerDialogs.ts';

/** Opens the menu to edit, scan, share and receive the timetable. */
export function TimetableActionsButton({ commands }: { commands: PlannerCommands }) {
  const { scheduleShare } = useFeatureFlags();
  const canScan = useAiFeatures().schedule;
  const edit = () => commands.leaveTo('/stundenplan');
  const scan = () => commands.show({ kind: 'scan' });
  const share = (tab: 'share' | 'import') => () => commands.show({ kind: 'share', tab });

  const entries: MenuEntry[] = [
    { label: 'Stundenplan bearbeiten', icon: <Pencil />, action: edit },
  ];
  if (canScan) entries.push({ label: 'Stundenplan scannen (KI)', icon: <Camera />, action: scan });
  if (scheduleShare) {
    entries.push(
      { label: 'Stundenplan teilen', icon: <Share2 />, action: share('share'), startsGroup: true },
      { label: 'Stundenplan empfangen', icon: <Download />, action: share('import') },
    );
  }

  return (
    <ActionMenu
      size="sm"
      icon={<Ellipsis />}
      label="Stundenplan-Aktionen"
      caption="Stundenplan"
      entries={entries}
    />
  );
}

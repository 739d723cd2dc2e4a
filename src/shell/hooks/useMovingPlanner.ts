import { useEffect, useState } from 'react';
import { plannerOwner } from '#/data/device/plannerOwner.ts';
import { gradeLevelLabel } from '#/data/model/schoolConstants.ts';
import { devicePlanner, type Holding } from '#/data/services/plannerContentsService.ts';
import { useAppStore } from '#/data/store/store.ts';

/** Whose planner is on this device, in brackets; empty if it has no name. */
export function usePlannerPupil(): string {
  const name = useAppStore((state) => state.settings?.name);
  const level = useAppStore(({ settings }) => Number.parseInt(settings?.classLevel ?? '', 10));
  const schoolType = useAppStore((state) => state.settings?.schoolType);
  if (!name) return '';
  return Number.isNaN(level) ? ` (${name})` : ` (${name}, ${gradeLevelLabel(level, schoolType)})`;
}

/** Says which planner goes along when somebody signs in here, if one has no account yet. */
export function useMovingPlanner(): string | null {
  const pupil = usePlannerPupil();
  const hasPlanner = useAppStore((state) => state.schoolYears.length > 0 && !state.settings?.demo);
  const isMoving = hasPlanner && !plannerOwner();
  const [holds, setHolds] = useState<Holding | null>(null);
  useEffect(() => {
    if (!isMoving) return;
    devicePlanner().then(
      (planner) => setHolds(planner.holds),
      (error) => console.warn('devicePlanner error:', error),
    );
  }, [isMoving]);

  if (!isMoving || !holds) return null;
  // One without entries is dropped if the account has a planner.
  return movingPlannerText(pupil, holds === 'setup' ? ', wenn es noch keinen Planer hat' : '');
}

export function movingPlannerText(pupil: string, condition = ''): string {
  return `Der Planer auf diesem Gerät${pupil} kommt in dieses Konto${condition}.`;
}

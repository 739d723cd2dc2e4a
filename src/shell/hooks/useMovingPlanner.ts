import { plannerOwner } from '#/data/device/plannerOwner.ts';
import { gradeLevelLabel } from '#/data/model/schoolConstants.ts';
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
  return hasPlanner && !plannerOwner() ? movingPlannerText(pupil) : null;
}

export function movingPlannerText(pupil: string): string {
  return `Der Planer auf diesem Gerät${pupil} kommt in dieses Konto.`;
}

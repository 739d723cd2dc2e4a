import { type AbsenceSettings, DEFAULT_ABSENCE_SETTINGS } from '#/data/model/settings.ts';
import { useAppStore } from '#/data/store/store.ts';

export function useAbsenceSettings(): AbsenceSettings {
  return useAppStore((state) => state.settings?.absences ?? DEFAULT_ABSENCE_SETTINGS);
}

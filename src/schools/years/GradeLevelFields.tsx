import type { SchoolYear } from '#/data/model/records.ts';
import { gradeLevelLabel, isRealschuleAbschlussYear } from '#/data/model/schoolConstants.ts';
import { useAppStore } from '#/data/store/store.ts';
import { defaultAbschlussSettings } from '#/data/subjects/abschlussDefaults.ts';
import { levelsWithClasses } from '#/data/years/schoolSetup.ts';
import { useAction } from '#/shell/hooks/useAction.ts';
import { askToConfirm } from '#/shell/kit/askToConfirm.tsx';
import { FormField } from '#/shell/kit/FormField.tsx';
import { SaveFailure } from '#/shell/kit/SaveFailure.tsx';
import { Select } from '#/shell/kit/Select.tsx';
import { SettingsSwitch } from '#/shell/kit/SettingsRow.tsx';

/** A year's grade level, and whether it ends with final exams. Each change is stored at once. */
export function GradeLevelFields({ year }: { year: SchoolYear }) {
  const schoolType = useAppStore((state) => year.schoolType ?? state.settings?.schoolType);
  const region = useAppStore((state) => year.region ?? state.settings?.region);
  const levels = levelsWithClasses(schoolType, region);
  const { run, error } = useAction((isFinalYear: boolean, patch?: Partial<SchoolYear>) =>
    updateFinalYear(year, isFinalYear, patch),
  );

  function chooseLevel(text: string) {
    const gradeLevel = text ? Number(text) : undefined;
    void run(isRealschuleAbschlussYear(schoolType, gradeLevel, region), { gradeLevel });
  }

  return (
    <>
      <FormField label="Jahrgangsstufe">
        <Select
          emptyLabel="–"
          options={levels.map((level) => ({
            id: level,
            name: gradeLevelLabel(level, schoolType, region),
          }))}
          value={year.gradeLevel ?? ''}
          onChange={chooseLevel}
        />
      </FormField>
      {isRealschuleAbschlussYear(schoolType, year.gradeLevel, region) && (
        <SettingsSwitch
          label="Abschlussjahr"
          hint="Realschule, 10. Klasse: Rechner für die Mittlere Reife auf der Noten-Seite"
          checked={Boolean(year.abschluss)}
          onChange={(isOn) => run(isOn)}
        />
      )}
      <SaveFailure error={error} />
    </>
  );
}

async function updateFinalYear(
  year: SchoolYear,
  isFinalYear: boolean,
  patch?: Partial<SchoolYear>,
): Promise<void> {
  if (!isFinalYear && hasExamGrades(year) && !(await askToDropExamGrades())) return;
  const { activeSchoolYearId, subjects, updateSchoolYear } = useAppStore.getState();
  const knownSubjects = year.id === activeSchoolYearId ? subjects : [];
  const abschluss = isFinalYear
    ? (year.abschluss ?? defaultAbschlussSettings(knownSubjects))
    : undefined;
  await updateSchoolYear(year.id, { ...patch, abschluss });
}

function hasExamGrades({ abschluss }: SchoolYear): boolean {
  return Object.keys({ ...abschluss?.written, ...abschluss?.oral }).length > 0;
}

function askToDropExamGrades(): Promise<boolean> {
  return askToConfirm({
    title:
      'Damit ist dieses Jahr kein Abschlussjahr mehr – die eingetragenen Prüfungsnoten gehen verloren. Fortfahren?',
    confirmLabel: 'Fortfahren',
    danger: true,
  });
}

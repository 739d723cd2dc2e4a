import type { SchoolType } from '#/data/model/records.ts';
import { SCHOOL_TYPES } from '#/data/model/schoolConstants.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useDraft } from '#/shell/hooks/useDraft.ts';
import { Select } from '#/shell/kit/Select.tsx';
import { SettingsRow } from '#/shell/kit/SettingsRow.tsx';

/** Class and type of school. */
export function ClassRows() {
  const classLevel = useAppStore((state) => state.settings?.classLevel ?? '');
  const schoolType = useAppStore((state) => state.settings?.schoolType ?? '');
  const setSettings = useAppStore((state) => state.setSettings);
  const draft = useDraft(
    classLevel,
    (text) => void setSettings({ classLevel: text.trim() || undefined }),
  );

  return (
    <>
      <SettingsRow label="Klasse / Klassenstufe (optional)" hint="z.B. 10b, 11 oder 12">
        <input
          {...draft}
          className="input"
          aria-label="Klasse / Klassenstufe"
          placeholder="z.B. 10b"
        />
      </SettingsRow>
      <SettingsRow
        label="Schulart (optional)"
        hint="Bestimmt, welche Fächer beim Anlegen vorgeschlagen werden."
      >
        <Select
          aria-label="Schulart"
          emptyLabel="Keine Angabe"
          options={Object.entries(SCHOOL_TYPES).map(([id, name]) => ({ id, name }))}
          value={schoolType}
          onChange={(type) =>
            void setSettings({ schoolType: (type || undefined) as SchoolType | undefined })
          }
        />
      </SettingsRow>
    </>
  );
}

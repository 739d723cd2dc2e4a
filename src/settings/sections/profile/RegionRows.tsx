import { subdivisionsForCountry } from '#/data/holidays.ts';
import type { Region } from '#/data/records.ts';
import { useAppStore } from '#/data/store/store.ts';
import { SettingsRow } from '#/shell/kit/SettingsRow.tsx';
import { CountrySelect, SubdivisionSelect } from '#/shell/RegionSelects.tsx';

/** Country and state, which decide the holidays. */
export function RegionRows() {
  const region: Region = useAppStore((state) => state.settings?.region) ?? { country: 'DE' };
  const setSettings = useAppStore((state) => state.setSettings);
  const save = (chosen: Region) => void setSettings({ region: chosen });

  return (
    <>
      <SettingsRow label="Land" hint="Für Ferien & Feiertage.">
        <CountrySelect region={region} onChange={save} />
      </SettingsRow>
      {subdivisionsForCountry(region.country).length > 0 && (
        <SettingsRow
          id="setting-region"
          label="Bundesland"
          hint="Wird aus der Schule vorausgefüllt und kann hier jederzeit geändert werden."
        >
          <SubdivisionSelect region={region} onChange={save} />
        </SettingsRow>
      )}
    </>
  );
}

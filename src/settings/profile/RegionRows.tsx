import { subdivisionsForCountry } from '#/data/calendar/holidays.ts';
import type { Region } from '#/data/model/records.ts';
import { useAppStore } from '#/data/store/store.ts';
import { CountrySelect, SubdivisionSelect } from '#/shell/kit/RegionSelects.tsx';
import { SettingsRow } from '#/shell/kit/SettingsRow.tsx';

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

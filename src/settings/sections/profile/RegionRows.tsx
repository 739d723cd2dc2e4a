import { COUNTRIES, subdivisionsForCountry } from '#/data/holidays.ts';
import type { Country } from '#/data/records.ts';
import { useAppStore } from '#/data/store/store.ts';
import { SettingsRow } from '#/shell/kit/SettingsRow.tsx';

/** Country and state, which decide the holidays. */
export function RegionRows() {
  const country = useAppStore((state) => state.settings?.region?.country ?? 'DE');
  const subdivision = useAppStore((state) => state.settings?.region?.subdivision ?? '');
  const setSettings = useAppStore((state) => state.setSettings);
  const subdivisions = subdivisionsForCountry(country);

  return (
    <>
      <SettingsRow label="Land" hint="Für Ferien & Feiertage.">
        <select
          className="input"
          aria-label="Land"
          value={country}
          onChange={({ target }) =>
            void setSettings({ region: { country: target.value as Country } })
          }
        >
          {COUNTRIES.map(({ code, name }) => (
            <option key={code} value={code}>
              {name}
            </option>
          ))}
        </select>
      </SettingsRow>
      {subdivisions.length > 0 && (
        <SettingsRow
          id="setting-region"
          label="Bundesland"
          hint="Wird aus der Schule vorausgefüllt und kann hier jederzeit geändert werden."
        >
          <select
            className="input"
            aria-label="Bundesland"
            value={subdivision}
            onChange={({ target }) =>
              void setSettings({ region: { country, subdivision: target.value } })
            }
          >
            {!subdivision && (
              <option value="" disabled>
                – wählen –
              </option>
            )}
            {subdivisions.map(({ code, name }) => (
              <option key={code} value={code}>
                {name}
              </option>
            ))}
          </select>
        </SettingsRow>
      )}
    </>
  );
}

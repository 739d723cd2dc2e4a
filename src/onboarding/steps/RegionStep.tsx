import { COUNTRIES, regionNeedsSubdivision, subdivisionsForCountry } from '#/data/holidays.ts';
import type { Country, Region } from '#/data/records.ts';
import { FormField } from '#/shell/kit/FormField.tsx';
import { Marked, SetupFooter, SetupScreen } from '../setup/SetupScreen.tsx';

export interface RegionStepProps {
  region: Region;
  onRegion: (region: Region) => void;
  /** The chosen school names the country. */
  lockedCountry: boolean;
  next: () => void;
}

export function RegionStep({ region, onRegion, lockedCountry, next }: RegionStepProps) {
  const { country, subdivision = '' } = region;
  const subdivisions = subdivisionsForCountry(country);

  return (
    <SetupScreen
      title={
        <>
          Wo gehst du zur <Marked>Schule</Marked>?
        </>
      }
      sub="Daraus kommen deine Ferien und das passende Notensystem."
      footer={<SetupFooter next={next} disabled={regionNeedsSubdivision(region)} />}
    >
      <div>
        {!lockedCountry && (
          <FormField label="Land">
            <select
              className="input"
              value={country}
              onChange={({ target }) => onRegion({ country: target.value as Country })}
            >
              {COUNTRIES.map(({ code, name }) => (
                <option key={code} value={code}>
                  {name}
                </option>
              ))}
            </select>
          </FormField>
        )}
        {subdivisions.length > 0 && (
          <FormField label="Bundesland">
            <select
              className="input"
              value={subdivision}
              onChange={({ target }) =>
                onRegion({ country, subdivision: target.value || undefined })
              }
            >
              <option value="">Bitte wählen …</option>
              {subdivisions.map(({ code, name }) => (
                <option key={code} value={code}>
                  {name}
                </option>
              ))}
            </select>
          </FormField>
        )}
      </div>
    </SetupScreen>
  );
}

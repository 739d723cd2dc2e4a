import { regionNeedsSubdivision, subdivisionsForCountry } from '#/data/calendar/holidays.ts';
import type { Region } from '#/data/model/records.ts';
import { FormField } from '#/shell/kit/FormField.tsx';
import { CountrySelect, SubdivisionSelect } from '#/shell/kit/RegionSelects.tsx';
import { Marked, SetupFooter, SetupScreen } from '#/shell/setup/SetupScreen.tsx';

export interface RegionStepProps {
  region: Region;
  onRegion: (region: Region) => void;
  /** The chosen school names the country. */
  lockedCountry: boolean;
  next: () => void;
}

export function RegionStep({ region, onRegion, lockedCountry, next }: RegionStepProps) {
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
            <CountrySelect region={region} onChange={onRegion} />
          </FormField>
        )}
        {subdivisionsForCountry(region.country).length > 0 && (
          <FormField label="Bundesland">
            <SubdivisionSelect region={region} onChange={onRegion} noneLabel="Bitte wählen …" />
          </FormField>
        )}
      </div>
    </SetupScreen>
  );
}

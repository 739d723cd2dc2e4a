import { COUNTRIES, subdivisionsForCountry } from '#/data/calendar/holidays.ts';
import type { Country, Region } from '#/data/model/records.ts';

export interface RegionSelectProps {
  region: Region;
  onChange: (region: Region) => void;
}

export interface SubdivisionSelectProps extends RegionSelectProps {
  /** Names a first entry that takes the state away again. */
  noneLabel?: string;
}

/** Another country leaves the region without a state. */
export function CountrySelect({ region, onChange }: RegionSelectProps) {
  return (
    <select
      className="input"
      aria-label="Land"
      value={region.country}
      onChange={({ target }) => onChange({ country: target.value as Country })}
    >
      <Options places={COUNTRIES} />
    </select>
  );
}

export function SubdivisionSelect({ region, onChange, noneLabel }: SubdivisionSelectProps) {
  const { country, subdivision = '' } = region;
  return (
    <select
      className="input"
      aria-label="Bundesland"
      value={subdivision}
      onChange={({ target }) => onChange({ country, subdivision: target.value || undefined })}
    >
      {(noneLabel || !subdivision) && (
        <option value="" disabled={!noneLabel}>
          {noneLabel ?? '– wählen –'}
        </option>
      )}
      <Options places={subdivisionsForCountry(country)} />
    </select>
  );
}

function Options({ places }: { places: readonly { code: string; name: string }[] }) {
  return places.map(({ code, name }) => (
    <option key={code} value={code}>
      {name}
    </option>
  ));
}

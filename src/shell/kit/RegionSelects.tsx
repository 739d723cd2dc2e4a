import { COUNTRIES, subdivisionsForCountry } from '#/data/calendar/holidays.ts';
import type { Country, Region } from '#/data/model/records.ts';

interface RegionSelectProps {
  region: Region;
  onChange: (region: Region) => void;
  /** The accessible name. */
  label?: string;
}

interface SubdivisionSelectProps extends RegionSelectProps {
  /** The label of a first entry, which removes the federal state. */
  noneLabel?: string;
}

/** Choosing another country removes the federal state. */
export function CountrySelect({ region, onChange, label = 'Land' }: RegionSelectProps) {
  return (
    <select
      className="input"
      aria-label={label}
      value={region.country}
      onChange={({ target }) => onChange({ country: target.value as Country })}
    >
      <Options places={COUNTRIES} />
    </select>
  );
}

export function SubdivisionSelect(props: SubdivisionSelectProps) {
  const { region, onChange, label = 'Bundesland', noneLabel } = props;
  const { country, subdivision = '' } = region;
  const places = subdivisionsForCountry(country);
  return (
    <select
      className="input"
      aria-label={label}
      disabled={places.length === 0}
      value={subdivision}
      onChange={({ target }) => onChange({ country, subdivision: target.value || undefined })}
    >
      {(noneLabel || !subdivision) && (
        <option value="" disabled={!noneLabel}>
          {noneLabel ?? '– wählen –'}
        </option>
      )}
      <Options places={places} />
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

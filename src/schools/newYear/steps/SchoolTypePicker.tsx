/*
 * Offers school types as tiles and reports taps through onChange, holding no state of its own. The
 * main types are shown for every region; the vocational group needs a German region, and its
 * second tile a region that offers it. Both groups go through the same helper, so selecting and
 * deselecting work alike in them.
 */
import type { Region, SchoolType } from '#/data/model/records.ts';
import {
  isBeruflichSchoolType,
  SCHOOL_TYPE_SHORT_LABELS,
  SCHOOL_TYPES,
} from '#/data/model/schoolConstants.ts';
import { regionOffersBerufsoberschule } from '#/data/years/schoolSetup.ts';
import { FormField } from '#/shell/kit/FormField.tsx';
import { SchoolTypeIcon } from '#/shell/setup/SchoolTypeIcon.tsx';
import { SetupTile } from '#/shell/setup/SetupOption.tsx';

const MAIN_SCHOOL_TYPES: SchoolType[] = ['H', 'R', 'G'];

export interface SchoolTypePickerProps {
  value: SchoolType | null;
  /** Gets null when the chosen type is tapped again. */
  onChange: (type: SchoolType | null) => void;
  /**
   * Decides which tiles are offered, nothing more: a value whose tile disappears with a new region
   * is not reset here.
   */
  region: Region;
}

export function SchoolTypePicker({ value, onChange, region }: SchoolTypePickerProps) {
  const vocationalTypes: SchoolType[] = regionOffersBerufsoberschule(region) ? ['F', 'B'] : ['F'];
  // With value 'R', tapping 'R' reports null and tapping 'G' reports 'G'.
  const tiles = (types: SchoolType[]) => (
    <div className="year-types">
      {types.map((type) => (
        <SchoolTypeTile
          key={type}
          type={type}
          active={type === value}
          onClick={() => onChange(type === value ? null : type)}
        />
      ))}
    </div>
  );
  return (
    <>
      <FormField label="Schulart">{tiles(MAIN_SCHOOL_TYPES)}</FormField>
      {region.country === 'DE' && (
        <FormField label="Berufliche Oberschule">{tiles(vocationalTypes)}</FormField>
      )}
    </>
  );
}

interface SchoolTypeTileProps {
  type: SchoolType;
  active: boolean;
  onClick: () => void;
}

function SchoolTypeTile({ type, active, onClick }: SchoolTypeTileProps) {
  // Vocational types show a short label with the full one beside it. The others get a zero-width
  // space after the first slash, so that a long label can wrap there.
  const label = SCHOOL_TYPES[type];
  return (
    <SetupTile selected={active} onClick={onClick}>
      {isBeruflichSchoolType(type) ? (
        <>
          {SCHOOL_TYPE_SHORT_LABELS[type]} <small>{label}</small>
        </>
      ) : (
        <>
          <SchoolTypeIcon type={type} />
          {label.replace('/', '/\u200b')}
        </>
      )}
    </SetupTile>
  );
}

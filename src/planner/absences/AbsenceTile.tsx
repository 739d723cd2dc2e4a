import type { Absence } from '#/data/model/records.ts';
import { ABSENCE_STATUS_COLORS } from '#/shell/entry/entryColors.ts';
import { Tile } from '#/shell/kit/Tile.tsx';
import { iconForAbsenceKind } from './absenceKindIcons.ts';

/** The reason as an icon, in the colour of the excuse. */
export function AbsenceTile({ kind, status }: Pick<Absence, 'kind' | 'status'>) {
  const Icon = iconForAbsenceKind(kind);
  return (
    <Tile tone={ABSENCE_STATUS_COLORS[status]} soft>
      <Icon aria-hidden="true" />
    </Tile>
  );
}

import type { Absence } from '#/data/model/records.ts';
import { ABSENCE_STATUS_COLORS } from '#/shell/entry/entryColors.ts';
import { Tile } from '#/shell/kit/Tile.tsx';
import { iconForAbsenceKind } from './absenceKindIcons.ts';

/** An icon for the reason, in the colour of the excuse's status. */
export function AbsenceTile({ kind, status }: Pick<Absence, 'kind' | 'status'>) {
  const Icon = iconForAbsenceKind(kind);
  return (
    <Tile tone={ABSENCE_STATUS_COLORS[status]} soft>
      <Icon aria-hidden="true" />
    </Tile>
  );
}

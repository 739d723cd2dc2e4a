import type { Absence } from '#/data/model/records.ts';
import { ABSENCE_STATUS_LABELS } from '#/data/model/schoolConstants.ts';
import { ABSENCE_STATUS_COLORS } from '#/shell/entry/entryColors.ts';

export function AbsenceDot({ absence: { status } }: { absence: Absence }) {
  return (
    <i
      className="dot tone"
      style={{ '--tone': ABSENCE_STATUS_COLORS[status] }}
      title={ABSENCE_STATUS_LABELS[status]}
    />
  );
}

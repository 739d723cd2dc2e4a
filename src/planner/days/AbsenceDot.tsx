import type { Absence } from '#/data/model/records.ts';
import { ABSENCE_STATUS_LABELS } from '#/data/model/schoolConstants.ts';
import { ABSENCE_STATUS_COLORS } from '#/shell/entry/entryColors.ts';

interface AbsenceDotProps {
  absence: Absence;
  /** True where there is room for a word beside the dot. */
  isWide: boolean;
}

export function AbsenceDot({ absence: { status }, isWide }: AbsenceDotProps) {
  const label = ABSENCE_STATUS_LABELS[status];
  return (
    <>
      <i className="dot tone" style={{ '--tone': ABSENCE_STATUS_COLORS[status] }} title={label} />
      <span className="vh">(gefehlt, {label.toLowerCase()})</span>
      {isWide && (
        <span className="cut" aria-hidden="true">
          gefehlt
        </span>
      )}
    </>
  );
}

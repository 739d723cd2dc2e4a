import { Lock, Users } from 'lucide-react';
import type { ReactNode } from 'react';
import { useAppStore } from '#/data/store/store.ts';
import { wheelToHorizontalScroll } from '#/shell/kit/wheelToHorizontalScroll.ts';
import type { ChipContext } from '../chips/captureChips.ts';
import { SearchChip } from '../chips/SearchChip.tsx';
import { isSharedDraft } from '../saving/captureRecords.ts';
import { type CaptureLine, pickerOfChip } from './captureLine.ts';
import { suggestionChips } from './suggestions.ts';
import type { CaptureLineControl } from './useCaptureLine.ts';

interface CaptureLineRowProps {
  control: CaptureLineControl;
  context: ChipContext;
  /** Shown first in the row. */
  leading?: ReactNode;
  /** The text field. */
  children: ReactNode;
}

/**
 * Typed chips, text field and suggestions. In a narrow bar they wrap, so that the whole
 * entry is visible before it is saved; in a wide bar the row scrolls sideways.
 */
export function CaptureLineRow({ control, context, leading, children }: CaptureLineRowProps) {
  const { line, draft } = control;
  const subject = context.subjects.find(({ id }) => id === draft?.subjectId);
  const hasAccount = useAppStore((state) => state.authUser !== null);
  const isShared = draft !== null && isSharedDraft(draft, subject);

  function opening(picker: CaptureLine['picker']) {
    if (!picker || !draft) return {};
    const active = picker === line.picker;
    return { active, onClick: () => control.setPicker(active ? null : picker) };
  }

  return (
    <div className="capture-line" data-swipe-row="" onWheel={wheelToHorizontalScroll}>
      <div className="capture-line-row">
        {leading}
        {line.chips.map((chip) => (
          <SearchChip
            key={chip.slot}
            label={chip.label}
            color={chip.color}
            {...opening(pickerOfChip(chip))}
          />
        ))}
        <div className="capture-field">{children}</div>
        {draft && (
          <div className="capture-suggestions">
            {suggestionChips(draft, line.chips, context).map(({ slot, label, color }) => (
              <SearchChip key={slot} label={label} color={color} muted {...opening(slot)} />
            ))}
            {draft.kind === 'task' && hasAccount && !control.isPrivate && (
              <SearchChip
                label={isShared ? 'Geteilt' : 'Privat'}
                icon={isShared ? <Users /> : <Lock />}
                active={isShared}
                muted={!isShared}
                onClick={() => control.setShared(!isShared)}
              />
            )}
          </div>
        )}
      </div>
    </div>
  );
}

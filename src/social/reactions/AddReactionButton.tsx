import { SmilePlus } from 'lucide-react';
import { type ReactNode, useLayoutEffect, useState } from 'react';
import { createPortal } from 'react-dom';
import { clamp } from '#/data/base/clamp.ts';
import { useFocusTrap } from '#/shell/layers/useFocusTrap.ts';
import { useLayer } from '#/shell/layers/useLayer.ts';
import { EmojiPicker } from './EmojiPicker.tsx';

const GAP_PX = 8;
const EDGE_PX = 12;

interface AddReactionButtonProps {
  label: string;
  /** Where the picker opens when the screen has room there. */
  side: 'above' | 'below';
  onPick: (emoji: string) => void;
}

/** Opens the emoji picker, at the left edge of the row that the button is in. */
export function AddReactionButton({ label, side, onPick }: AddReactionButtonProps) {
  const [row, setRow] = useState<DOMRect>();
  const close = () => setRow(undefined);

  function pick(emoji: string) {
    onPick(emoji);
    close();
  }

  return (
    <>
      <button
        type="button"
        className="reaction-pill is-add"
        title={label}
        aria-label={label}
        aria-haspopup="dialog"
        onClick={({ currentTarget }) =>
          setRow(currentTarget.parentElement?.getBoundingClientRect())
        }
      >
        <SmilePlus />
      </button>
      {row && (
        <PickerLayer row={row} side={side} onClose={close}>
          <EmojiPicker onPick={pick} />
        </PickerLayer>
      )}
    </>
  );
}

interface PickerLayerProps extends Pick<AddReactionButtonProps, 'side'> {
  row: DOMRect;
  onClose: () => void;
  children: ReactNode;
}

/** Rendered in a portal, because a glass card clips even its children with a fixed position. */
function PickerLayer({ row, side, onClose, children }: PickerLayerProps) {
  const panel = useFocusTrap<HTMLDivElement>(true);
  useLayer(true, onClose);
  useLayoutEffect(() => {
    if (panel.current) place(panel.current, row, side);
  }, [panel, row, side]);

  return createPortal(
    <div className="fixed inset-0 z-(--z-menu)" data-no-swipe="">
      <button
        type="button"
        className="size-full cursor-default"
        tabIndex={-1}
        aria-hidden="true"
        onClick={onClose}
      />
      <div
        ref={panel}
        className="emoji-picker"
        role="dialog"
        aria-label="Emoji wählen"
        tabIndex={-1}
      >
        {children}
      </div>
    </div>,
    document.body,
  );
}

function place(picker: HTMLElement, row: DOMRect, side: AddReactionButtonProps['side']) {
  const lowest = innerHeight - picker.offsetHeight - EDGE_PX;
  const above = row.top - GAP_PX - picker.offsetHeight;
  const below = row.bottom + GAP_PX;
  const isAbove = side === 'above' ? above >= EDGE_PX : below > lowest;
  picker.style.top = `${clamp(isAbove ? above : below, EDGE_PX, lowest)}px`;
  picker.style.left = `${clamp(row.left, EDGE_PX, innerWidth - picker.offsetWidth - EDGE_PX)}px`;
}

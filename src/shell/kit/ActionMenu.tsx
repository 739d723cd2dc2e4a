import './styles/menu.css';
import {
  Fragment,
  type KeyboardEvent,
  type MouseEvent,
  type ReactNode,
  useLayoutEffect,
  useState,
} from 'react';
import { createPortal } from 'react-dom';
import { useFocusTrap } from '../layers/useFocusTrap.ts';
import { useLayer } from '../layers/useLayer.ts';
import { Button, type ButtonProps } from './Button.tsx';

const GAP_PX = 6;
const EDGE_PX = 12;

export interface MenuEntry {
  label: string;
  icon: ReactNode;
  action: () => void;
  /** The action destroys something. */
  danger?: boolean;
  /** Draws a line above it. */
  startsGroup?: boolean;
}

interface ActionMenuProps
  extends Pick<ButtonProps, 'icon' | 'size' | 'variant' | 'title' | 'className'> {
  /** The name of the button. */
  label: string;
  /** Shown above the entries. */
  caption?: string;
  entries: MenuEntry[];
}

/** An icon button that opens a small menu on top of everything else. */
export function ActionMenu({ label, caption, entries, ...button }: ActionMenuProps) {
  const [anchor, setAnchor] = useState<DOMRect | null>(null);
  return (
    <>
      <Button
        title={label}
        {...button}
        aria-label={label}
        aria-haspopup="menu"
        aria-expanded={anchor !== null}
        onClick={(event) => setAnchor(event.currentTarget.getBoundingClientRect())}
      />
      {anchor && <Menu {...{ label, caption, entries, anchor }} onClose={() => setAnchor(null)} />}
    </>
  );
}

interface MenuProps extends Pick<ActionMenuProps, 'label' | 'caption' | 'entries'> {
  anchor: DOMRect;
  onClose: () => void;
  /** Runs when the menu is closed by a second tap on its button. */
  onAnchorClick?: () => void;
}

/** The open menu without its button, for callers that have a button of their own. */
export function Menu({ label, caption, entries, anchor, onClose, onAnchorClick }: MenuProps) {
  const panel = useFocusTrap<HTMLDivElement>(true);
  useLayer(true, onClose);
  useLayoutEffect(() => {
    if (panel.current) place(panel.current, anchor);
  }, [panel, anchor]);

  function close({ clientX: x, clientY: y }: MouseEvent) {
    onClose();
    const { left, right, top, bottom } = anchor;
    if (x >= left && x <= right && y >= top && y <= bottom) onAnchorClick?.();
  }

  return createPortal(
    // If the menu's button is in a sheet's header, React passes a press in the menu on to the
    // header, where it would start to drag the sheet.
    <div
      className="action-menu-layer"
      role="dialog"
      aria-modal="true"
      aria-label={caption ?? label}
      onPointerDown={(event) => event.stopPropagation()}
    >
      <button type="button" tabIndex={-1} aria-hidden="true" onClick={close} />
      <div
        ref={panel}
        className="action-menu"
        role="menu"
        aria-label={caption ?? label}
        tabIndex={-1}
        onKeyDown={moveFocus}
      >
        {caption && (
          <p className="caps" aria-hidden="true">
            {caption}
          </p>
        )}
        {entries.map((entry) => (
          <Fragment key={entry.label}>
            {entry.startsGroup && <hr />}
            <button
              type="button"
              role="menuitem"
              className={entry.danger ? 'bad' : undefined}
              onClick={() => {
                onClose();
                entry.action();
              }}
            >
              {entry.icon}
              {entry.label}
            </button>
          </Fragment>
        ))}
      </div>
    </div>,
    document.body,
  );
}

/** Places the menu below the button, aligned at the right, or above it if there is no room. */
function place(menu: HTMLElement, anchor: DOMRect) {
  const below = anchor.bottom + GAP_PX;
  const fitsBelow = below + menu.offsetHeight <= innerHeight - EDGE_PX;
  const top = fitsBelow ? below : anchor.top - GAP_PX - menu.offsetHeight;
  const left = Math.min(anchor.right, innerWidth - EDGE_PX) - menu.offsetWidth;
  menu.style.top = `${Math.max(EDGE_PX, top)}px`;
  menu.style.left = `${Math.max(EDGE_PX, left)}px`;
}

function moveFocus(event: KeyboardEvent<HTMLElement>) {
  if (event.key !== 'ArrowDown' && event.key !== 'ArrowUp') return;
  event.preventDefault();
  const items = [...event.currentTarget.querySelectorAll('button')];
  const index = items.indexOf(event.target as HTMLButtonElement);
  items
    .at(event.key === 'ArrowDown' ? (index + 1) % items.length : Math.max(index, 0) - 1)
    ?.focus();
}

import { Check, X } from 'lucide-react';
import { type ReactNode, useEffect, useLayoutEffect, useRef } from 'react';
import { Button } from './Button.tsx';

export interface SheetHeaderProps {
  /** Asks the owner to close the dialog, which the owner does by setting `open` to false. */
  onClose: () => void;
  /** The caption over the title. */
  eyebrow?: ReactNode;
  eyebrowIcon?: ReactNode;
  title?: ReactNode;
  /** Left of eyebrow and title, such as a subject tile or a grade badge. */
  headerBadge?: ReactNode;
  /** Before the save and close buttons. */
  headerRight?: ReactNode;
  /**
   * Gives the header a save button. Enter in a text field, or on `data-enter-saves`, presses it, so
   * `onSave` must not delete anything: a button for that belongs in the `footer`.
   */
  onSave?: () => void;
  saveDisabled?: boolean;
  /** Shows on the save button that saving runs. */
  saveBusy?: boolean;
  saveLabel?: string;
  /** Hides the close button while the owner does not allow closing. */
  hideClose?: boolean;
}

/** The header of a form. `ModalDialog` shows it. */
export function SheetHeader(props: SheetHeaderProps) {
  const { saveLabel = 'Speichern' } = props;
  return (
    <div className="sheet-head" ref={useTightMark()}>
      {props.headerBadge}
      <div className="grow">
        {props.eyebrow && (
          <span className="caps">
            {props.eyebrowIcon}
            <span className="cut">{props.eyebrow}</span>
          </span>
        )}
        {props.title && <h2>{props.title}</h2>}
      </div>
      {props.headerRight}
      {props.onSave && (
        <Button
          size="sm"
          variant="primary"
          className="sheet-save"
          icon={<Check />}
          title={saveLabel}
          disabled={props.saveDisabled}
          busy={props.saveBusy}
          onClick={() => props.onSave?.()}
        >
          {saveLabel}
        </Button>
      )}
      {!props.hideClose && (
        <Button size="sm" icon={<X />} title="Schließen" onClick={props.onClose} />
      )}
    </div>
  );
}

/** Sets `data-tight`, which hides the save button's text, while caption or title do not fit. */
function useTightMark() {
  const header = useRef<HTMLDivElement>(null);
  const measuredText = useRef<string>(null);

  useLayoutEffect(() => {
    // Measuring costs a layout, and a form renders with every key.
    if (!header.current || header.current.textContent === measuredText.current) return;
    measuredText.current = header.current.textContent;
    markIfTight(header.current);
  });

  useEffect(() => {
    const measure = () => header.current && markIfTight(header.current);
    window.addEventListener('resize', measure);
    return () => window.removeEventListener('resize', measure);
  }, []);

  return header;
}

function markIfTight(header: HTMLElement) {
  header.removeAttribute('data-tight');
  const texts = [...header.querySelectorAll('.cut, h2')];
  const isTight = texts.some((text) => text.scrollWidth > text.clientWidth);
  header.toggleAttribute('data-tight', isTight);
}

import { Check, Trash2, X } from 'lucide-react';
import {
  type KeyboardEvent as ReactKeyboardEvent,
  type ReactNode,
  useEffect,
  useEffectEvent,
  useRef,
  useState,
} from 'react';
import { createPortal } from 'react-dom';
import { isMotionReduced } from '../hooks/reducedMotion.ts';
import { registerBackHandler } from '../layers/backHandler.ts';
import { useDialogOpenMarker } from '../layers/useDialogOpenMarker.ts';
import { useFocusTrap } from '../layers/useFocusTrap.ts';
import { useSheetPresentation } from '../layers/useSheetPresentation.ts';
import { Button } from './Button.tsx';
import { classNames } from './classNames.ts';

const BACK_PRIORITY = 20;
/** As long as the stylesheet lets a closed dialog leave. */
const EXIT_MS = 380;
const COMPOSING_KEY_CODE = 229;

export interface ModalDialogProps {
  open: boolean;
  /** Every way of closing calls it. Only the owner closes, by setting `open` to false. */
  onClose: () => void;
  eyebrow?: ReactNode;
  eyebrowIcon?: ReactNode;
  title?: ReactNode;
  /** Left of eyebrow and title, such as a subject tile or a grade badge. */
  headerBadge?: ReactNode;
  /** Above the header row, such as a coloured band. */
  headerBand?: ReactNode;
  /** Before the delete, save and close buttons. */
  headerRight?: ReactNode;
  /**
   * Gives the header a save button. Enter in a text field, or on `data-enter-saves`, presses it:
   * what destroys something belongs in the `footer`.
   */
  onSave?: () => void;
  saveDisabled?: boolean;
  /** Shows on the save button that saving runs. */
  saveBusy?: boolean;
  saveLabel?: string;
  /** Gives the header a delete button. */
  onDelete?: () => void;
  deleteLabel?: string;
  deleteIcon?: ReactNode;
  children: ReactNode;
  /** Buttons of a row below the body. */
  footer?: ReactNode;
  maxWidth?: string;
  /** For a dialog over another full-screen layer. */
  zIndexClass?: string;
  contentClassName?: string;
  /** Names the dialog and keeps the focus inside it. */
  dialogLabel?: string;
}

/** The frame of every dialog: a bottom sheet on phones, a centred card from 768 px. */
export function ModalDialog(props: ModalDialogProps) {
  const { open } = props;
  const onClose = useEffectEvent(props.onClose);
  const isPresent = usePresence(open);
  // While it leaves, a dialog goes on showing what it showed: its owner has often let go of it.
  const shown = useRef(props);
  if (open) shown.current = props;

  useDialogOpenMarker(open);

  useEffect(() => {
    if (!open) return;
    return registerBackHandler(() => {
      onClose();
    }, BACK_PRIORITY);
  }, [open]);

  useEffect(() => {
    if (!open) return;
    const closeOnEscape = (event: KeyboardEvent) => {
      if (event.key === 'Escape' && !isComposing(event)) onClose();
    };
    document.addEventListener('keydown', closeOnEscape);
    return () => document.removeEventListener('keydown', closeOnEscape);
  }, [open]);

  if (!isPresent) return null;
  return createPortal(<DialogLayer {...shown.current} open={open} />, document.body);
}

function DialogLayer(props: ModalDialogProps) {
  const { open, onClose, title, dialogLabel, footer, maxWidth = '32rem' } = props;
  const sheet = useSheetPresentation(open, onClose);
  const panel = useFocusTrap<HTMLElement>(open && dialogLabel !== undefined);
  const width = sheet.isSheetPresentation ? undefined : `min(${maxWidth}, 100% - 48px)`;

  return (
    <div
      className={classNames('dialog-layer', props.zIndexClass)}
      data-no-swipe=""
      inert={!open}
      aria-hidden={!open || undefined}
    >
      <button
        type="button"
        className="scrim"
        tabIndex={-1}
        aria-hidden="true"
        onClick={onClose}
        style={{ opacity: sheet.overlayOpacity }}
      />
      <section
        {...sheet.sheetProps}
        ref={panel}
        className="sheet"
        onKeyDown={(event) => saveOnEnter(event, props)}
        role="dialog"
        aria-modal={dialogLabel === undefined ? undefined : true}
        aria-label={dialogLabel ?? (typeof title === 'string' ? title : undefined)}
        style={{ ...sheet.sheetProps.style, width }}
      >
        <div {...sheet.grabProps}>
          <div className="grab" />
          {props.headerBand}
          {hasHeader(props) && <DialogHeader {...props} />}
        </div>
        <div className={classNames('body', props.contentClassName)}>{props.children}</div>
        {footer && <footer>{footer}</footer>}
      </section>
    </div>
  );
}

function saveOnEnter(event: ReactKeyboardEvent<HTMLElement>, props: ModalDialogProps) {
  if (event.key !== 'Enter' || isComposing(event.nativeEvent) || !props.onSave) return;
  const field = event.target as HTMLElement;
  // A field in a form of its own submits that, and one in a dialog above belongs to that.
  const isTextField = field instanceof HTMLInputElement && field.type === 'text' && !field.form;
  if (!isTextField && !field.hasAttribute('data-enter-saves')) return;
  if (event.defaultPrevented || !event.currentTarget.contains(field)) return;

  event.preventDefault();
  // A key that is still held has opened the dialog.
  if (!event.repeat && !props.saveDisabled && !props.saveBusy) props.onSave();
}

/** The key accepts or drops a word that the keyboard proposes. Safari tells only by its code. */
function isComposing(event: KeyboardEvent): boolean {
  return event.isComposing || event.keyCode === COMPOSING_KEY_CODE;
}

function hasHeader(props: ModalDialogProps): boolean {
  const { title, eyebrow, headerBadge, headerRight, onSave, onDelete } = props;
  return (
    title !== undefined || Boolean(eyebrow || headerBadge || headerRight || onSave || onDelete)
  );
}

function DialogHeader(props: ModalDialogProps) {
  const { saveLabel = 'Speichern', deleteLabel = 'Löschen' } = props;
  return (
    <header className="sheet-head">
      {props.headerBadge}
      <div className="grow">
        {props.eyebrow && (
          <span className="caps">
            {props.eyebrowIcon}
            {props.eyebrow}
          </span>
        )}
        {props.title && <h2 className="cut">{props.title}</h2>}
      </div>
      {props.headerRight}
      {props.onDelete && (
        <Button
          size="sm"
          variant="danger-soft"
          icon={props.deleteIcon ?? <Trash2 />}
          aria-label={deleteLabel}
          title={deleteLabel}
          onClick={props.onDelete}
        />
      )}
      {props.onSave && (
        <Button
          size="sm"
          variant="primary"
          icon={<Check />}
          title={saveLabel}
          disabled={props.saveDisabled}
          busy={props.saveBusy}
          onClick={props.onSave}
        >
          {saveLabel}
        </Button>
      )}
      <Button
        size="sm"
        icon={<X />}
        aria-label="Schließen"
        title="Schließen"
        onClick={props.onClose}
      />
    </header>
  );
}

/** True while open and until the leaving animation is over. */
function usePresence(open: boolean): boolean {
  const [wasOpen, setWasOpen] = useState(open);
  const [isLeaving, setIsLeaving] = useState(false);
  if (wasOpen !== open) {
    setWasOpen(open);
    setIsLeaving(!open && !isMotionReduced());
  }

  useEffect(() => {
    if (!isLeaving) return;
    const timer = setTimeout(() => setIsLeaving(false), EXIT_MS);
    return () => clearTimeout(timer);
  }, [isLeaving]);

  return open || isLeaving;
}

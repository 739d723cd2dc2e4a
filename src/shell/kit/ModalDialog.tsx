import {
  type FormEvent,
  type KeyboardEvent,
  type MouseEvent,
  type ReactNode,
  useEffect,
  useRef,
} from 'react';
import { createPortal } from 'react-dom';
import { isComposing } from '../layers/escapeKey.ts';
import { useFocusTrap } from '../layers/useFocusTrap.ts';
import { useLayer } from '../layers/useLayer.ts';
import { usePresence } from '../layers/usePresence.ts';
import { useSheetPresentation } from '../layers/useSheetPresentation.ts';
import { classNames } from './classNames.ts';
import { DeleteRow } from './DeleteRow.tsx';
import { SheetHeader, type SheetHeaderProps } from './SheetHeader.tsx';

const TYPED_FIELDS =
  'textarea, input:not([type=search], [type=checkbox], [type=radio], [type=file])';

export interface ModalDialogProps extends SheetHeaderProps {
  open: boolean;
  /** The dialog's name for screen readers. */
  dialogLabel: string;
  /** The header of a detail sheet: a `SheetHeaderBand`. */
  headerBand?: ReactNode;
  /** Ends the body with a quiet delete button. */
  onDelete?: () => void;
  deleteLabel?: string;
  deleteIcon?: ReactNode;
  /**
   * While true, a tap beside the dialog does nothing. Without it, that holds once something has
   * been typed, except in a detail sheet or a search field.
   */
  hasChanges?: boolean;
  children: ReactNode;
  /** Buttons of a row below the body. */
  footer?: ReactNode;
  maxWidth?: string;
  /** For a dialog over another full-screen layer. */
  zIndexClass?: string;
  /** For a dialog that Back and Escape close before newer ones. */
  backPriority?: number;
  contentClassName?: string;
}

/** The frame of every dialog: a bottom sheet on phones, a centred card from 768 px. */
export function ModalDialog(props: ModalDialogProps) {
  const { open } = props;
  const isPresent = usePresence(open);
  // While it leaves, a dialog goes on showing what it showed: its owner has often let go of it.
  const shown = useRef(props);
  if (open) shown.current = props;

  useLayer(open, props.onClose, props.backPriority);

  if (!isPresent) return null;
  return createPortal(<DialogLayer {...shown.current} open={open} />, document.body);
}

function DialogLayer(props: ModalDialogProps) {
  const { open, onClose, onDelete, dialogLabel, footer, maxWidth = '32rem' } = props;
  const sheet = useSheetPresentation(open, onClose);
  const panel = useFocusTrap<HTMLElement>(open);
  const { noteTyping, closeUnlessChanged } = useTypingGuard(props);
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
        onClick={closeUnlessChanged}
        style={{ opacity: sheet.overlayOpacity }}
      />
      <section
        {...sheet.sheetProps}
        ref={panel}
        className="sheet"
        onKeyDown={(event) => saveOnEnter(event, props)}
        onChange={noteTyping}
        role="dialog"
        aria-modal="true"
        aria-label={dialogLabel}
        tabIndex={-1}
        style={{ ...sheet.sheetProps.style, width }}
      >
        <div {...sheet.grabProps}>
          <div className="grab" />
          {props.headerBand}
          {hasHeader(props) && <SheetHeader {...props} />}
        </div>
        <div className={classNames('body', props.contentClassName)}>
          {props.children}
          {onDelete && (
            <DeleteRow icon={props.deleteIcon} onClick={onDelete}>
              {props.deleteLabel}
            </DeleteRow>
          )}
        </div>
        {footer && <footer>{footer}</footer>}
      </section>
    </div>
  );
}

function saveOnEnter(event: KeyboardEvent<HTMLElement>, props: ModalDialogProps) {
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

function hasHeader({
  title,
  eyebrow,
  headerBadge,
  headerRight,
  onSave,
}: ModalDialogProps): boolean {
  return title !== undefined || Boolean(eyebrow || headerBadge || headerRight || onSave);
}

/** Keeps a tap beside the dialog from throwing typed text away. */
function useTypingGuard({ open, onClose, hasChanges, headerBand, onSave }: ModalDialogProps) {
  const hasTyped = useRef(false);
  useEffect(() => {
    if (!open) hasTyped.current = false;
  }, [open]);

  // What is typed into a detail sheet is stored at once.
  const isDetail = Boolean(headerBand) && !onSave;
  return {
    noteTyping({ target }: FormEvent) {
      if (!isDetail && (target as Element).matches(TYPED_FIELDS)) hasTyped.current = true;
    },
    closeUnlessChanged({ detail }: MouseEvent) {
      // The second click of a double one: the first has just opened the dialog.
      if (detail > 1) return;
      if (!(hasChanges ?? hasTyped.current)) onClose();
    },
  };
}

import { type MouseEvent, type ReactNode, useState } from 'react';
import { createRoot } from 'react-dom/client';
import { isMotionReduced } from '../hooks/reducedMotion.ts';
import { EXIT_MS } from '../layers/usePresence.ts';
import { Button } from './Button.tsx';
import { DialogFrame } from './DialogFrame.tsx';

/** Back and Escape close the highest priority first: a question before the layer that asked it. */
const BACK_PRIORITY = 40;

export interface Question {
  /** The question itself: "Note wirklich löschen?" */
  title: string;
  /** The consequences of a yes. Line breaks are kept. */
  text?: ReactNode;
  /** A verb: "Löschen". */
  confirmLabel: string;
  cancelLabel?: string;
  /** A yes destroys something. */
  danger?: boolean;
}

/** Asks in a sheet above everything else. Every way of closing it is a no. */
export async function askToConfirm(question: Question): Promise<boolean> {
  return (await askToDecide(question)) ?? false;
}

/** For a no that also does something: null if the pupil closes the sheet without an answer. */
export function askToDecide(question: Question): Promise<boolean | null> {
  // A root of its own, so that the question stays open if its caller closes meanwhile.
  const root = createRoot(document.createElement('div'));
  return new Promise((resolve) => {
    function answer(isYes: boolean | null) {
      resolve(isYes);
      setTimeout(() => root.unmount(), isMotionReduced() ? 0 : EXIT_MS);
    }
    root.render(<QuestionDialog {...question} onAnswer={answer} />);
  });
}

export function askToDelete(title: string, text?: ReactNode): Promise<boolean> {
  return askToConfirm({ title, text, confirmLabel: 'Löschen', danger: true });
}

function QuestionDialog(props: Question & { onAnswer: (isYes: boolean | null) => void }) {
  const { title, text, confirmLabel, cancelLabel = 'Abbrechen', danger, onAnswer } = props;
  const [open, setOpen] = useState(true);

  function answer(isYes: boolean | null) {
    setOpen(false);
    onAnswer(isYes);
  }

  /** The second tap of a double tap was meant for the button that opened the question. */
  function answerWithTap(isYes: boolean) {
    return ({ detail: clickCount }: MouseEvent) => {
      if (clickCount < 2) answer(isYes);
    };
  }

  return (
    <DialogFrame
      open={open}
      onClose={() => answer(null)}
      dialogLabel={title}
      maxWidth="28rem"
      zIndexClass="z-(--z-blocking)"
      backPriority={BACK_PRIORITY}
      contentClassName="sheet-question"
      footer={
        <>
          <Button onClick={answerWithTap(false)}>{cancelLabel}</Button>
          <Button variant={danger ? 'danger' : 'primary'} onClick={answerWithTap(true)}>
            {confirmLabel}
          </Button>
        </>
      }
    >
      <h2>{title}</h2>
      {text && <div>{text}</div>}
    </DialogFrame>
  );
}

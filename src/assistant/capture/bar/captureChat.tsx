import type { ReactNode, Ref } from 'react';

/** What the chat may do with the bar's line. */
export interface ChatLine {
  text: string;
  /** Replaces the chips and the text of the line. */
  fill: (text: string) => void;
  focus: () => void;
  blur: () => void;
}

/** What the capture bar needs of the assistant's chat. The bar owns only the text line. */
export interface CaptureChat {
  /** While it is "closed", text that is no question or order becomes a grade, task or absence. */
  state: 'closed' | 'opening' | 'open';
  /** An answer is being prepared. */
  isBusy?: boolean;
  hasAttachments?: boolean;
  open: () => void;
  /** Clears the line once the chat has accepted the text. */
  send: (text: string) => void;
  lineRef?: Ref<ChatLine>;
  /** Shown in place of the chat button. */
  attachButton?: ReactNode;
  /** The pills of the attached files, shown at the start of the line. */
  attachments?: ReactNode;
  /** Shown above the bar. */
  panel?: ReactNode;
}

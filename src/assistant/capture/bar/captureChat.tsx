import type { ReactNode, Ref } from 'react';

/** What the chat may do with the bar's line. */
export interface ChatLine {
  text: string;
  /** Replaces chips and text. */
  fill: (text: string) => void;
  focus: () => void;
  blur: () => void;
}

/** The assistant's chat as the bar sees it. The bar owns the line, the chat everything else. */
export interface CaptureChat {
  /** While it is not closed, the bar parses nothing and sends what is typed. */
  state: 'closed' | 'opening' | 'open';
  /** An answer is being prepared. */
  isBusy?: boolean;
  hasAttachments?: boolean;
  open: () => void;
  /** Also called while the chat is closed. It empties the line once it has taken the text. */
  send: (text: string) => void;
  lineRef?: Ref<ChatLine>;
  /** Takes the place of the chat button. */
  attachButton?: ReactNode;
  /** Pills at the start of the line. */
  attachments?: ReactNode;
  /** Shown above the bar. */
  panel?: ReactNode;
}

import type { ReactNode } from 'react';

/** The assistant's chat as the bar sees it. The bar owns the line, the chat everything else. */
export interface CaptureChat {
  /** While it is not closed, the bar parses nothing and sends what is typed. */
  state: 'closed' | 'opening' | 'open';
  /** An answer is being prepared. */
  isBusy?: boolean;
  hasAttachments?: boolean;
  open: () => void;
  /** Also called while the chat is closed. It calls `clearLine` once it has taken the text. */
  send: (text: string, clearLine: () => void) => void;
  /** Takes the place of the chat button. */
  attachButton?: ReactNode;
  /** Pills at the start of the line. */
  attachments?: ReactNode;
  /** Stands above the bar. The line is to be cleared on closing and before navigating away. */
  renderPanel?: (clearLine: () => void) => ReactNode;
}

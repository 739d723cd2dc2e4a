/** Whether the visitor is logged in, and the actions of the page's buttons. */
export interface WaysIn {
  isLoggedIn: boolean;
  userName?: string;
  onStart: (tap: Tap) => void;
  onLogin: (tap: Tap) => void;
  onDemo: () => Promise<void>;
  onGoApp: () => void;
}

/** The click event of a button, which can then show that it is busy. */
interface Tap {
  currentTarget: HTMLElement;
}

export interface DemoAction {
  run: () => void;
  busy: boolean;
  error: string | null;
}

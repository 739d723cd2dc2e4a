/** Whether the visitor is logged in, and the actions of the page's buttons. */
export interface WaysIn {
  isLoggedIn: boolean;
  userName?: string;
  onStart: (tap: Tap) => void;
  onLogin: (tap: Tap) => void;
  onDemo: () => Promise<void>;
  onGoApp: () => void;
}

/** The click event. Its button shows that it is busy while the app is loaded. */
interface Tap {
  currentTarget: HTMLElement;
}

export interface DemoAction {
  run: () => void;
  busy: boolean;
  error: string | null;
}

/** Who visits the page, and what its buttons do. */
export interface WaysIn {
  isLoggedIn: boolean;
  userName?: string;
  onStart: () => void;
  onLogin: () => void;
  onDemo: () => Promise<void>;
  onGoApp: () => void;
}

export interface DemoAction {
  run: () => void;
  busy: boolean;
  error: string | null;
}

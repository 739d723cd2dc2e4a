import { Keyboard } from 'lucide-react';

/** Names the keyboard shortcuts. The style sheet hides it on phones and tablets. */
export function KeyHint({ children }: { children: string }) {
  return (
    <p className="small study-keys">
      <Keyboard size={16} aria-hidden="true" /> {children}
    </p>
  );
}

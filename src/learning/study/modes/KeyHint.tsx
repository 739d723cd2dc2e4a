import { Keyboard } from 'lucide-react';

/** Names the keyboard shortcuts, on devices that are likely to have a keyboard. */
export function KeyHint({ children }: { children: string }) {
  return (
    <p className="small study-keys">
      <Keyboard size={16} aria-hidden="true" /> {children}
    </p>
  );
}

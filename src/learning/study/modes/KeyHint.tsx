import { Keyboard } from 'lucide-react';

/** Names the shortcuts, on devices that are likely to have keys. */
export function KeyHint({ children }: { children: string }) {
  return (
    <p className="small study-keys">
      <Keyboard size={16} aria-hidden="true" /> {children}
    </p>
  );
}

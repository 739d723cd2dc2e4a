import './setup.css';
import { ArrowLeft } from 'lucide-react';
import { Fragment, type ReactNode } from 'react';
import { useKeyboardInset } from '../touch/useKeyboardInset.ts';
import { useFocusedFieldInView } from './useFocusedFieldInView.ts';

interface SetupFrameProps {
  title: string;
  /** The progress in each part of the wizard, from 0 to 1. */
  shares: number[];
  /** A screen with another key starts afresh and slides in. */
  screenKey: string;
  direction: 'forward' | 'back';
  /** Without it there is no back button. */
  onBack?: () => void;
  /** At the end of the header. */
  action?: ReactNode;
  backdrop: ReactNode;
  /** A `SetupScreen`. */
  children: ReactNode;
}

/** The frame of a full-screen wizard: header, progress and the current screen. */
export function SetupFrame(props: SetupFrameProps) {
  const { title, shares, screenKey, direction, onBack, action, backdrop, children } = props;
  const keyboardInset = useKeyboardInset();
  useFocusedFieldInView(keyboardInset);

  return (
    <div
      className="setup-frame"
      data-direction={direction}
      style={{ '--keyboard': `${keyboardInset}px` }}
    >
      {backdrop}
      <header className="setup-top">
        {/* A scroll animation shows the veil. On a screen that cannot scroll, the animation would keep
            the state of the screen before, so each screen gets a new veil. */}
        <div key={screenKey} className="setup-veil" />
        <div className="setup-bar">
          {onBack ? (
            <button
              type="button"
              className="bar-button glass-bar size-(--tap)"
              aria-label="Zurück"
              onClick={onBack}
            >
              <ArrowLeft aria-hidden="true" />
            </button>
          ) : (
            <span />
          )}
          <span
            className="font-display font-semibold text-[1.0625rem] text-strong leading-tight"
            aria-live="polite"
          >
            {title}
          </span>
          {action || <span />}
        </div>
        <div
          className="setup-way"
          data-complete={shares.at(-1) === 1 || undefined}
          aria-hidden="true"
        >
          {shares.map((share, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: a part is identified by its position
            <i key={index} style={{ '--p': `${share * 100}%` }} />
          ))}
        </div>
      </header>
      <Fragment key={screenKey}>{children}</Fragment>
    </div>
  );
}

import { Notice } from '#/shell/kit/Notice.tsx';

/** Reports that a change made outside a dialog could not be saved. */
export function NotSavedNotice() {
  return (
    <Notice title="Das hat nicht geklappt.">
      Es wurde nichts geändert. Versuch es noch einmal.
    </Notice>
  );
}

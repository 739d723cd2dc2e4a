import { Notice } from '#/shell/kit/Notice.tsx';

/** For a change that was made without a dialog in which to say so. */
export function NotSavedNotice() {
  return (
    <Notice title="Das hat nicht geklappt.">
      Es wurde nichts geändert. Versuch es noch einmal.
    </Notice>
  );
}

import { RECORD_GONE } from '#/data/model/recordGone.ts';
import { Notice } from './Notice.tsx';

/** Shows in an editor why nothing was stored. `error` is that of `useAction`. */
export function SaveFailure({ error }: { error: string | null }) {
  if (!error) return null;
  if (error === RECORD_GONE) {
    return <Notice title={RECORD_GONE}>Deine Änderungen wurden nicht gespeichert.</Notice>;
  }
  return (
    <Notice title="Das hat nicht geklappt.">
      Deine Eingaben stehen noch hier. Versuch es noch einmal.
    </Notice>
  );
}

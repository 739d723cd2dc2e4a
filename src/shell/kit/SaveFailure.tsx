import { RECORD_GONE } from '#/data/model/recordGone.ts';
import { WEEKS_LOCKED } from '#/data/years/runningSchool.ts';
import { Notice } from './Notice.tsx';

/** Shows in an editor that nothing was stored. `error` is that of `useAction`. */
export function SaveFailure({ error }: { error: string | null }) {
  if (!error) return null;
  // Trying again would not help: the record is deleted, or the A/B weeks cannot be changed because
  // an earlier school year is shown.
  if (error === RECORD_GONE || error === WEEKS_LOCKED) {
    return <Notice title={error}>Deine Änderungen wurden nicht gespeichert.</Notice>;
  }
  return (
    <Notice title="Das hat nicht geklappt.">
      Deine Eingaben stehen noch hier. Versuch es noch einmal.
    </Notice>
  );
}

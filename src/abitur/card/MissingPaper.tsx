import { Link } from 'react-router';
import type { AbiturView } from '../choices/abiturView.ts';
import { UPPER_SCHOOL_SETTINGS_PATH } from '../parts/display.ts';

/** Once enough half-years have a result, it says that a paper is missing or could still count. */
export function MissingPaper({ view }: { view: AbiturView }) {
  const { abitur, calculator, result } = view;
  const { paper } = calculator;
  const isOpen = paper?.isVoluntary ? abitur.paperPoints === undefined : result.paper.isMissing;
  if (!paper || !isOpen || result.openCourses > 0) return null;

  return (
    <p className="small">
      {paper.isVoluntary
        ? `Eine ${paper.name} mit mindestens ${paper.minPoints} Punkten könnte noch zählen.`
        : `Deine ${paper.name} fehlt noch, sie zählt doppelt.`}{' '}
      <Link
        className="text-accent-text underline underline-offset-2"
        to={UPPER_SCHOOL_SETTINGS_PATH}
      >
        Eintragen
      </Link>
    </p>
  );
}

import { Link } from 'react-router';
import { useAppStore } from '#/data/store/store.ts';

/** The next step of a pupil who has entered no lesson yet; nothing for all others. */
export function CreateTimetableLink() {
  const hasLessons = useAppStore((state) => state.lessons.length > 0);
  if (hasLessons) return null;
  return (
    <Link className="btn soft sm" to="/einstellungen?section=schedule">
      Stundenplan anlegen
    </Link>
  );
}

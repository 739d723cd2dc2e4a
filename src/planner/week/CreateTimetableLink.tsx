import { Link } from 'react-router';
import { useAppStore } from '#/data/store/store.ts';

/** Whether the pupil has entered a lesson. If not, a day without lessons may be a school day. */
export function useHasTimetable(): boolean {
  return useAppStore((state) => state.lessons.length > 0);
}

interface CreateTimetableLinkProps {
  className?: string;
  /** Closes the sheet that contains the link. */
  onClick?: () => void;
}

/** Renders nothing for a pupil who has a timetable. */
export function CreateTimetableLink(props: CreateTimetableLinkProps) {
  const { className = 'btn soft sm', onClick } = props;
  if (useHasTimetable()) return null;
  return (
    <Link className={className} to="/einstellungen?section=schedule" onClick={onClick}>
      Stundenplan anlegen
    </Link>
  );
}

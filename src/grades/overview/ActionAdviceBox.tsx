import { Link } from 'react-router';
import { useSubjectPath } from '../hooks/useSubjectPath.ts';
import type { ActionAdvice } from './actionAdvice.ts';

/** Names the subject that needs the pupil most, and leads to it. */
export function ActionAdviceBox({ advice }: { advice: ActionAdvice }) {
  const { subject, need } = advice;
  const subjectPath = useSubjectPath();
  return (
    <Link className="advice tone" to={subjectPath(subject.id)}>
      <b className="caps">Handlungsbedarf</b>
      {need === null ? (
        <p>
          In <b>{subject.name}</b>: {advice.text}
        </p>
      ) : (
        <p>
          In <b>{subject.name}</b> brauchst du <b>{need}</b>, um auf {advice.target} zu kommen.
        </p>
      )}
    </Link>
  );
}

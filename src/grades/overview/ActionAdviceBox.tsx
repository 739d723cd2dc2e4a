import { Link } from 'react-router';
import { useSubjectPath } from '../hooks/useSubjectPath.ts';
import type { ActionAdvice } from './actionAdvice.ts';

/** Names the subject that needs the most attention, and links to its page. */
export function ActionAdviceBox({ advice }: { advice: ActionAdvice }) {
  const { subject, need } = advice;
  const subjectPath = useSubjectPath();
  return (
    <Link
      className="tone mt-3.5 block flex-none rounded-md bg-tone-soft px-3.5 py-3 text-[0.875rem]"
      style={{ '--tone': 'var(--hue-amber)' }}
      to={subjectPath(subject.id)}
    >
      <b className="caps mb-0.5 block text-tone-text">Handlungsbedarf</b>
      {need === null ? (
        <p>
          In <b className="text-strong">{subject.name}</b>: {advice.text}
        </p>
      ) : (
        <p>
          In <b className="text-strong">{subject.name}</b> brauchst du{' '}
          <b className="text-strong">{need}</b>, um auf {advice.target} zu kommen.
        </p>
      )}
    </Link>
  );
}

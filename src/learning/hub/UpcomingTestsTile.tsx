import { CalendarClock, Plus } from 'lucide-react';
import { useState } from 'react';
import { Link } from 'react-router';
import type { Grade } from '#/data/model/records.ts';
import { useAppStore } from '#/data/store/store.ts';
import { GradeEditorDialog } from '#/grades/entry/GradeEditorDialog.tsx';
import { useFocusTarget } from '../focus/useFocusTimer.ts';
import { DueDays, HeadLink, HubTile } from './HubTile.tsx';
import type { TargetPickerProps } from './TargetPicker.tsx';
import { testReadiness } from './upcomingTests.ts';

const SHOWN_TESTS = 3;

interface UpcomingTestsTileProps extends TargetPickerProps {
  /** While the focus timer is running or paused, its target cannot be changed. */
  isLocked: boolean;
}

export function UpcomingTestsTile(props: UpcomingTestsTileProps) {
  const { tests } = props;
  const [isCreating, setIsCreating] = useState(false);
  return (
    <HubTile name="tests">
      <HeadLink to="/noten" icon={<CalendarClock />} title="Anstehende Tests" />
      {tests.length === 0 && (
        <p className="small">
          Keine Prüfung eingetragen. Leg eine an, dann kannst du dich hier gezielt vorbereiten.
        </p>
      )}
      {tests.slice(0, SHOWN_TESTS).map((test) => (
        <TestRow key={test.id} test={test} {...props} />
      ))}
      <p className="hub-foot">
        <button type="button" className="hub-link" onClick={() => setIsCreating(true)}>
          <Plus aria-hidden="true" />
          Prüfung erstellen
        </button>
        {tests.length > SHOWN_TESTS && (
          <Link className="hub-link" to="/noten">
            Alle {tests.length}
          </Link>
        )}
      </p>
      <GradeEditorDialog
        open={isCreating}
        onClose={() => setIsCreating(false)}
        initial={{ isPending: true }}
      />
    </HubTile>
  );
}

function TestRow({ test, target, isLocked, onSelect }: UpcomingTestsTileProps & { test: Grade }) {
  const { subject, title } = useFocusTarget({ subjectId: test.subjectId, gradeId: test.id });
  const sessions = useAppStore((state) => state.focusSessions);
  const readiness = testReadiness(test, sessions);
  const isBound = test.id === target.test?.id;
  return (
    <button
      type="button"
      className="hub-choice tone min-h-14.5 md:max-h-18 flex-auto"
      style={{ '--tone': subject?.color }}
      aria-pressed={isBound}
      disabled={isLocked}
      onClick={() => (isBound ? onSelect() : onSelect(test.subjectId, test.id))}
    >
      <i className="dot size-3" />
      <span className="grow">
        <b className="title">{subject?.name ?? 'Fach'}</b>
        <span className="meta">
          {title}
          {readiness !== null && ` · ${readiness} % bereit`}
        </span>
      </span>
      <DueDays date={test.date} />
    </button>
  );
}

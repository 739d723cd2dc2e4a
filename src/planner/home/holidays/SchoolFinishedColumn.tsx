import { GraduationCap } from 'lucide-react';
import { useAppStore } from '#/data/store/store.ts';
import { useAction } from '#/shell/hooks/useAction.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { EmptyState } from '#/shell/kit/EmptyState.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import { HomeColumn } from '../HomeColumn.tsx';
import { DayAppointments } from '../lessons/DayAppointments.tsx';

/** Takes the place of the lessons once the pupil has left school. */
export function SchoolFinishedColumn() {
  const setSchoolFinished = useAppStore((state) => state.setSchoolFinished);
  const { run, busy, error } = useAction(() => setSchoolFinished(false));
  return (
    <HomeColumn icon={<GraduationCap />} title="Schule beendet">
      <EmptyState
        compact
        className="as-card"
        icon={<GraduationCap />}
        title="Kein Unterricht mehr"
        description="Deine Noten, Aufgaben und Karteikarten bleiben."
        action={
          <Button size="sm" busy={busy} onClick={run}>
            Ich gehe weiter zur Schule
          </Button>
        }
      />
      {error && <Notice>{error}</Notice>}
      <DayAppointments />
      <DayAppointments isTomorrow />
    </HomeColumn>
  );
}

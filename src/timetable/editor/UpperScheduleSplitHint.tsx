import { useActiveSchoolYear } from '#/data/hooks/useActiveSchoolYear.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useAction } from '#/shell/hooks/useAction.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import { isFirstYearsTimetable } from './useFirstYearsTimetable.ts';

/** Offers the second year of the upper school a timetable of its own. */
export function UpperScheduleSplitHint() {
  const year = useActiveSchoolYear();
  const isInSecondYear = useAppStore((state) => state.activeTerm >= 3);
  const lessons = useAppStore((state) => state.lessons);
  const splitting = useAction(async () => {
    await useAppStore.getState().splitUpperSchedule();
  });
  if (!year?.oberstufe || !isInSecondYear || !isFirstYearsTimetable(lessons, year)) return null;

  const [first, second] = year.oberstufeJahrgaenge ?? [12, 13];
  return (
    <>
      <Notice kind="info">
        <p>
          Dieser Stundenplan stammt noch aus Jahrgang {first}. In Jahrgang {second} sind meist
          andere Kurse dran.
        </p>
        <Button
          size="sm"
          variant="primary"
          className="mt-2"
          busy={splitting.busy}
          onClick={splitting.run}
        >
          {splitting.busy ? 'Wird getrennt …' : `Plan für ${second} anlegen`}
        </Button>
      </Notice>
      {splitting.error && <Notice>{splitting.error}</Notice>}
    </>
  );
}

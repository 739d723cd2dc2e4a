import { BookPlus } from 'lucide-react';
import { memo, useMemo, useState } from 'react';
import type { Grade } from '#/data/records.ts';
import { useAppStore } from '#/data/store/store.ts';
import { GradeDetailSheet } from '#/planner/GradeDetailSheet.tsx';
import { GradeEditorDialog } from '#/planner/GradeEditorDialog.tsx';
import { dayStartMs } from '#/shell/dates.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { EmptyState } from '#/shell/kit/EmptyState.tsx';
import { PageLayout } from '#/shell/kit/PageLayout.tsx';
import { useNow } from '#/shell/useNow.ts';
import { useOpenParam } from '#/shell/useOpenParam.ts';
import { MittlereReifeCard } from './MittlereReifeCard.tsx';
import { ActionAdviceBox } from './overview/ActionAdviceBox.tsx';
import { AverageHeader } from './overview/AverageHeader.tsx';
import { actionAdvice } from './overview/actionAdvice.ts';
import { ExamsTimeline } from './overview/ExamsTimeline.tsx';
import { examsTimeline } from './overview/examsTimeline.ts';
import { GradesStatistics } from './overview/GradesStatistics.tsx';
import { SubjectsCard } from './overview/SubjectsCard.tsx';
import { type SubjectOrder, sortSubjectRows } from './overview/subjectRows.ts';
import { useGradesTab } from './overview/useGradesTab.ts';
import { useGradesView } from './overview/useGradesView.ts';
import { SubjectEditorDialog } from './SubjectEditorDialog.tsx';

/** How the pupil stands in all subjects. */
export function GradesPage() {
  const hasSubjects = useAppStore((state) => state.subjects.length > 0);
  const [isAddingSubject, setIsAddingSubject] = useState(false);

  return (
    <PageLayout hideHeader>
      {hasSubjects ? <GradesWithDialogs /> : <NoSubjects onAdd={() => setIsAddingSubject(true)} />}
      <SubjectEditorDialog open={isAddingSubject} onClose={() => setIsAddingSubject(false)} />
    </PageLayout>
  );
}

function NoSubjects({ onAdd }: { onAdd: () => void }) {
  return (
    <div className="grid min-h-[70dvh] place-items-center">
      <EmptyState
        icon={<BookPlus />}
        title="Noch keine Fächer"
        description="Leg dein erstes Fach an, dann kannst du Noten eintragen."
        action={
          <Button variant="primary" onClick={onAdd}>
            Fach anlegen
          </Button>
        }
      />
    </div>
  );
}

/** Apart from the overview, which need not render when a dialog opens. */
function GradesWithDialogs() {
  const [shown, setShown] = useState<Grade | null>(null);
  const [edited, setEdited] = useState<Partial<Grade> | null>(null);

  useOpenParam((id) => {
    const grade = useAppStore.getState().grades.find((other) => other.id === id);
    if (grade) setShown(grade);
    return Boolean(grade);
  });

  return (
    <>
      <GradesOverview onOpenGrade={setShown} />
      <GradeDetailSheet
        open={shown !== null}
        grade={shown}
        onClose={() => setShown(null)}
        onEdit={(initial) => {
          setShown(null);
          setEdited(initial);
        }}
      />
      <GradeEditorDialog
        open={edited !== null}
        initial={edited ?? undefined}
        onClose={() => setEdited(null)}
      />
    </>
  );
}

interface GradesOverviewProps {
  onOpenGrade: (grade: Grade) => void;
}

const GradesOverview = memo(function GradesOverview({ onOpenGrade }: GradesOverviewProps) {
  const [tab, chooseTab] = useGradesTab();
  const [order, setOrder] = useState<SubjectOrder>('eigene');
  const view = useGradesView(tab);
  const today = dayStartMs(useNow(60_000));

  const { schoolYear, subjects, config, digits, yearGrades, term, span } = view;
  const rows = useMemo(() => sortSubjectRows(span.rows, order), [span, order]);
  const months = useMemo(
    () => examsTimeline(yearGrades, subjects, today),
    [yearGrades, subjects, today],
  );
  const advice = useMemo(
    () => actionAdvice(sortSubjectRows(term.rows, order), term.results, config, digits),
    [term, order, config, digits],
  );

  return (
    <>
      <AverageHeader {...view} isOverview={tab === 'overview'} />
      <h2 className="vh">Fächer und Prüfungen</h2>
      <div className="subjects-and-exams">
        <SubjectsCard
          rows={rows}
          config={config}
          digits={digits}
          schoolYear={schoolYear}
          tab={tab}
          onChooseTab={chooseTab}
          order={order}
          onChooseOrder={setOrder}
        />
        <ExamsTimeline
          // Another school year begins with its own today in view.
          key={schoolYear?.id ?? 'aktuelles-schuljahr'}
          months={months}
          today={today}
          config={config}
          onOpenGrade={onOpenGrade}
        >
          {advice && <ActionAdviceBox advice={advice} />}
        </ExamsTimeline>
      </div>
      {schoolYear?.abschluss && <MittlereReifeCard />}
      <GradesStatistics {...view} today={today} />
    </>
  );
});

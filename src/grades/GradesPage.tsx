import './overview/grades.css';
import { BookPlus } from 'lucide-react';
import { memo, useCallback, useMemo, useState } from 'react';
import type { Grade } from '#/data/model/records.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useOpenParam } from '#/shell/hooks/useOpenParam.ts';
import { useToday } from '#/shell/hooks/useToday.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { EmptyState } from '#/shell/kit/EmptyState.tsx';
import { PageLayout } from '#/shell/kit/PageLayout.tsx';
import { GradeDetailSheet } from './entry/GradeDetailSheet.tsx';
import { GradeEditorDialog } from './entry/GradeEditorDialog.tsx';
import { MittlereReifeCard } from './mittlereReife/MittlereReifeCard.tsx';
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
import { SubjectEditorDialog } from './subjectEditor/SubjectEditorDialog.tsx';

/** How the pupil stands in all subjects. */
export function GradesPage() {
  const hasSubjects = useAppStore((state) => state.subjects.length > 0);
  const [isAddingSubject, setIsAddingSubject] = useState(false);
  const addSubject = useCallback(() => setIsAddingSubject(true), []);

  return (
    <PageLayout hideHeader title={hasSubjects ? undefined : 'Noten'}>
      {hasSubjects ? (
        <GradesWithDialogs onAddSubject={addSubject} />
      ) : (
        <NoSubjects onAdd={addSubject} />
      )}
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
function GradesWithDialogs({ onAddSubject }: { onAddSubject: () => void }) {
  const grades = useAppStore((state) => state.grades);
  const [shown, setShown] = useState<Grade | null>(null);
  const [edited, setEdited] = useState<Partial<Grade> | null>(null);
  const addGrade = useCallback(() => setEdited({}), []);

  useOpenParam((id) => {
    const grade = grades.find((other) => other.id === id);
    if (grade) setShown(grade);
    return Boolean(grade);
  });

  return (
    <>
      <GradesOverview onOpenGrade={setShown} onAddGrade={addGrade} onAddSubject={onAddSubject} />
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
  onAddGrade: () => void;
  onAddSubject: () => void;
}

const GradesOverview = memo(function GradesOverview(props: GradesOverviewProps) {
  const { onOpenGrade, onAddGrade, onAddSubject } = props;
  const [tab, chooseTab] = useGradesTab();
  const [order, setOrder] = useState<SubjectOrder>('eigene');
  const view = useGradesView(tab);
  const today = useToday();

  const { schoolYear, subjects, config, digits, yearGrades, term, termRows } = view;
  const rows = useMemo(() => sortSubjectRows(view.rows, order), [view.rows, order]);
  const months = useMemo(
    () => examsTimeline(yearGrades, subjects, today),
    [yearGrades, subjects, today],
  );
  const advice = useMemo(
    () => actionAdvice(sortSubjectRows(termRows, order), term.results, config, digits),
    [termRows, term, order, config, digits],
  );

  return (
    <>
      <AverageHeader {...view} isOverview={tab === 'overview'} />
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
          onAddSubject={onAddSubject}
        />
        <ExamsTimeline
          // Another school year begins with its own today in view.
          key={schoolYear?.id ?? 'aktuelles-schuljahr'}
          months={months}
          today={today}
          config={config}
          onOpenGrade={onOpenGrade}
          onAddGrade={onAddGrade}
        >
          {advice && <ActionAdviceBox advice={advice} />}
        </ExamsTimeline>
      </div>
      {schoolYear?.abschluss && <MittlereReifeCard />}
      <GradesStatistics {...view} today={today} />
    </>
  );
});

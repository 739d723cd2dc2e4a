import './subjectPage/subjectPage.css';
import { Calculator, ChevronRight, SearchX } from 'lucide-react';
import { useState } from 'react';
import { Link, Navigate, useParams } from 'react-router';
import type { Subject, Task } from '#/data/model/records.ts';
import { useAppStore } from '#/data/store/store.ts';
import { FocusGoalDialog } from '#/learning/goals/FocusGoalDialog.tsx';
import { TaskDialogs } from '#/planner/tasks/TaskDialogs.tsx';
import { Button } from '#/shell/kit/Button.tsx';
import { EmptyState } from '#/shell/kit/EmptyState.tsx';
import { PageLayout } from '#/shell/kit/PageLayout.tsx';
import { SubjectNotesCard } from './notes/SubjectNotesCard.tsx';
import { ExamsCard } from './subjectPage/ExamsCard.tsx';
import { GradeTargetCard } from './subjectPage/GradeTargetCard.tsx';
import { SubjectChartCard } from './subjectPage/SubjectChartCard.tsx';
import { type SubjectDialog, SubjectDialogs } from './subjectPage/SubjectDialogs.tsx';
import { SubjectFigures } from './subjectPage/SubjectFigures.tsx';
import { SubjectHeader } from './subjectPage/SubjectHeader.tsx';
import { SubjectTasksCard } from './subjectPage/SubjectTasksCard.tsx';
import { useSelectedTerm } from './subjectPage/useSelectedTerm.ts';
import { useSubjectView } from './subjectPage/useSubjectView.ts';

/** The page of one subject: its average, tests, grades, tasks and notes. */
export function SubjectDetailPage() {
  const { subjectId } = useParams();
  const subject = useAppStore((state) => state.subjects.find(({ id }) => id === subjectId));
  const [shownId, setShownId] = useState<string>();
  if (subject && subject.id !== shownId) setShownId(subject.id);

  if (subject) return <SubjectView key={subject.id} subject={subject} />;
  // The subject may have been deleted while its page was open, here or on another device.
  return subjectId === shownId ? <Navigate to="/noten" replace /> : <SubjectNotFound />;
}

function SubjectNotFound() {
  return (
    <PageLayout title="Fach nicht gefunden">
      <EmptyState
        icon={<SearchX aria-hidden="true" />}
        title="Dieses Fach existiert nicht"
        action={
          <Link className="btn soft" to="/noten">
            Zurück
          </Link>
        }
      />
    </PageLayout>
  );
}

function SubjectView({ subject }: { subject: Subject }) {
  const [selected, setSelected] = useSelectedTerm();
  const [task, setTask] = useState<Task | null>(null);
  const [dialog, setDialog] = useState<SubjectDialog | null>(null);
  const { standing, exams, chart, today, config, digits } = useSubjectView(subject, selected);
  const { halfYears, average, needed } = standing;

  function addGrade() {
    const initial = halfYears && selected !== 'all' ? { term: selected } : undefined;
    setDialog({ kind: 'grade-editor', initial });
  }

  return (
    <PageLayout hideHeader>
      <SubjectHeader
        subject={subject}
        halfYears={halfYears}
        selected={selected}
        onSelect={setSelected}
        onEdit={() => setDialog({ kind: 'subject-editor' })}
        onAddGrade={addGrade}
      />
      <SubjectFigures
        subject={subject}
        standing={standing}
        selected={selected}
        digits={digits}
        nextExam={exams.find(({ status }) => status === 'anstehend')?.grade}
        today={today}
        onOpenFocusGoal={() => setDialog({ kind: 'focus-goal' })}
      />
      <div className="grid grid-cols-1 items-start gap-(--gap-card) min-[900px]:grid-cols-[minmax(0,1.55fr)_minmax(0,1fr)]">
        <div className="stack">
          <SubjectChartCard
            subject={subject}
            chart={chart}
            selected={halfYears ? selected : 'all'}
            standing={standing}
            config={config}
            digits={digits}
            onExplain={() => setDialog({ kind: 'explanation' })}
          />
          <ExamsCard
            subject={subject}
            exams={exams}
            needed={needed}
            config={config}
            onOpen={(grade) => setDialog({ kind: 'grade', grade })}
            onAdd={addGrade}
          />
        </div>
        <div className="stack">
          <GradeTargetCard
            subject={subject}
            average={average}
            needed={needed}
            digits={digits}
            onSetTarget={() => setDialog({ kind: 'subject-editor', tab: 'grading' })}
          >
            <Button
              variant="soft"
              wide
              icon={<Calculator aria-hidden="true" />}
              onClick={() => setDialog({ kind: 'what-if' })}
            >
              <span className="grow text-left">Was-wäre-wenn-Rechner</span>
              <ChevronRight aria-hidden="true" />
            </Button>
          </GradeTargetCard>
          <SubjectNotesCard
            subject={subject}
            onOpen={(note) => setDialog({ kind: 'note', note })}
            onAdd={() => setDialog({ kind: 'note-editor' })}
          />
          <SubjectTasksCard subject={subject} onOpen={setTask} />
        </div>
      </div>
      <TaskDialogs task={task} onClose={() => setTask(null)} />
      <FocusGoalDialog
        open={dialog?.kind === 'focus-goal'}
        onClose={() => setDialog(null)}
        subject={subject}
        subjectGrades={[...standing.results, ...standing.pending].sort((a, b) => a.date - b.date)}
        config={config}
      />
      <SubjectDialogs
        dialog={dialog}
        onChange={setDialog}
        subject={subject}
        standing={standing}
        selected={selected}
        config={config}
        digits={digits}
      />
    </PageLayout>
  );
}

import { ClipboardList } from 'lucide-react';
import type { Grade, Subject } from '#/data/model/records.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { EmptyState } from '#/shell/kit/EmptyState.tsx';
import { SectionHeader } from '#/shell/kit/SectionHeader.tsx';
import type { GradingSettings } from '../rules/gradingRules.ts';
import type { NeededGrade } from '../rules/targets.ts';
import { ExamTimelineRow } from './ExamTimelineRow.tsx';
import type { Exam } from './examTimeline.ts';

interface ExamsCardProps {
  subject: Subject;
  exams: Exam[];
  needed: NeededGrade | null;
  config: GradingSettings;
  onOpen: (grade: Grade) => void;
  onAdd: () => void;
}

/** The subject's tests and grades; in the upper school, those of the selected half-years. */
export function ExamsCard({ subject, exams, needed, config, onOpen, onAdd }: ExamsCardProps) {
  return (
    <section className="card">
      <SectionHeader icon={<ClipboardList aria-hidden="true" />} title="Alle Prüfungen" />
      {exams.length > 0 ? (
        <ul className="exam-list">
          {exams.map((exam) => (
            <li key={exam.grade.id}>
              <ExamTimelineRow
                exam={exam}
                subject={subject}
                config={config}
                needed={needed}
                onOpen={() => onOpen(exam.grade)}
              />
            </li>
          ))}
        </ul>
      ) : (
        <EmptyState
          compact
          icon={<ClipboardList aria-hidden="true" />}
          title="Noch keine Prüfungen"
          description="Trag deine erste Note oder eine geplante Prüfung ein."
          action={
            <Button variant="soft" onClick={onAdd}>
              Note hinzufügen
            </Button>
          }
        />
      )}
    </section>
  );
}

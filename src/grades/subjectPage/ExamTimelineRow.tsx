import { gradeKindLabel } from '#/data/model/kindLabel.ts';
import type { Grade, Subject } from '#/data/model/records.ts';
import { gradeColor } from '#/data/subjects/gradeDisplay.ts';
import { gradeScale } from '#/data/subjects/gradeScales.ts';
import { Badge } from '#/shell/kit/Badge.tsx';
import { GradeBadge } from '#/shell/kit/GradeBadge.tsx';
import { daysAheadLabel, shortDayText } from '../rules/dayTexts.ts';
import { gradeTitle, isLargeGradeKind } from '../rules/gradeKinds.ts';
import type { GradingSettings } from '../rules/gradingRules.ts';
import type { NeededGrade } from '../rules/targets.ts';
import type { Exam, ExamStatus } from './examTimeline.ts';

interface ExamTimelineRowProps {
  exam: Exam;
  subject: Subject;
  config: GradingSettings;
  /** Null without a target. */
  needed: NeededGrade | null;
  onOpen: () => void;
}

export function ExamTimelineRow({ exam, subject, config, needed, onOpen }: ExamTimelineRowProps) {
  const { grade, status } = exam;
  const title = gradeTitle(grade, config);
  const kind = gradeKindLabel(grade.kind, config);
  const facts = [
    kind !== title && kind,
    shortDayText(grade.date),
    status === 'ausstehend' && 'Note fehlt noch',
  ];
  const showsNeeded = status === 'anstehend' && isLargeGradeKind(grade.kind, config);

  return (
    <button type="button" className="exam-line w-full" data-status={status} onClick={onOpen}>
      <i className="dot tone" style={{ '--tone': dotTone(status, grade, subject) }} />
      <span className="grow basis-24">
        <b className="title">{title}</b>
        <span className="meta">{facts.filter(Boolean).join(' · ')}</span>
      </span>
      {showsNeeded && needed?.value != null && (
        <span className="flex max-sm:hidden">
          <Badge variant="count">
            Ziel: {gradeScale(subject.system).formatValue(needed.value)} o. besser
          </Badge>
        </span>
      )}
      {status === 'anstehend' ? (
        <b className="small whitespace-nowrap font-[650] text-accent-text">
          {daysAheadLabel(grade.date)}
        </b>
      ) : (
        <GradeBadge
          size="sm"
          value={grade.value}
          system={subject.system}
          tendency={grade.tendency}
          pending={status === 'ausstehend'}
        />
      )}
    </button>
  );
}

function dotTone(status: ExamStatus, grade: Grade, subject: Subject): string {
  switch (status) {
    case 'anstehend':
      return 'var(--theme-primary)';
    case 'ausstehend':
      return 'var(--hue-amber)';
    case 'vergangen':
      return gradeColor(grade.value, subject.system);
  }
}

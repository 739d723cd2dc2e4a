import './answerCards.css';
import type { ReactNode } from 'react';
import { formatDate } from '#/data/base/dates.ts';
import { countOf } from '#/data/base/german.ts';
import type { GradingSystem, Subject } from '#/data/model/records.ts';
import { formatAverage, gradeColor } from '#/data/subjects/gradeDisplay.ts';
import { useGradingSettings } from '#/grades/hooks/useGradingSettings.ts';
import { useSubjectPath } from '#/grades/hooks/useSubjectPath.ts';
import { gradeTitle } from '#/grades/rules/gradeKinds.ts';
import { classNames } from '#/shell/kit/classNames.ts';
import { GradeBadge } from '#/shell/kit/GradeBadge.tsx';
import { SubjectTile } from '#/shell/kit/Tile.tsx';
import { relativeDayLabel, shortDateLabel } from '../../questions/answerDays.ts';
import { useChat } from '../useChatHandlers.ts';
import type { SubjectInfoEntry } from './assistantCards.ts';
import type { SubjectGradeReport } from './gradeReport.ts';
import { useShownRecords, useSubject } from './useShownRecords.ts';

const SHORT_DATE = { day: 'numeric', month: 'numeric', year: '2-digit' } as const;

export function AverageBadge(props: { value: number; system: GradingSystem; large?: boolean }) {
  const { value, system, large } = props;
  const { digits } = useGradingSettings();
  return (
    <span className={classNames('answer-average', large && 'text-2xl')}>
      <i className="dot tone size-[0.5em]" style={{ '--tone': gradeColor(value, system) }} />
      {formatAverage(value, system, digits)}
    </span>
  );
}

export function SubjectGradeReportCard({ report }: { report: SubjectGradeReport }) {
  const subject = useSubject(report.subjectId);
  const { digits } = useGradingSettings();
  if (!subject) return null;
  return (
    <SubjectCard
      subject={subject}
      label={`Noten in ${subject.name}`}
      caption={`Schnitt aus ${countOf(report.count, 'Note', 'Noten')}`}
      badge={<AverageBadge value={report.value} system={subject.system} large />}
    >
      {report.parts.length > 0 && (
        <dl className="answer-figures">
          {report.parts.map(({ label, value, weight }) => (
            <div key={label}>
              <dt>
                {label} · {weight}
              </dt>
              <dd>{formatAverage(value, subject.system, digits)}</dd>
            </div>
          ))}
        </dl>
      )}
      {report.groups.map((group) => (
        <GradeGroup key={group.label} {...group} system={subject.system} />
      ))}
    </SubjectCard>
  );
}

export function SubjectInfoCard({ info }: { info: SubjectInfoEntry }) {
  const { config, today } = useChat();
  const subject = useSubject(info.subjectId);
  const [nextTest] = useShownRecords('allYearGrades', info.nextTestId ? [info.nextTestId] : []);
  if (!subject) return null;

  const facts = [
    ['Lehrkraft', subject.teacher || 'nicht eingetragen'],
    ['Raum', subject.room || 'nicht eingetragen'],
    ['Nächste Stunde', nextLessonText(info.nextLesson, today)],
    ['Offene Aufgaben', String(info.openTasks)],
  ];
  if (nextTest) {
    const day = shortDateLabel(nextTest.date);
    facts.push(['Nächste Prüfung', `${gradeTitle(nextTest, config)} · ${day}`]);
  }
  return (
    <SubjectCard
      subject={subject}
      label={`Infos zu ${subject.name}`}
      badge={info.average !== null && <AverageBadge value={info.average} system={subject.system} />}
    >
      <dl className="answer-facts p-3.5">
        {facts.map(([label, value]) => (
          <div key={label}>
            <dt>{label}</dt>
            <dd>{value}</dd>
          </div>
        ))}
      </dl>
    </SubjectCard>
  );
}

function nextLessonText(lesson: SubjectInfoEntry['nextLesson'], today: number): string {
  if (!lesson) return 'nicht im Stundenplan';
  const time = `${relativeDayLabel(lesson.date, today)}, ${lesson.start}–${lesson.end}`;
  return lesson.room ? `${time} · ${lesson.room}` : time;
}

interface SubjectCardProps {
  subject: Subject;
  label: string;
  caption?: string;
  badge: ReactNode;
  children: ReactNode;
}

function SubjectCard({ subject, label, caption, badge, children }: SubjectCardProps) {
  const { navigate } = useChat();
  const subjectPath = useSubjectPath();
  return (
    <section className="answer-subject tone" style={{ '--tone': subject.color }} aria-label={label}>
      <button
        type="button"
        title={`${subject.name} öffnen`}
        onClick={() => navigate(subjectPath(subject.id))}
      >
        <SubjectTile subject={subject} />
        <span className="min-w-0 flex-1">
          <b className="title">{subject.name}</b>
          {caption && <span className="meta">{caption}</span>}
        </span>
        {badge}
      </button>
      {children}
    </section>
  );
}

function GradeGroup(props: { label: string; gradeIds: string[]; system: GradingSystem }) {
  const { config, openGrade } = useChat();
  const grades = useShownRecords('allYearGrades', props.gradeIds);
  if (grades.length === 0) return null;
  return (
    <div className="answer-grades">
      {props.label && <h3 className="caps">{props.label}</h3>}
      {grades.map((grade) => (
        <button
          key={grade.id}
          type="button"
          title={`Note öffnen: ${gradeTitle(grade, config)}`}
          onClick={() => openGrade(grade)}
        >
          <GradeBadge
            value={grade.value}
            tendency={grade.tendency}
            pending={grade.isPending}
            system={props.system}
            size="sm"
          />
          <span className="title flex-1">{gradeTitle(grade, config)}</span>
          <span className="small tabular-nums">{formatDate(grade.date, SHORT_DATE)}</span>
        </button>
      ))}
    </div>
  );
}

import { AlarmClock, BookOpen, Clock, FileText, GraduationCap, Target } from 'lucide-react';
import type { ReactNode } from 'react';
import { leadText } from '#/data/reminders/leadText.ts';
import { EXCUSE_DUE_MINUTE } from '#/data/reminders/recordReminders.ts';
import { Card } from '#/shell/kit/Card.tsx';
import { SectionHeader } from '#/shell/kit/SectionHeader.tsx';
import { ToggleSwitch } from '#/shell/kit/ToggleSwitch.tsx';
import { Dimmable, LeadRow, SwitchRow } from './NotificationRows.tsx';
import type { NotificationChoices } from './useNotificationSettings.ts';

const KINDS = {
  homework: { Icon: BookOpen, title: 'Hausaufgaben', sub: 'Bevor sie fällig sind' },
  exam: { Icon: GraduationCap, title: 'Prüfungen', sub: 'Rechtzeitig zum Lernen' },
  lessonStart: { Icon: Clock, title: 'Stundenbeginn', sub: 'Kurz bevor eine Stunde anfängt' },
  studyDeadline: {
    Icon: Target,
    title: 'Lern-Deadlines',
    sub: 'Wenn du in der Lerncheckliste ein Zieldatum gesetzt hast',
  },
  excuse: { Icon: FileText, title: 'Entschuldigungen', sub: 'Bevor die Abgabefrist abläuft' },
};

interface KindProps {
  choices: NotificationChoices;
}

export function RemindersCard({ choices, isOn }: KindProps & { isOn: boolean }) {
  return (
    <Card>
      <SectionHeader icon={<AlarmClock />} title="Erinnerungen" />
      {!isOn && (
        <p className="small">
          Schalte oben die Benachrichtigungen ein, dann kannst du hier auswählen.
        </p>
      )}
      <Dimmable isDimmed={!isOn} className="rows">
        <HoursKind kind="homework" maxHours={72} choices={choices} />
        <ExamKind choices={choices} />
        <LessonKind choices={choices} />
        <HoursKind kind="studyDeadline" maxHours={168} choices={choices} />
        <HoursKind kind="excuse" maxHours={72} dueMinute={EXCUSE_DUE_MINUTE} choices={choices} />
      </Dimmable>
    </Card>
  );
}

interface HoursKindProps extends KindProps {
  kind: 'homework' | 'studyDeadline' | 'excuse';
  maxHours: number;
  /** From which the hours are counted. */
  dueMinute?: number;
}

function HoursKind({ kind, maxHours, dueMinute, choices }: HoursKindProps) {
  const { [kind]: group, quietHours } = choices.notifications;
  return (
    <KindRow kind={kind} choices={choices}>
      <LeadRow
        hint={leadText(group.hoursBefore, quietHours, dueMinute)}
        value={group.hoursBefore}
        unit="h"
        min={1}
        max={maxHours}
        onChange={(hoursBefore) => choices.change(kind, { hoursBefore, isOwnTime: true })}
      />
    </KindRow>
  );
}

function ExamKind({ choices }: KindProps) {
  const { exam, quietHours } = choices.notifications;
  return (
    <KindRow kind="exam" choices={choices}>
      <LeadRow
        label="1. Erinnerung"
        hint={leadText(24 * exam.daysBefore, quietHours)}
        value={exam.daysBefore}
        unit={exam.daysBefore === 1 ? 'Tag' : 'Tage'}
        min={0}
        max={14}
        onChange={(daysBefore) => choices.change('exam', { daysBefore })}
      />
      <LeadRow
        label="2. Erinnerung"
        hint={leadText(exam.hoursBefore, quietHours)}
        value={exam.hoursBefore}
        unit="h"
        min={0}
        max={48}
        onChange={(hoursBefore) => choices.change('exam', { hoursBefore, isOwnTime: true })}
      />
    </KindRow>
  );
}

function LessonKind({ choices }: KindProps) {
  const { lessonStart } = choices.notifications;
  return (
    <KindRow kind="lessonStart" choices={choices}>
      <LeadRow
        value={lessonStart.minutesBefore}
        unit="Min"
        min={1}
        max={60}
        onChange={(minutesBefore) => choices.change('lessonStart', { minutesBefore })}
      />
      <SwitchRow
        label="Nur Mo–Fr"
        checked={lessonStart.onlyWeekdays}
        onChange={(onlyWeekdays) => choices.change('lessonStart', { onlyWeekdays })}
      />
    </KindRow>
  );
}

interface KindRowProps extends KindProps {
  kind: keyof typeof KINDS;
  /** The options of the reminder, which are shown while it is switched on. */
  children: ReactNode;
}

function KindRow({ kind, choices, children }: KindRowProps) {
  const { Icon, title, sub } = KINDS[kind];
  const { enabled } = choices.notifications[kind];
  return (
    <section className="py-1" aria-label={title}>
      <div className="row">
        <Icon className="size-5 shrink-0 text-muted" aria-hidden="true" />
        <span className="grow">
          <b>{title}</b>
          <small>{sub}</small>
        </span>
        <ToggleSwitch
          label={title}
          checked={enabled}
          onChange={(isOn) => choices.change(kind, { enabled: isOn })}
        />
      </div>
      {enabled && <div className="pb-1 pl-8">{children}</div>}
    </section>
  );
}

import { FileText, Flame, GraduationCap, TreePalm } from 'lucide-react';
import { countOf } from '#/data/base/german.ts';
import type { GradeTrend } from '#/grades/rules/trends.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { TrendArrow } from '../TrendArrow.tsx';
import { EventCard, EventText } from './EventCard.tsx';
import { excuseDeadlineText } from './eventTexts.ts';
import type { EventCardProps } from './homeEventActions.ts';
import { useCardAction } from './useCardAction.ts';

const TREND_VERBS: Record<GradeTrend, string> = {
  up: 'steigt auf',
  down: 'sinkt auf',
  flat: 'liegt bei',
};

export function FlashcardsCard({ event, actions }: EventCardProps<'flashcards'>) {
  const { count, testCount } = event;
  return (
    <EventCard tone="var(--hue-rose)" onClick={actions.onLearn}>
      <span className="grow">
        <span className="caps mb-0.5 block">Wiederholen</span>
        <b className="title">
          <span className="head text-xl">{count}</span> {count === 1 ? 'Karte' : 'Karten'} fällig
        </b>
        {testCount > 0 && <span className="meta">und {testCount} für deine nächsten Tests</span>}
      </span>
      <span className="badge count h-8 px-3.5 text-sm">Start</span>
    </EventCard>
  );
}

export function NewGradeCard({ event, actions }: EventCardProps<'grade'>) {
  const { trend, ageHours } = event;
  const [value, tendency] = event.valueLabel.split(/([+-])$/);
  return (
    <EventCard tone="var(--hue-emerald)" onClick={actions.onOpenGrades}>
      <span className="grade tone shrink-0" style={{ '--tone': event.valueColor }}>
        <span>
          {value}
          {tendency && <sup>{tendency === '-' ? '−' : '+'}</sup>}
        </span>
      </span>
      <span className="grow">
        <span className="caps cut mb-0.5 block">Neue Note · {event.subjectName}</span>
        <b className="title">
          Fachschnitt {TREND_VERBS[trend]}{' '}
          <span className="whitespace-nowrap">
            Ø {event.averageLabel} {trend !== 'flat' && <TrendArrow trend={trend} />}
          </span>
        </b>
      </span>
      <span className="small">{ageHours < 1 ? 'gerade' : `vor ${ageHours} h`}</span>
    </EventCard>
  );
}

export function StreakCard({ event: { days, toRecord } }: EventCardProps<'streak'>) {
  return (
    <EventCard tone="var(--hue-amber)" icon={<Flame />}>
      <EventText
        title={days === 1 ? 'Streak begonnen' : `${days}-Tage-Streak gehalten!`}
        detail={toRecord !== null && `Noch ${countOf(toRecord, 'Tag', 'Tage')} bis zum Rekord`}
      />
    </EventCard>
  );
}

export function HolidayCard({ event }: EventCardProps<'holiday'>) {
  return (
    <EventCard tone="var(--hue-amber)" icon={<TreePalm />}>
      <span className="grow">
        {event.name} in <b className="text-strong">{countOf(event.daysUntil, 'Tag', 'Tagen')}</b>
      </span>
    </EventCard>
  );
}

export function AbiturNewsCard({ event, actions }: EventCardProps<'abi'>) {
  if (event.mode === 'frage') {
    return (
      <EventCard
        icon={<GraduationCap />}
        onClick={actions.onOpenAbi}
        dismiss={{ label: 'Frage ausblenden', onDismiss: actions.onDismissAbi }}
      >
        <EventText title="Wann ist dein Abi?" detail="Termine eintragen für den Countdown" />
      </EventCard>
    );
  }

  const { subjectName, subjectColor, daysUntil } = event;
  return (
    <EventCard icon={<GraduationCap />} onClick={actions.onOpenAbi}>
      <span className="grow">
        {daysUntil === 0 && 'Heute: '}
        <b className="tone text-tone-text" style={{ '--tone': subjectColor }}>
          {subjectName}
        </b>
        {daysUntil === 0 ? '-Abi' : '-Abi in '}
        {daysUntil > 0 && <b className="text-strong">{countOf(daysUntil, 'Tag', 'Tagen')}</b>}
        <span className="meta">Nächste Abiturprüfung</span>
      </span>
    </EventCard>
  );
}

export function ExcuseCard({ event, actions }: EventCardProps<'excuse'>) {
  const { count, absenceId, daysUntilDue } = event;
  const { run, busy, error } = useCardAction('Entschuldigung:');
  return (
    <EventCard tone={daysUntilDue < 0 ? 'var(--hue-red)' : 'var(--hue-amber)'} icon={<FileText />}>
      <EventText
        title={count > 1 ? `${count} offene Entschuldigungen` : 'Entschuldigung fehlt'}
        detail={
          <>
            {event.kindLabel}, {event.rangeLabel} ·{' '}
            <span className="whitespace-nowrap font-semibold text-tone-text">
              {excuseDeadlineText(daysUntilDue)}
            </span>
          </>
        }
        error={error}
      >
        <Button
          size="sm"
          variant="tone"
          busy={busy}
          onClick={() => run(() => actions.onExcuseDone(absenceId))}
        >
          Abgegeben
        </Button>
        <Button size="sm" onClick={() => actions.onOpenExcuse(absenceId)}>
          Ansehen
        </Button>
      </EventText>
    </EventCard>
  );
}

import '../home.css';
import { formatClockMinutes, timeToMinutes } from '#/data/base/dates.ts';
import { Badge } from '#/shell/kit/Badge.tsx';
import { Ruler } from '#/shell/kit/ProgressBar.tsx';
import { SubjectTile } from '#/shell/kit/Tile.tsx';
import { useLongPress } from '#/shell/touch/useLongPress.ts';
import type { HeroLesson } from './lessonsAhead.ts';

const LABELS: Record<HeroLesson['when'], string> = {
  now: 'GERADE JETZT',
  next: 'ALS NÄCHSTES',
  tomorrow: 'MORGEN',
};

/** On a phone, more ticks would run together. */
const MAX_TICKS = 90;

interface LessonHeroProps {
  hero: HeroLesson;
  hasHomework: boolean;
  onOpen: () => void;
  onEdit: () => void;
}

export function LessonHero({ hero, hasHomework, onOpen, onEdit }: LessonHeroProps) {
  const { when, lesson, subject } = hero;
  const room = lesson.room || subject.room;
  return (
    <button
      type="button"
      className="card tint tone arrives home-hero"
      style={{ '--tone': subject.color }}
      {...useLongPress(onEdit, onOpen)}
    >
      <span className="flex items-center gap-3">
        <SubjectTile subject={subject} size="lg" />
        <span className="grow">
          <span className="mb-1 flex flex-wrap gap-1.5">
            <Badge caps variant="solid" live={when === 'now'}>
              {LABELS[when]}
            </Badge>
            {hasHomework && <Badge>HA offen</Badge>}
          </span>
          <strong className="head line-clamp-8 text-xl wrap-anywhere">{subject.name}</strong>
        </span>
      </span>
      <span className="flex flex-wrap items-end justify-between gap-x-3">
        <span className="shrink-0">
          <LessonTime hero={hero} />
        </span>
        <span className="min-w-0 text-right">
          {room && <b className="title">{room}</b>}
          {subject.teacher && <span className="meta text-second">{subject.teacher}</span>}
        </span>
      </span>
      {hero.when === 'now' && (
        <Ruler
          percent={hero.progressPct}
          ticks={Math.min(MAX_TICKS, hero.durationMin)}
          label="Verlauf der Stunde"
        />
      )}
    </button>
  );
}

/** The minutes that are left, or the time of a lesson that begins later. */
function LessonTime({ hero }: { hero: HeroLesson }) {
  const start = formatClockMinutes(timeToMinutes(hero.lesson.start));
  const end = formatClockMinutes(timeToMinutes(hero.lesson.end));
  if (hero.when === 'tomorrow' || (hero.when === 'next' && hero.startsInMin >= 60)) {
    return (
      <b className="big num">
        {start} <small>– {end}</small>
      </b>
    );
  }
  const isNow = hero.when === 'now';
  return (
    <>
      <span className="num mb-1 block font-medium text-second">
        {start} – {end}
      </span>
      <b className="big num">
        <small>{isNow ? 'noch' : 'in'}</small>{' '}
        {Math.round(isNow ? hero.remainingMin : hero.startsInMin)} <small>min</small>
      </b>
    </>
  );
}

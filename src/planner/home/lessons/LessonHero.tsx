import '../home.css';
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
          <strong className="head line-clamp-2 text-xl wrap-anywhere">{subject.name}</strong>
        </span>
      </span>
      <span className="flex items-end justify-between gap-3">
        <span className="shrink-0">
          <span className="num mb-1 block font-medium text-second">
            {lesson.start} – {lesson.end}
          </span>
          <b className="big num">
            <Remaining hero={hero} />
          </b>
        </span>
        <span className="min-w-0 text-right">
          {lesson.room && <b className="title cut">{lesson.room}</b>}
          {subject.teacher && <span className="meta cut text-second">{subject.teacher}</span>}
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

function Remaining({ hero }: { hero: HeroLesson }) {
  if (hero.when === 'tomorrow') return 'morgen';
  if (hero.when === 'now') return <Minutes opening="noch" minutes={hero.remainingMin} />;
  if (hero.startsInMin < 60) return <Minutes opening="in" minutes={hero.startsInMin} />;
  return (
    <>
      {hero.lesson.start} <small>Uhr</small>
    </>
  );
}

function Minutes({ opening, minutes }: { opening: string; minutes: number }) {
  return (
    <>
      <small>{opening}</small> {Math.round(minutes)} <small>min</small>
    </>
  );
}

import {
  Atom,
  BookOpen,
  Calculator,
  Check,
  Dumbbell,
  Globe,
  Landmark,
  Languages,
  Leaf,
  Music,
} from 'lucide-react';
import type { ReactNode } from 'react';

/** Things from a pupil's desk, as decoration around the headline. */
export function HeroDesk() {
  return (
    <div className="landing-desk" aria-hidden="true">
      <div className="landing-desk-plan">
        <Lesson color="#14b8a6" icon={<BookOpen />} isDouble />
        <Lesson color="#3b82f6" icon={<Calculator />} />
        <Lesson color="#f97316" icon={<Globe />} />
        <Lesson color="#8b5cf6" icon={<Languages />} />
        <Lesson color="#22c55e" icon={<Leaf />} isDouble />
        <Lesson color="#ec4899" icon={<Music />} />
        <Lesson color="#3b82f6" icon={<Calculator />} isDouble />
        <Lesson color="#f59e0b" icon={<Landmark />} />
        <i className="landing-desk-free" />
        <Lesson color="#f97316" icon={<Globe />} />
        <Lesson color="#06b6d4" icon={<Atom />} />
        <Lesson color="#f43f5e" icon={<Dumbbell />} isDouble />
      </div>
      <div className="landing-desk-ruler">
        <span className="ruler h-[1.3em] -scale-y-100 [--n:40] [--p:100%] [--tone-mark:rgb(3_105_161/0.75)]" />
      </div>
      <div className="landing-desk-todo">
        <Homework color="#3b82f6" line={1} width={72} isDone />
        <Homework color="#06b6d4" line={2} width={110} isDone />
        <Homework color="#f97316" line={3} width={99} />
      </div>
      <div className="landing-desk-grade">1</div>
      <svg className="landing-desk-pen" viewBox="0 0 256 56" aria-hidden="true">
        <path d="M2 33 8 20h18v16H4z" fill="#eab308" />
        <path d="M24 17c16 0 22-11 40-13v48c-18-2-24-13-40-13z" fill="#1e2b38" />
        <path d="M62 3h172a20 20 0 0 1 20 20v10a20 20 0 0 1-20 20H62z" fill="#fde047" />
        <path d="M62 41h190.3A20 20 0 0 1 234 53H62z" fill="#facc15" />
        <rect x="78" y="11" width="150" height="6" rx="3" fill="#fff" opacity=".6" />
        <path d="M62 3h6v50h-6z" fill="#1e2b38" opacity=".14" />
      </svg>
    </div>
  );
}

function Lesson({ color, icon, isDouble }: { color: string; icon: ReactNode; isDouble?: boolean }) {
  return (
    <i className={isDouble ? 'landing-desk-double' : undefined} style={{ '--tone': color }}>
      {icon}
    </i>
  );
}

function Homework(props: { color: string; line: number; width: number; isDone?: boolean }) {
  return (
    <div style={{ '--tone': props.color }}>
      <i>{props.isDone && <Check />}</i>
      <img
        src={`/desk/handwriting-${props.line}.svg`}
        width={props.width}
        height={32}
        alt=""
        loading="lazy"
      />
      <b />
    </div>
  );
}

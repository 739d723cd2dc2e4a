import { X } from 'lucide-react';
import { type ReactNode, useMemo, useState } from 'react';
import { Link } from 'react-router';
import { useIsDemoMode } from '#/data/hooks/useDemoMode.ts';
import { useTaughtLessons } from '#/data/hooks/useTaughtLessons.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useMediaQuery } from '../hooks/useMediaQuery.ts';
import { useNow } from '../hooks/useNow.ts';
import { classNames } from '../kit/classNames.ts';
import { DemoExitDialog } from './DemoExitDialog.tsx';
import {
  announcementPill,
  DEMO_PILL,
  expandedPill,
  type PillChoice,
  type PillId,
  type StatusPill,
  schoolPill,
} from './pills.ts';
import { useAnnouncement } from './useAnnouncement.ts';
import { useFocusPill } from './useFocusPill.ts';

const PILL_CLOCK_MS = 15_000;

interface StatusPillsProps {
  /** Also shows the pills of lesson, break and focus timer. */
  includeActivities?: boolean;
}

/** Shows what is going on now, in the top bar. On narrow screens, nothing is shown or updated. */
export function StatusPills(props: StatusPillsProps) {
  const hasRoom = useMediaQuery('(min-width: 1000px)');
  return hasRoom ? <PillRow {...props} /> : null;
}

function PillRow({ includeActivities = true }: StatusPillsProps) {
  const isDemoMode = useIsDemoMode();
  const { announcement, dismiss } = useAnnouncement();
  const subjects = useAppStore((state) => state.subjects);
  const school = useSchoolPill();
  const focus = useFocusPill(subjects, includeActivities);
  const [choice, setChoice] = useState<PillChoice>(null);
  const [isExitOpen, setIsExitOpen] = useState(false);

  const pills = [
    isDemoMode && DEMO_PILL,
    announcement && announcementPill(announcement),
    includeActivities && school,
    focus,
  ].filter((pill): pill is StatusPill => Boolean(pill));
  const expanded = expandedPill(pills, choice);

  return (
    <>
      {pills.length > 0 && (
        <div className="status-pills">
          {pills.map((pill) => (
            <Pill
              key={pill.id}
              pill={pill}
              isExpanded={pill.id === expanded}
              onToggle={() => setChoice(pill.id === expanded ? 'none' : pill.id)}
              onActivate={pill.id === 'demo' ? () => setIsExitOpen(true) : undefined}
              onDismiss={
                pill.id === 'announcement' && announcement?.dismissible ? dismiss : undefined
              }
            />
          ))}
        </div>
      )}
      <DemoExitDialog open={isExitOpen} onClose={() => setIsExitOpen(false)} />
    </>
  );
}

interface PillProps {
  pill: StatusPill;
  isExpanded: boolean;
  onToggle: () => void;
  onActivate?: () => void;
  onDismiss?: () => void;
}

function Pill({ pill, isExpanded, onToggle, onActivate, onDismiss }: PillProps) {
  const { tooltip, expand, collapse } = PILL_LABELS[pill.id];
  return (
    <div
      className={classNames(
        'status-pill glass-bar tone',
        pill.id === 'announcement' && 'max-w-[320px]',
      )}
      data-open={isExpanded || undefined}
      style={{ '--tone': pill.color, '--q': pill.pct / 100 }}
      title={tooltip}
    >
      <button
        type="button"
        aria-label={isExpanded ? collapse : expand}
        aria-expanded={isExpanded}
        onClick={onToggle}
      >
        <pill.icon aria-hidden="true" />
        <i className="pulse absolute top-0 right-0 text-tone-mark" />
      </button>
      <div className="status-pill-words" inert={!isExpanded} aria-hidden={!isExpanded || undefined}>
        <PillText to={pill.to} onActivate={onActivate}>
          <b className="cut" title={pill.title}>
            {pill.title}
          </b>
          <span>{pill.remaining}</span>
        </PillText>
        {onDismiss && isExpanded && (
          <button
            type="button"
            className="grid h-(--tap) w-[32px] place-items-center rounded-full"
            aria-label="Ankündigung entfernen"
            title="Ankündigung entfernen"
            onClick={onDismiss}
          >
            <X className="size-[16px]" aria-hidden="true" />
          </button>
        )}
      </div>
      <span className="status-pill-progress" />
    </div>
  );
}

const PILL_LABELS: Record<PillId, { tooltip: string; expand: string; collapse: string }> = {
  demo: {
    tooltip: 'Demo-Modus',
    expand: 'Demo-Modus anzeigen',
    collapse: 'Demo-Modus minimieren',
  },
  announcement: {
    tooltip: 'Ankündigung',
    expand: 'Ankündigung anzeigen',
    collapse: 'Ankündigung minimieren',
  },
  lesson: {
    tooltip: 'Unterricht',
    expand: 'Unterricht umschalten',
    collapse: 'Unterricht umschalten',
  },
  pause: { tooltip: 'Pause', expand: 'Pause umschalten', collapse: 'Pause umschalten' },
  focus: { tooltip: 'Fokus', expand: 'Fokus umschalten', collapse: 'Fokus umschalten' },
};

interface PillTextProps {
  to?: string;
  onActivate?: () => void;
  children: ReactNode;
}

function PillText({ to, onActivate, children }: PillTextProps) {
  if (to) {
    return (
      <Link className="status-pill-text" to={to}>
        {children}
      </Link>
    );
  }
  if (onActivate) {
    return (
      <button type="button" className="status-pill-text" onClick={onActivate}>
        {children}
      </button>
    );
  }
  return (
    <div className="status-pill-text" role="status">
      {children}
    </div>
  );
}

/** The pill of the lesson or break that is on now. */
function useSchoolPill(): StatusPill | null {
  const date = useNow(PILL_CLOCK_MS);
  const lessons = useTaughtLessons(date);
  const subjects = useAppStore((state) => state.subjects);
  return useMemo(() => schoolPill(lessons, subjects, date), [lessons, subjects, date]);
}

import { CalendarDays, CircleCheck, Timer } from 'lucide-react';
import { useEffect } from 'react';
import { countOf } from '#/data/base/german.ts';
import { useStudyStreak } from '#/data/hooks/useStudyStreak.ts';
import { useToday } from '#/data/hooks/useToday.ts';
import { studiedTimeText } from '#/data/study/studyTotals.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { MetaTile, MetaTiles } from '#/shell/kit/MetaTile.tsx';
import { ModalDialog } from '#/shell/kit/ModalDialog.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import { StreakFlame } from '#/shell/kit/StreakFlame.tsx';
import { Tile } from '#/shell/kit/Tile.tsx';
import { useStudyWeek } from '../stats/useStudyWeek.ts';
import { playFocusChime } from './chimeService.ts';
import type { FocusSessionEndDetail } from './finishService.ts';
import { SessionConfetti } from './SessionConfetti.tsx';
import { useFocusTarget, useFocusTimer } from './useFocusTimer.ts';

interface SavedSessionDialogProps {
  saved: FocusSessionEndDetail | null;
  onClose: () => void;
}

/** Says on any page that a countdown has ended and was saved. */
export function SavedSessionDialog({ saved, onClose }: SavedSessionDialogProps) {
  const subjectName = useFocusTarget(useFocusTimer()).subject?.name;
  useEffect(() => {
    if (saved) playFocusChime(saved.streakExtended ? 'big' : 'small');
  }, [saved]);

  return (
    <>
      <ModalDialog
        open={saved !== null}
        onClose={onClose}
        opensItself
        dialogLabel="Session gespeichert"
        eyebrow="Session gespeichert"
        title={`${saved?.minutes} min${subjectName ? ` · ${subjectName}` : ''}`}
        maxWidth="28rem"
        headerBadge={
          <Tile soft tone="var(--hue-emerald)">
            <CircleCheck />
          </Tile>
        }
        footer={
          <Button variant="primary" onClick={onClose}>
            Weiter
          </Button>
        }
      >
        {saved && <SessionFigures saved={saved} />}
      </ModalDialog>
      <SessionConfetti saved={saved} />
    </>
  );
}

function SessionFigures({ saved }: { saved: FocusSessionEndDetail }) {
  const today = useToday();
  const { totals } = useStudyWeek(today);
  const streak = useStudyStreak(today).days;
  return (
    <>
      <MetaTiles>
        <MetaTile icon={<Timer />} label="diese Session">
          {saved.minutes} min
        </MetaTile>
        <MetaTile icon={<CalendarDays />} label="diese Woche">
          {studiedTimeText(totals.week)}
        </MetaTile>
      </MetaTiles>
      {saved.streakExtended && (
        <Notice
          kind="warning"
          icon={<StreakFlame size={18} />}
          title={`Streak verlängert: ${countOf(streak, 'Tag', 'Tage')}`}
        />
      )}
    </>
  );
}

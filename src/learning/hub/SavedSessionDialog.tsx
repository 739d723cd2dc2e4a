import { CalendarDays, CircleCheck, Timer } from 'lucide-react';
import { useEffect } from 'react';
import { countOf } from '#/data/base/german.ts';
import { useStudyStreak } from '#/data/hooks/useStudyStreak.ts';
import { studiedTimeText } from '#/data/study/studyTotals.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { MetaTile, MetaTiles } from '#/shell/kit/MetaTile.tsx';
import { ModalDialog } from '#/shell/kit/ModalDialog.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import { StreakFlame } from '#/shell/kit/StreakFlame.tsx';
import { Tile } from '#/shell/kit/Tile.tsx';
import { playFocusChime } from '../focus/chimeService.ts';
import type { FocusSessionEndDetail } from '../focus/finishService.ts';
import { SessionConfetti } from '../focus/SessionConfetti.tsx';
import { useSavedSession } from '../focus/useSavedSession.ts';
import { useStudyWeek } from '../stats/useStudyWeek.ts';

export function SavedSessionDialog({
  subjectName,
  today,
}: {
  subjectName?: string;
  today: number;
}) {
  const [saved, dismiss] = useSavedSession();
  useEffect(() => {
    if (saved) playFocusChime(saved.streakExtended ? 'big' : 'small');
  }, [saved]);

  return (
    <>
      <ModalDialog
        open={saved !== null}
        onClose={dismiss}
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
          <Button variant="primary" onClick={dismiss}>
            Weiter
          </Button>
        }
      >
        {saved && <SessionFigures saved={saved} today={today} />}
      </ModalDialog>
      <SessionConfetti saved={saved} />
    </>
  );
}

function SessionFigures({ saved, today }: { saved: FocusSessionEndDetail; today: number }) {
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

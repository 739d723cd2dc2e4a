import { ChevronRight, Megaphone, Sparkles } from 'lucide-react';
import { useEffect, useState } from 'react';
import { isoLocal } from '#/data/base/dates.ts';
import { takeAnswer } from '#/data/base/takeAnswer.ts';
import { useActiveSchoolPeriod } from '#/data/hooks/useActiveSchoolYear.ts';
import { useAppStore } from '#/data/store/store.ts';
import { Badge } from '#/shell/kit/Badge.tsx';
import { classNames } from '#/shell/kit/classNames.ts';
import { DayNoticesSheet } from './DayNoticesSheet.tsx';
import { fetchSchoolDayNotices } from './dayNoticeService.ts';
import { noticeOfDay, type SchoolDayNotice } from './dayNotices.ts';

/** The school's announcements for a day, as a banner that opens them all. Empty on most days. */
export function SchoolDayNotices({ date }: { date: Date | number }) {
  const grade = useActiveSchoolPeriod()?.gradeLevel ?? null;
  const notice = useDayNotice(isoLocal(date), grade);
  const [openId, setOpenId] = useState<string | null>(null);
  if (!notice) return null;

  const isSummary = notice.source === 'ai_summary';
  return (
    <>
      <button
        type="button"
        title="Tagesmeldungen der Schule anzeigen"
        className={classNames(
          'flex min-h-11 w-full shrink-0 items-center gap-2.5 rounded-control px-3 py-2.5 text-left text-body text-sm',
          isSummary ? 'inset-ring inset-ring-accent-line bg-accent-soft' : 'bg-well',
        )}
        onClick={() => setOpenId(notice.id)}
      >
        {!isSummary && <Megaphone aria-hidden="true" className="shrink-0 text-muted" />}
        <span className="grid grow justify-items-start gap-1">
          {isSummary && <Badge icon={<Sparkles aria-hidden="true" />}>KI-Zusammenfassung</Badge>}
          <span className="line-clamp-2">
            {notice.scope && !notice.text.includes(notice.scope) && (
              <b className="text-strong">{notice.scope} · </b>
            )}
            {notice.text}
          </span>
        </span>
        <span className="flex shrink-0 items-center font-semibold text-second max-md:hidden">
          Details
          <ChevronRight aria-hidden="true" />
        </span>
      </button>
      <DayNoticesSheet
        open={openId === notice.id}
        onClose={() => setOpenId(null)}
        notice={notice}
        grade={grade}
      />
    </>
  );
}

function useDayNotice(dayKey: string, grade: number | null): SchoolDayNotice | null {
  // Only signed-in pupils may read the notices.
  const schoolId = useAppStore(({ settings, authUser }) =>
    authUser && settings?.dsbShowNotices ? settings.mySchoolId : undefined,
  );
  const [loaded, setLoaded] = useState<{ schoolId: string; notice?: SchoolDayNotice }>();

  useEffect(() => {
    if (!schoolId) return;
    return takeAnswer(fetchSchoolDayNotices(schoolId, [dayKey], grade), (rows) =>
      setLoaded({ schoolId, notice: noticeOfDay(rows, grade) }),
    );
  }, [schoolId, dayKey, grade]);

  return loaded?.schoolId === schoolId && loaded?.notice?.day === dayKey ? loaded.notice : null;
}

/*
 * Lays out a profile page, for the pupil as well as for a friend. The sources arrive as props;
 * from them and the clock come the current activity, which colours the avatar, banner and tiles,
 * and the study figures for tiles and chart. The feed is loaded here because the header needs its
 * count and the post list its content. Wide screens show the timetable in a card of its own,
 * narrow ones behind a button that opens a dialog.
 */
import { CalendarDays } from 'lucide-react';
import { type ReactNode, useMemo, useState } from 'react';
import { countOf } from '#/data/base/german.ts';
import { useIsHoliday } from '#/data/hooks/useRegionHolidays.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useMediaQuery } from '#/shell/hooks/useMediaQuery.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { Card } from '#/shell/kit/Card.tsx';
import { LoadingLine } from '#/shell/kit/LoadingLine.tsx';
import { ModalDialog } from '#/shell/kit/ModalDialog.tsx';
import { PageLayout } from '#/shell/kit/PageLayout.tsx';
import { SectionHeader } from '#/shell/kit/SectionHeader.tsx';
import { Tile } from '#/shell/kit/Tile.tsx';
import { activityColor } from '../bar/activityLook.ts';
import { FriendActivityAvatar } from '../bar/FriendActivityAvatar.tsx';
import { useFeed } from '../feed/useFeed.ts';
import { friendActivityStatus } from '../presence/friendActivity.ts';
import { ProfilePosts } from './ProfilePosts.tsx';
import {
  SharedScheduleDayView,
  type SharedScheduleDayViewProps,
} from './SharedScheduleDayView.tsx';
import { StatusBanner } from './StatusBanner.tsx';
import { StudyTiles, StudyWeekChart } from './StudyCards.tsx';
import { studyFigures } from './studyFigures.ts';
import type { ProfileSources } from './useProfileSources.ts';

interface ProfileViewProps extends ProfileSources {
  /** Absent for a pupil without an account. */
  userId?: string;
  name: string;
  avatarUrl?: string;
  subtitle: string;
  /**
   * Chooses between texts here and in the posts and timetable below. It does not decide where the
   * data come from, as the sources are already filled in.
   */
  isMe: boolean;
  /** The button at the top of the page. */
  action: ReactNode;
  /** Says why the button is disabled, because phones don't show its `title`. */
  actionHint?: ReactNode;
  /**
   * Drives the activity, the banner, the holiday check and the figures, so these stand still
   * unless the caller renews it. The timetable view has a clock of its own.
   */
  now: Date;
}

export function ProfileView(props: ProfileViewProps) {
  const { name, avatarUrl, isMe, timetable, totals, streak, now } = props;
  // Equals Tailwind's default `lg`, at which the grid below gets its second column. If the two
  // differed, the timetable card would land under the posts or leave its column empty.
  const isWide = useMediaQuery('(min-width: 1024px)');
  const mySubjects = useAppStore((state) => state.subjects);
  const isHoliday = useIsHoliday(now);
  const myId = useAppStore((state) => state.authUser?.id);
  // The first id is the viewer's, the second that of the person whose posts are shown. A pupil
  // without an account has no id, so 'me' stands in for it.
  const feed = useFeed(myId, props.userId ?? 'me');
  // Counts posts that are not loaded yet, too: 5 loaded ones and an `olderCount` of 3 make 8. A
  // zero is shown only after loading has ended without an error.
  const postCount = feed.posts.length + feed.olderCount;
  // Passes undefined (loading) and null (failed) through, and the card in place of the chart tells
  // them apart with `=== undefined`. An empty list is truthy and gives figures without data.
  const figures = useMemo(() => totals && studyFigures(totals, now, streak), [totals, now, streak]);
  const activity = friendActivityStatus({ ...props, schedule: timetable, mySubjects, isHoliday });
  const dayView = { timetable, name, isMe };

  return (
    <PageLayout hideHeader contentClassName="stack">
      <header className="mt-2.5 mb-1 ml-1.5 flex items-center gap-4">
        <FriendActivityAvatar name={name} avatarUrl={avatarUrl} activity={activity} size="xl" />
        <div className="grow">
          <div className="on-page">
            <h1 className="wrap-anywhere">{name}</h1>
            <p className="mt-1 text-muted text-sm">
              {props.subtitle}
              {(postCount > 0 || !(feed.loading || feed.error)) &&
                ` · ${countOf(postCount, 'Beitrag', 'Beiträge')}`}
            </p>
          </div>
        </div>
        {isWide && props.action}
      </header>
      <StatusBanner activity={activity} now={now} />
      {!isWide && (
        <div>
          <div className="flex flex-wrap gap-2 *:flex-auto">
            {props.action}
            <TimetableButton {...dayView} />
          </div>
          {props.actionHint && <p className="small on-page mt-1.5">{props.actionHint}</p>}
        </div>
      )}
      <StudyTiles
        figures={figures}
        tone={activity.kind === 'break' ? undefined : activityColor(activity)}
      />
      <div className="stack items-start lg:grid-cols-[3fr_2fr]">
        <div className="stack">
          {figures ? (
            <StudyWeekChart figures={figures} today={now} />
          ) : (
            <Card>
              {figures === undefined ? (
                <LoadingLine>Lernzeiten werden geladen …</LoadingLine>
              ) : (
                <p className="small">Die Lernzeiten konnten nicht geladen werden.</p>
              )}
            </Card>
          )}
          <ProfilePosts feed={feed} isMe={isMe} />
        </div>
        {isWide && (
          <Card>
            <SectionHeader icon={<CalendarDays />} title="Stundenplan" />
            <SharedScheduleDayView {...dayView} />
          </Card>
        )}
      </div>
    </PageLayout>
  );
}

function TimetableButton(dayView: SharedScheduleDayViewProps) {
  // The button exists only in the narrow layout. When the window becomes wide, it is unmounted and
  // this state is lost, so the dialog does not open again after a change back.
  const [isOpen, setIsOpen] = useState(false);
  return (
    <>
      <Button icon={<CalendarDays />} onClick={() => setIsOpen(true)}>
        Stundenplan
      </Button>
      <ModalDialog
        open={isOpen}
        onClose={() => setIsOpen(false)}
        title={dayView.isMe ? 'Dein Stundenplan' : `Stundenplan · ${dayView.name}`}
        headerBadge={
          <Tile soft>
            <CalendarDays />
          </Tile>
        }
      >
        {/* The fixed height keeps the tabs in place when the pupil switches between days. */}
        <div className="-mx-2 h-[clamp(460px,64dvh,600px)] overflow-y-auto px-2">
          <SharedScheduleDayView {...dayView} />
        </div>
      </ModalDialog>
    </>
  );
}

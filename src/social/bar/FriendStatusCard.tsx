import { ChevronRight } from 'lucide-react';
import { useNavigate } from 'react-router';
import { useFeatureFlags } from '#/data/hooks/useFeatureFlags.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { classNames } from '#/shell/kit/classNames.ts';
import { useIsNudgeable } from '../presence/useFriendDetails.ts';
import { type ActiveFriend, activityCardText, activityColor } from './activityLook.ts';
import { FriendActivityAvatar } from './FriendActivityAvatar.tsx';
import { FriendNudgeButton } from './FriendNudgeButton.tsx';
import type { Nudges } from './useNudges.ts';

interface FriendStatusCardProps extends ActiveFriend {
  now: Date;
  nudges: Nudges;
  /** The sheet has room for longer labels than the popover. */
  isInSheet?: boolean;
  onLeave: () => void;
}

/** The card that a tap on a friend opens: current activity, link to the profile, nudge button. */
export function FriendStatusCard(props: FriendStatusCardProps) {
  const { friend, activity, now, nudges, isInSheet = false } = props;
  const { userId, displayName, avatarUrl } = friend;
  const navigate = useNavigate();
  const isNudgeOn = useFeatureFlags().nudge;
  const canNudge = useIsNudgeable(userId) && isNudgeOn && activity.kind !== 'lesson';
  const tone = activityColor(activity);

  function openProfile() {
    props.onLeave();
    navigate(`/freunde/${userId}`);
  }

  return (
    <div className="tone grid grid-cols-1 gap-3.5" style={{ '--tone': tone }}>
      <div className="flex items-center gap-3.5 pt-1 pl-1">
        <FriendActivityAvatar
          name={displayName}
          avatarUrl={avatarUrl}
          activity={activity}
          size="lg"
        />
        <div className="grow">
          <b className="title">{displayName}</b>
          <span className={classNames('meta', tone && 'font-medium text-tone-text')}>
            {activityCardText(activity, now)}
          </span>
          {activity.kind === 'break' && activity.nextSubject && (
            <span className="meta text-xs">dann {activity.nextSubject}</span>
          )}
        </div>
      </div>
      {activity.kind === 'lesson' && <LessonProgress {...activity} hasLabels={isInSheet} />}
      <div className="flex gap-2">
        <Button variant="primary" className="flex-1" onClick={openProfile}>
          Zum Profil
          <ChevronRight />
        </Button>
        {canNudge && (
          <FriendNudgeButton
            state={nudges.stateOf(userId)}
            idleTitle={isInSheet ? 'Freund anstupsen' : undefined}
            onPress={() => void nudges.nudge(userId)}
          />
        )}
      </div>
    </div>
  );
}

function LessonProgress(props: { remainingMin: number; progressPct: number; hasLabels: boolean }) {
  return (
    <div className="grid gap-1.5">
      {props.hasLabels && (
        <p className="small flex justify-between">
          <span>Unterricht</span>
          <span>noch {props.remainingMin} Min</span>
        </p>
      )}
      <div className="h-1.5 rounded-full bg-well-strong">
        <div
          className="h-full rounded-full bg-tone-mark"
          style={{ width: `${props.progressPct}%` }}
        />
      </div>
    </div>
  );
}

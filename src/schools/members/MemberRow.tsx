import { Ban, CalendarDays, Flag, UserCheck } from 'lucide-react';
import { type ReactNode, useState } from 'react';
import { useFeatureFlags } from '#/data/hooks/useFeatureFlags.ts';
import { type GroupMember, reportGroupMember } from '#/data/services/groupMemberService.ts';
import { useAppStore } from '#/data/store/store.ts';
import { Avatar } from '#/shell/kit/Avatar.tsx';
import { Button } from '#/shell/kit/Button.tsx';
import { useNudges } from '#/social/bar/useNudges.ts';
import type { RowAction } from '../groups/useRowAction.ts';
import { FriendRequestButton } from './FriendRequestButton.tsx';
import { MemberMessageField, ReportField } from './MemberFields.tsx';
import { MemberTimetable } from './MemberTimetable.tsx';
import { NudgeButton } from './NudgeButton.tsx';

export type MemberPanel = 'nudge' | 'timetable' | 'report';

interface MemberRowProps {
  member: GroupMember;
  groupId: string;
  isBlocked: boolean;
  isNudgeable: boolean;
  /** Its failures are shown above the list. */
  action: RowAction;
  isOpen: (panel: MemberPanel) => boolean;
  setOpen: (panel: MemberPanel, isOpen: boolean) => void;
  onToggleBlock: () => Promise<void>;
  onReported: () => void;
  /** The switches for this member's homework. */
  children: ReactNode;
}

export function MemberRow(props: MemberRowProps) {
  const { member, groupId, isBlocked, action, isOpen, setOpen } = props;
  const { userId } = member;
  const flags = useFeatureFlags();
  const isFriend = useAppStore((state) => state.friends.some((friend) => friend.userId === userId));
  const nudges = useNudges();
  const [nudgeText, setNudgeText] = useState('');
  const [isReported, setIsReported] = useState(false);

  /** The first press opens the field for a message; the second press sends the nudge. */
  async function pressNudge() {
    const isSending = isOpen('nudge');
    setOpen('nudge', !isSending);
    // A message that did not arrive is there again when the field opens the next time.
    if (isSending && (await nudges.nudge(userId, nudgeText))) setNudgeText('');
  }

  function discardNudge() {
    setNudgeText('');
    setOpen('nudge', false);
  }

  const report = (reason: string) =>
    action.run(`report ${userId}`, async () => {
      await reportGroupMember(groupId, userId, reason);
      setOpen('report', false);
      setIsReported(true);
      props.onReported();
    });

  return (
    <li className="group-member" aria-label={member.displayName}>
      <MemberName member={member}>
        {isFriend ? (
          <>
            <UserCheck aria-hidden="true" />
            Freund
          </>
        ) : (
          isReported && 'Gemeldet'
        )}
      </MemberName>
      <div className="group-member-actions">
        {flags.friends && !isFriend && !isBlocked && (
          <FriendRequestButton userId={userId} action={action} />
        )}
        {flags.nudge && isFriend && props.isNudgeable && (
          <NudgeButton state={nudges.stateOf(userId)} open={isOpen('nudge')} onClick={pressNudge} />
        )}
        {flags.scheduleShare && isFriend && (
          <Button
            size="sm"
            variant={isOpen('timetable') ? 'soft' : 'raised'}
            icon={<CalendarDays />}
            aria-pressed={isOpen('timetable')}
            onClick={() => setOpen('timetable', !isOpen('timetable'))}
          >
            Stundenplan
          </Button>
        )}
        <GuardButtons {...props} />
      </div>
      {props.children}
      {isOpen('nudge') && (
        <MemberMessageField
          label="Nachricht (optional) …"
          maxLength={160}
          value={nudgeText}
          onChange={setNudgeText}
          onSend={pressNudge}
          onClose={discardNudge}
        />
      )}
      {isFriend && <MemberTimetable member={member} open={isOpen('timetable')} />}
      {isOpen('report') && (
        <ReportField
          busy={action.busyId === `report ${userId}`}
          onSend={report}
          onClose={() => setOpen('report', false)}
        />
      )}
    </li>
  );
}

export function MemberName({ member, children }: { member: GroupMember; children: ReactNode }) {
  return (
    <div className="flex items-center gap-3">
      <Avatar name={member.displayName} avatarUrl={member.avatarUrl} />
      <div className="grow">
        <b className="title">{member.displayName}</b>
        {children && <span className="meta flex items-center gap-1 *:size-3.5">{children}</span>}
      </div>
    </div>
  );
}

/** The buttons to block and to report, which stand out less than the other buttons. */
function GuardButtons({
  member,
  isBlocked,
  action,
  isOpen,
  setOpen,
  onToggleBlock,
}: MemberRowProps) {
  const blockId = `block ${member.userId}`;
  return (
    <span className="group-member-guard">
      <Button
        size="sm"
        variant={isBlocked ? 'soft' : 'quiet'}
        icon={<Ban />}
        busy={action.busyId === blockId}
        onClick={() => action.run(blockId, onToggleBlock)}
      >
        {isBlocked ? 'Entblocken' : 'Blockieren'}
      </Button>
      <Button
        size="sm"
        variant={isOpen('report') ? 'soft' : 'quiet'}
        icon={<Flag />}
        aria-pressed={isOpen('report')}
        onClick={() => setOpen('report', !isOpen('report'))}
      >
        Melden
      </Button>
    </span>
  );
}

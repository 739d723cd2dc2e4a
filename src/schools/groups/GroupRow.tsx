import { Backpack, Users } from 'lucide-react';
import { useState } from 'react';
import type { Group } from '#/data/services/groupService.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { classNames } from '#/shell/kit/classNames.ts';
import { GroupMembersList } from '../members/GroupMembersList.tsx';
import { CourseTile } from './CourseTile.tsx';
import { courseTitleAndMeta } from './groupTexts.ts';

interface GroupRowProps {
  group: Group;
  periodId: string;
  busy: boolean;
  /** Absent in a past period. */
  onLeave?: () => void;
  onReported: () => void;
}

/** A class or course of the pupil, with its members folded away below it. */
export function GroupRow({ group, periodId, busy, onLeave, onReported }: GroupRowProps) {
  const [showsMembers, setShowsMembers] = useState(false);
  const { title, meta } = courseTitleAndMeta(group);

  return (
    <div>
      <div className={classNames('row', onLeave && group.kind === 'kurs' && 'group-row-tall')}>
        {group.kind === 'kurs' ? (
          <CourseTile course={group} />
        ) : (
          <span className="tile bg-accent bg-none text-on-accent">
            <Backpack aria-hidden="true" />
          </span>
        )}
        <div className="grow">
          <b>{title}</b>
          <small>{meta.join(' · ')}</small>
        </div>
        <Button
          size="sm"
          variant={showsMembers ? 'primary' : 'plain'}
          icon={<Users />}
          title="Mitglieder"
          aria-label={`Mitglieder von ${title}`}
          aria-expanded={showsMembers}
          onClick={() => setShowsMembers(!showsMembers)}
        />
        {onLeave && (
          <Button size="sm" aria-label={`${title} verlassen`} busy={busy} onClick={onLeave}>
            Verlassen
          </Button>
        )}
      </div>
      {/* A new key loads the members again after somebody was let in. */}
      {showsMembers && (
        <GroupMembersList
          key={group.memberCount}
          group={group}
          periodId={periodId}
          onReported={onReported}
        />
      )}
    </div>
  );
}

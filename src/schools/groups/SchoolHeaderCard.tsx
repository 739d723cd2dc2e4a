import { ArrowLeftRight, LogOut, School as SchoolIcon } from 'lucide-react';
import { type School, schoolLocation } from '#/data/services/schoolService.ts';
import { askToConfirm, type Question } from '#/shell/kit/askToConfirm.tsx';
import { Badge } from '#/shell/kit/Badge.tsx';
import { Button } from '#/shell/kit/Button.tsx';
import { Card } from '#/shell/kit/Card.tsx';
import { Tile } from '#/shell/kit/Tile.tsx';
import { memberCountText } from './groupTexts.ts';

interface SchoolHeaderCardProps {
  school: School | null;
  memberCount: number;
  busy: boolean;
  /** Leaves the school and shows the picker. Absent in a past period. */
  onLeave?: () => void;
}

const CHANGE_QUESTION: Question = {
  title: 'Möchtest du die Schule wirklich wechseln?',
  text: 'Deine Klasse und deine Kurse wählst du an der neuen Schule neu.',
  confirmLabel: 'Wechseln',
};

const LEAVE_QUESTION: Question = {
  title: 'Möchtest du diese Schule wirklich verlassen?',
  text: 'Du verlässt dann auch deine Klasse und deine Kurse.',
  confirmLabel: 'Verlassen',
  danger: true,
};

export function SchoolHeaderCard({ school, memberCount, busy, onLeave }: SchoolHeaderCardProps) {
  const members = memberCount > 0 ? memberCountText(memberCount) : 'Schule aktiv';

  async function leaveAfter(question: Question) {
    if (await askToConfirm(question)) onLeave?.();
  }

  return (
    <Card className="grid grid-cols-[auto_minmax(0,1fr)] items-center gap-3.5 @min-[700px]:grid-cols-[auto_minmax(0,1fr)_auto]">
      <Tile size="lg" soft tone="var(--theme-primary)">
        <SchoolIcon aria-hidden="true" />
      </Tile>
      <div>
        <div className="mb-0.5 flex flex-wrap items-center gap-x-2">
          <h2 className="wrap-anywhere font-bold text-xl">{school?.name ?? 'Deine Schule'}</h2>
          {school?.approved === false && (
            <Badge tone="var(--hue-amber)">
              {school.isOwnProposal ? 'Dein Vorschlag' : 'Vorschlag'}
            </Badge>
          )}
        </div>
        <p className="small">
          {[school && schoolLocation(school), members].filter(Boolean).join(' · ')}
        </p>
      </div>
      {onLeave && (
        <div className="col-span-full grid grid-cols-2 gap-2 @min-[700px]:col-auto">
          <Button
            size="sm"
            icon={<ArrowLeftRight />}
            title="Schule wechseln"
            busy={busy}
            onClick={() => leaveAfter(CHANGE_QUESTION)}
          >
            Wechseln
          </Button>
          <Button
            size="sm"
            icon={<LogOut />}
            title="Schule verlassen"
            disabled={busy}
            onClick={() => leaveAfter(LEAVE_QUESTION)}
          >
            Verlassen
          </Button>
        </div>
      )}
    </Card>
  );
}

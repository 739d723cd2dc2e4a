import { ArrowLeftRight, LogOut, School as SchoolIcon } from 'lucide-react';
import { type School, schoolLocation } from '#/data/services/schoolService.ts';
import { askToConfirm } from '#/shell/kit/askToConfirm.tsx';
import { Badge } from '#/shell/kit/Badge.tsx';
import { Button } from '#/shell/kit/Button.tsx';
import { Card } from '#/shell/kit/Card.tsx';
import { Tile } from '#/shell/kit/Tile.tsx';
import { memberCountText } from './groupTexts.ts';

interface SchoolHeaderCardProps {
  school: School | null;
  memberCount: number;
  busy: boolean;
  /** Asks whether to change, leaves the school and shows the picker. Absent in a past period. */
  onChangeSchool?: () => void;
}

export function SchoolHeaderCard({
  school,
  memberCount,
  busy,
  onChangeSchool,
}: SchoolHeaderCardProps) {
  const members = memberCount > 0 ? memberCountText(memberCount) : 'Schule aktiv';

  async function leave() {
    const isSure = await askToConfirm({
      title: 'Möchtest du diese Schule wirklich verlassen?',
      text: 'Alle Klassen- und Kursbeitritte dieser Schulperiode werden getrennt.',
      confirmLabel: 'Verlassen',
      danger: true,
    });
    // `onChangeSchool` asks a second question of its own.
    if (isSure) onChangeSchool?.();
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
      {onChangeSchool && (
        <div className="col-span-full grid grid-cols-2 gap-2 @min-[700px]:col-auto">
          <Button
            size="sm"
            icon={<ArrowLeftRight />}
            title="Schule wechseln"
            busy={busy}
            onClick={onChangeSchool}
          >
            Wechseln
          </Button>
          <Button
            size="sm"
            icon={<LogOut />}
            title="Schule verlassen"
            disabled={busy}
            onClick={leave}
          >
            Verlassen
          </Button>
        </div>
      )}
    </Card>
  );
}

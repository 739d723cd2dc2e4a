import { Badge } from '#/shell/kit/Badge.tsx';
import { FormField } from '#/shell/kit/FormField.tsx';
import { SettingsSwitch } from '#/shell/kit/SettingsRow.tsx';
import { useAbitur, useChangeAbitur } from '../choices/useAbitur.ts';
import { type BllRole, bllRole } from '../parts/bllRole.ts';
import { PointsSelect } from './PointsSelect.tsx';

const TITLE = 'Besondere Lernleistung (BLL) Simulator';

const HINTS: Record<BllRole, string> = {
  'fifth-exam': 'Zählt als 5. Prüfungsfach (4× Wertung aller 5 Prüfungen statt 5×)',
  'replaces-exam': 'Ersetzt eine deiner 5 Prüfungen (4× Wertung)',
  none: 'Wird für dein Bundesland hier nicht eingerechnet',
};

export function SpecialAchievementBlock() {
  const view = useAbitur();
  const { abitur, result } = view;
  const change = useChangeAbitur();
  return (
    <div className="grid gap-3 rounded-md bg-accent-soft p-4">
      <SettingsSwitch
        className="p-0"
        label={TITLE}
        hint={HINTS[bllRole(view)]}
        checked={abitur.bllEnabled}
        onChange={() => void change(({ bllEnabled }) => ({ bllEnabled: !bllEnabled }))}
      />
      {abitur.bllEnabled && (
        <FormField label="BLL Punktzahl (0–15):">
          <div className="flex max-w-sm items-center gap-3">
            <PointsSelect
              value={abitur.bllPoints}
              onChange={(bllPoints) => void change(() => ({ bllPoints }))}
              emptyLabel={
                result.bllExamDetail?.points
                  ? `Auto (Schnitt: ${result.bllExamDetail.points} P)`
                  : 'Auto (Schnitt)'
              }
              tone="var(--hue-amber)"
            />
            {result.bllAdvantage !== undefined && <Advantage points={result.bllAdvantage} />}
          </div>
        </FormField>
      )}
    </div>
  );
}

function Advantage({ points }: { points: number }) {
  if (points > 0) return <Badge tone="var(--hue-emerald)">+{points} P Vorteil</Badge>;
  if (points < 0) return <Badge tone="var(--hue-rose)">{points} P Nachteil</Badge>;
  return <Badge tone="var(--hue-grey)">±0 P</Badge>;
}

import '../entry/gradeEntry.css';
import { Scale, X } from 'lucide-react';
import { memo } from 'react';
import type { Subject } from '#/data/model/records.ts';
import { gradeWeightText } from '#/data/subjects/gradingProfiles.ts';
import { isMotionReduced } from '#/shell/hooks/reducedMotion.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { type ChipItem, ChipRow } from '#/shell/kit/ChipRow.tsx';
import { FormField } from '#/shell/kit/FormField.tsx';
import { GradeBadge } from '#/shell/kit/GradeBadge.tsx';
import { GradePad } from '../entry/GradePad.tsx';
import { chipOfGradeKind } from '../entry/gradeKindChips.ts';
import { isLargeGradeKind } from '../rules/gradeKinds.ts';
import type { GradingSettings } from '../rules/gradingRules.ts';
import type { WhatIfRow } from './whatIfRows.ts';

interface WhatIfGradeRowProps {
  row: WhatIfRow;
  subject: Subject;
  config: GradingSettings;
  /** The kinds to choose from. */
  kinds: ChipItem[];
  onChange: (id: string, fields: Partial<WhatIfRow>) => void;
  onRemove: (id: string) => void;
}

export const WhatIfGradeRow = memo(function WhatIfGradeRow(props: WhatIfGradeRowProps) {
  const { row, subject, config, kinds, onChange, onRemove } = props;
  const { system } = subject;
  const weightHint = gradeWeightText(subject, isLargeGradeKind(row.kind, config));
  const removeLabel = row.pendingGradeId ? 'Aus Rechner entfernen' : 'Löschen';

  return (
    <fieldset
      className="what-if-row"
      aria-label={row.label}
      ref={row.pendingGradeId ? null : bringIntoView}
    >
      <div className="flex items-center gap-2.5">
        <GradeBadge value={row.value} system={system} />
        <div className="grow">
          <input
            aria-label="Bezeichnung"
            placeholder="Bezeichnung"
            value={row.label}
            onChange={(event) => onChange(row.id, { label: event.target.value })}
          />
          {weightHint && (
            <p className="small flex items-center gap-1.25">
              <Scale className="size-3.25" aria-hidden="true" />
              {weightHint}
            </p>
          )}
        </div>
        <Button
          size="sm"
          variant="quiet"
          icon={<X aria-hidden="true" />}
          title={removeLabel}
          onClick={() => onRemove(row.id)}
        />
      </div>
      <FormField label="Notenart">
        <ChipRow
          items={kinds}
          value={chipOfGradeKind(row.kind, config)}
          onChange={(kind) => onChange(row.id, { kind })}
        />
      </FormField>
      <FormField label="Note">
        <GradePad
          system={system}
          value={row.value}
          onChange={(value) => onChange(row.id, { value })}
        />
      </FormField>
    </fieldset>
  );
});

/** A row that the pupil added is the last one, which on a phone is often out of sight. */
function bringIntoView(row: HTMLElement | null): void {
  row?.scrollIntoView({ block: 'nearest', behavior: isMotionReduced() ? 'instant' : 'smooth' });
}

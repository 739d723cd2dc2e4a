import { ChevronDown } from 'lucide-react';
import { useMemo } from 'react';
import type { RegionalInput } from '../engine/abiturInput.ts';
import { computeVocationalDiplomaPart } from '../engine/vocationalDiploma.ts';
import { formatTenth } from '../parts/display.ts';

export function VocationalDiploma({ input }: { input: RegionalInput }) {
  const diploma = useMemo(() => computeVocationalDiplomaPart(input), [input]);
  if (!diploma) return null;

  return (
    <details className="vocational-diploma">
      <summary>
        <span className="flex grow flex-wrap justify-between gap-x-3">
          Fachhochschulreife (schulischer Teil)
          <span className="num text-second">
            {diploma.passed ? `Note ${formatTenth(diploma.grade)}` : 'Noch nicht erreicht'} (
            {diploma.totalPoints}/285 P)
          </span>
        </span>
        <ChevronDown />
      </summary>
      <dl className="well num">
        <dt>Gewertete Halbjahre:</dt>
        <dd>{diploma.termsLabel}</dd>
        <dt>LK-Bereich (4 Kurse × 2):</dt>
        <dd>{diploma.lkPoints} / 120 P</dd>
        <dt>GK-Bereich (11 Kurse × 1):</dt>
        <dd>{diploma.gkPoints} / 165 P</dd>
      </dl>
      <p className="small my-2">
        15 Kurse nach bundeseinheitlicher KMK-Formel (mind. 95 P zum Bestehen:{' '}
        {diploma.passed ? (
          <b className="good">✓ bestanden</b>
        ) : (
          <b className="bad">✗ nicht erreicht</b>
        )}
        ). {diploma.warnings.join(' ')}
      </p>
    </details>
  );
}

import { ArrowUp, Ban, Calculator, Scale } from 'lucide-react';
import { useState } from 'react';
import { Badge } from '#/shell/kit/Badge.tsx';
import { Card } from '#/shell/kit/Card.tsx';
import { SectionHeader } from '#/shell/kit/SectionHeader.tsx';
import { TabSwitch } from '#/shell/kit/TabSwitch.tsx';
import { ExplainerTile } from './ExplainerTile.tsx';
import { type FormulaVariant, HALF_YEAR_FORMULA_VARIANTS } from './formulaVariants.ts';

const TABS = HALF_YEAR_FORMULA_VARIANTS.map(({ label, subLabel }, index) => ({
  value: index,
  label: (
    <>
      {label}
      <small className="block font-medium text-muted text-xs">{subLabel}</small>
    </>
  ),
}));

export function HalfYearFormulaCard() {
  const [index, setIndex] = useState(0);
  const variant = HALF_YEAR_FORMULA_VARIANTS[index];
  return (
    <Card className="grid grid-cols-1 gap-4">
      <SectionHeader
        icon={<Calculator />}
        title="So wird deine Halbjahresleistung berechnet"
        className="mb-0 flex-wrap [&>h2]:basis-56 [&>h2]:whitespace-normal"
        right={<Badge>BayGSO § 29</Badge>}
      />
      <p className="small">
        In der bayerischen Oberstufe wird in jedem Fach am Ende des Halbjahres eine ganzzahlige
        Endpunktzahl (0 bis 15 Punkte) gebildet. Sie geht direkt in dein Zeugnis und in Block I des
        Abiturs ein.
      </p>
      <TabSwitch
        className="grid grid-cols-2 sm:grid-cols-4 [&>button]:py-1.5"
        layoutId="formula-variant"
        options={TABS}
        value={index}
        onChange={setIndex}
      />
      <VariantPanel key={variant.id} variant={variant} />
      <div className="flex flex-wrap gap-2">
        <ExplainerTile tone="var(--hue-grey)" icon={<ArrowUp />} title="Kaufmännische Rundung">
          <p>
            Ab der Nachkommastelle <b>,50</b> wird aufgerundet. Aus 12,50 P werden 13 P; 12,49 P
            ergeben 12 P.
          </p>
        </ExplainerTile>
        <ExplainerTile tone="var(--hue-amber)" icon={<Scale />} title="Pädagogischer Spielraum">
          <p>
            Bei exakt <b>,50</b> entscheidet nach § 29 Abs. 2 Satz 6 BayGSO die Lehrkraft nach
            Gesamtleistungsstand über die Note.
          </p>
        </ExplainerTile>
        <ExplainerTile tone="var(--hue-rose)" icon={<Ban />} title="Aufrundungsverbot">
          <p>
            Rechnerisch unter 1,0 P darf nach § 29 Abs. 2 Satz 5 <b>nie auf 1 Punkt</b> aufgerundet
            werden. Es bleibt bei 0 Punkten.
          </p>
        </ExplainerTile>
      </div>
    </Card>
  );
}

function VariantPanel({ variant }: { variant: FormulaVariant }) {
  const { fraction } = variant;
  return (
    <div className="well arrives grid gap-4 p-4" role="tabpanel" aria-label={variant.label}>
      <p className="small flex flex-wrap justify-between gap-x-4">
        <b className="text-accent-text">{variant.caption}</b>
        {variant.scope}
      </p>
      <p className="flex flex-wrap items-center justify-center gap-x-3 gap-y-2 text-center font-semibold text-strong">
        {variant.lead}
        {fraction && (
          <span className="flex items-center gap-3">
            <span className="grid gap-1">
              <span className="border-current border-b-2 pb-1">
                <span className="inline-block">{fraction.summands[0]}</span>{' '}
                <span className="inline-block">+ {fraction.summands[1]}</span>
              </span>
              <span className="vh">geteilt durch</span>
              {fraction.divisor}
            </span>
          </span>
        )}
      </p>
      {variant.note && <p className="small text-center">{variant.note}</p>}
      <div className="grid gap-1 border-line border-t pt-3 text-sm">
        <span className="caps">Beispielrechnung</span>
        <span>{variant.example}</span>
        <span>
          {variant.resultLabel} <b className="good">{variant.result}</b>
        </span>
      </div>
    </div>
  );
}

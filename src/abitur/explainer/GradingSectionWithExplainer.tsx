import { ArrowRight, Sigma } from 'lucide-react';
import { useCallback } from 'react';
import { useSearchParams } from 'react-router';
import { useActiveSchoolYear } from '#/data/hooks/useActiveSchoolYear.ts';
import { useAppStore } from '#/data/store/store.ts';
import { GradingSettingsSection } from '#/grades/settings/GradingSettingsSection.tsx';
import { Badge } from '#/shell/kit/Badge.tsx';
import { Card } from '#/shell/kit/Card.tsx';
import { useBackHandler } from '#/shell/layers/useBackHandler.ts';
import { abiturRuleSetFor } from '../engine/ruleSets.ts';
import { HalfYearFormulaExplainer } from './HalfYearFormulaExplainer.tsx';

/** Back closes an open dialog first, then the explainer, then the section of the settings. */
const BACK_PRIORITY = 15;

/** The section "Notenberechnung", which links to the explainer where its rules apply. */
export function GradingSectionWithExplainer() {
  const isUpperSchool = Boolean(useActiveSchoolYear()?.oberstufe);
  const subdivision = useAppStore((state) => state.settings?.region?.subdivision);
  const [query, setQuery] = useSearchParams();
  const { legalBasis, isExplained = false } = abiturRuleSetFor(subdivision);
  const hasExplainer = isUpperSchool && isExplained;
  const isExplaining = hasExplainer && query.get('view') === 'explainer';

  const close = useCallback(() => {
    setQuery(([...entries]) => entries.filter(([key]) => key !== 'view'), { replace: true });
  }, [setQuery]);
  useBackHandler(close, isExplaining, BACK_PRIORITY);

  if (isExplaining) return <HalfYearFormulaExplainer onBack={close} />;
  if (!hasExplainer) return <GradingSettingsSection />;

  const open = () => setQuery({ ...Object.fromEntries(query), view: 'explainer' });
  return (
    <GradingSettingsSection
      explainerLink={<ExplainerLink legalBasis={legalBasis} onOpen={open} />}
    />
  );
}

function ExplainerLink({ legalBasis, onOpen }: { legalBasis: string; onOpen: () => void }) {
  return (
    <Card hoverable className="flex items-center gap-3" onClick={onOpen}>
      <span className="chipicon">
        <Sigma />
      </span>
      <span className="grow">
        <span className="mb-1 flex flex-wrap items-center gap-x-2 gap-y-1">
          <b className="title">Berechnungsformeln & Rundungsregeln</b>
          <Badge>{legalBasis}</Badge>
        </span>
        <span className="meta">
          Wie aus deinen Noten die Halbjahresleistungen und die Abiturnote werden
        </span>
      </span>
      <span className="flex items-center gap-1.5 font-semibold text-accent-text text-sm">
        <span className="max-sm:hidden">Ansehen</span>
        <ArrowRight />
      </span>
    </Card>
  );
}

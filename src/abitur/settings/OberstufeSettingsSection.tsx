import '../parts/parts.css';
import { BookPlus, GraduationCap, Info, TriangleAlert } from 'lucide-react';
import { Link } from 'react-router';
import { useActiveSchoolYear } from '#/data/hooks/useActiveSchoolYear.ts';
import { Card } from '#/shell/kit/Card.tsx';
import { EmptyCard } from '#/shell/kit/EmptyState.tsx';
import { useAbitur } from '../choices/useAbitur.ts';
import { abiturYearText } from '../parts/display.ts';
import { UnconfirmedRules } from '../parts/UnconfirmedRules.tsx';
import { AdvancedCountNotice } from '../wizard/AdvancedCountNotice.tsx';
import { AbiturExamsCard } from './AbiturExamsCard.tsx';
import { HalfYearsCard } from './HalfYearsCard.tsx';
import { TargetCard } from './TargetCard.tsx';

/** Every choice for the Abitur, stored as it is made. */
export function OberstufeSettingsSection() {
  const year = useActiveSchoolYear();
  if (year?.oberstufe) return <AbiturCards />;
  return (
    <EmptyCard
      icon={<GraduationCap />}
      title="Kein Oberstufen-Schuljahr aktiv"
      description="Wechsle in ein Oberstufen-Schuljahr, um die Abitur-Einstellungen zu bearbeiten."
      action={
        <Link className="btn soft" to="/einstellungen?section=schoolyears">
          Schuljahr wählen
        </Link>
      }
    />
  );
}

function AbiturCards() {
  const view = useAbitur();
  const { subjects, calculator, examCount, result, plan } = view;
  const multiplier = result.examMultiplier;
  return (
    <div className="stack">
      <TargetCard plan={plan} />
      {subjects.length > 0 ? (
        <>
          <AbiturExamsCard multiplier={multiplier} />
          <HalfYearsCard />
          <AdvancedCountNotice />
        </>
      ) : (
        <NoSubjects />
      )}
      {subjects.length > 0 && result.warnings.length > 0 && (
        <Card tone="var(--hue-amber)" className="grid gap-2.5">
          {result.warnings.map((warning) => (
            <p key={warning} className="flex gap-3 text-sm">
              <TriangleAlert className="size-4.5 flex-none text-tone-text" />
              {warning}
            </p>
          ))}
        </Card>
      )}
      <Card className="small flex gap-3">
        <Info className="size-4.5 flex-none" />
        <div className="grid gap-2">
          <p>
            <b>
              {result.stateName}, {abiturYearText(view)} ({result.legalBasis}):
            </b>{' '}
            Block I = bis zu {calculator.maxEingebracht} eingebrachte Halbjahresleistungen (Abitur-
            & Pflichtfächer komplett, Rest automatisch punktoptimiert aufgefüllt; max. 600 P), Block
            II = {examCount} Abiturprüfungen{result.bllEnabled && ' und BLL'} × {multiplier} (max.
            300 P), Gesamt max. 900 P → Note 1,0–4,0 nach amtlicher KMK-Notentabelle. Orientierung,
            keine amtliche Berechnung.
          </p>
          <UnconfirmedRules />
        </div>
      </Card>
    </div>
  );
}

function NoSubjects() {
  return (
    <EmptyCard
      icon={<BookPlus />}
      title="Noch keine Fächer"
      description="Leg deine Fächer an, dann wählst du hier deine Abiturfächer."
      action={
        <Link className="btn primary" to="/einstellungen?section=subjects">
          Fächer anlegen
        </Link>
      }
    />
  );
}

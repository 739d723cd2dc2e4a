import { ArrowUp, Flag, GraduationCap, Plus, Repeat, RotateCcw } from 'lucide-react';
import type { ReactNode } from 'react';
import { useAppStore } from '#/data/store/store.ts';
import { yearsStartingIn } from '#/data/years/schoolYears.ts';
import { Notice } from '#/shell/kit/Notice.tsx';
import { SetupOption } from '#/shell/setup/SetupOption.tsx';
import { Marked, SetupScreen, SetupSecondaryButton } from '#/shell/setup/SetupScreen.tsx';
import { isUpperSchool } from '../../yearSetup/yearAnswers.ts';
import { type RepeatVariant, type TransitionMode, withTransition } from '../newYearAnswers.ts';
import type { YearWizard } from '../useYearWizard.ts';

interface Transition {
  title: string;
  sub: string;
  icon: ReactNode;
  mode: TransitionMode;
  variant?: RepeatVariant;
}

const AFTER_REGULAR_YEAR: Transition[] = [
  {
    title: 'Aufsteigen',
    sub: 'Die nächste Jahrgangsstufe wird vorgeschlagen.',
    icon: <ArrowUp />,
    mode: 'promote',
  },
  {
    title: 'Wiederholen',
    sub: 'Die Jahrgangsstufe wird neu gewählt.',
    icon: <Repeat />,
    mode: 'repeat',
  },
  {
    title: 'In die Oberstufe',
    sub: 'Keine bisherige Klasse wird übernommen.',
    icon: <GraduationCap />,
    mode: 'upper',
  },
];

function afterUpperSchool([first, second] = [12, 13]): Transition[] {
  return [
    {
      title: `Nur Klasse ${second} wiederholen`,
      sub: `Noten aus ${first}/1 & ${first}/2 werden übernommen. Klasse ${second} startet neu.`,
      icon: <Repeat />,
      mode: 'repeat',
      variant: 'q2-only',
    },
    {
      title: `Ganze Oberstufe ab ${first} wiederholen`,
      sub: 'Alle vier Halbjahre starten leer.',
      icon: <RotateCcw />,
      mode: 'repeat',
      variant: 'full',
    },
  ];
}

export function YearTransitionStep(wizard: YearWizard) {
  const { activeYear, answers, chooseMode, putOff, saving, error } = wizard;
  const isBeforeUpperSchool = isUpperSchool(withTransition(answers, activeYear, 'upper'));
  const isLastClass = withTransition(answers, activeYear, 'promote').gradeLevel === null;
  const transitions = activeYear?.oberstufe
    ? afterUpperSchool(activeYear.oberstufeJahrgaenge)
    : AFTER_REGULAR_YEAR.filter(({ mode }) => mode !== 'upper' || isBeforeUpperSchool);
  return (
    <SetupScreen
      title={
        <>
          Wie geht es nach {activeYear?.name || 'dem aktuellen Schuljahr'} <Marked>weiter</Marked>?
        </>
      }
      sub="Die Auswahl ist nur ein Vorschlag. Klasse und Kurse werden erst beim Fertigstellen geändert."
      footer={
        putOff && (
          <SetupSecondaryButton onClick={putOff.run} disabled={saving}>
            {putOff.label}
          </SetupSecondaryButton>
        )
      }
    >
      {transitions.map(({ mode, variant, sub, ...look }) => (
        <SetupOption
          key={look.title}
          {...look}
          sub={mode === 'promote' && isLastClass ? 'Schule und Klasse wählst du neu.' : sub}
          disabled={saving}
          onClick={() => chooseMode(mode, variant)}
        />
      ))}
      <SetupOption
        title="Schule beendet"
        sub="Stoppt nur die Aufforderung; deine Daten bleiben erhalten."
        icon={<Flag />}
        disabled={saving}
        onClick={wizard.finishSchool}
      />
      <MatchingYears {...wizard} />
      {error && <Notice>{error}</Notice>}
      <div className="mt-3">
        <SetupOption
          title="Zusätzliches oder anderes Schuljahr anlegen"
          icon={<Plus />}
          disabled={saving}
          onClick={() => chooseMode('extra')}
        />
      </div>
    </SetupScreen>
  );
}

function MatchingYears({ activeYear, answers, saving, chooseExisting }: YearWizard) {
  const years = useAppStore((state) => state.schoolYears);
  const matchingYears = yearsStartingIn(years, answers.startYear).filter(
    ({ id }) => id !== activeYear?.id,
  );
  if (matchingYears.length === 0) return null;
  return (
    <>
      <h2 className="caps mt-4">Schon passend angelegt</h2>
      {matchingYears.map((year) => (
        <SetupOption
          key={year.id}
          title={year.name}
          sub="Auswählen"
          disabled={saving}
          onClick={() => chooseExisting(year)}
        />
      ))}
    </>
  );
}

import { now } from '#/data/base/clock.ts';
import {
  classNumber,
  gradeLevelShortLabel,
  isRealschuleAbschlussYear,
  isVorklasse,
  yearGroupLabel,
} from '#/data/model/schoolConstants.ts';
import { needsUpperSchoolQuestion, offeredGradeLevels } from '#/data/years/schoolSetup.ts';
import { schoolYearLabel } from '#/data/years/schoolYears.ts';
import { SetupOption, SetupTile } from '#/shell/setup/SetupOption.tsx';
import {
  bringIntoView,
  Marked,
  SetupFooter,
  SetupScreen,
  SetupSecondaryButton,
} from '#/shell/setup/SetupScreen.tsx';
import { useAutoAdvance } from '#/shell/setup/useAutoAdvance.ts';
import { withAbiturYear, withGrade } from '../yearAnswers.ts';
import type { YearSetup } from '../yearSteps.ts';

/** Pupils of the upper school are asked, too: half-years and courses depend on the grade level. */
export function GradeStep(setup: YearSetup) {
  const { answers, change, next, askSchool, asksFinalYear } = setup;
  const { gradeLevel, schoolType, region, startYear } = answers;
  const advance = useAutoAdvance(next);
  const levels = offeredGradeLevels(schoolType, region);
  const mayHaveExams = (level: number | null) =>
    asksFinalYear && isRealschuleAbschlussYear(schoolType, level, region);
  const isCountedAnew = classNumber(levels[0], schoolType, region) !== levels[0];
  const isAhead = now() < new Date(startYear, 8, 1).getTime();

  function choose(level: number) {
    change((current) => withGrade(current, level));
    if (!needsUpperSchoolQuestion(region, level, schoolType) && !mayHaveExams(level)) advance();
  }

  return (
    <SetupScreen
      title={
        <>
          In welcher <Marked>{isCountedAnew ? 'Klasse' : 'Stufe'}</Marked> bist du?
        </>
      }
      sub="Daraus erkennen wir, wie deine Noten zählen."
      footer={
        gradeLevel !== null && (
          <SetupFooter
            next={next}
            extra={
              askSchool && (
                <SetupSecondaryButton onClick={askSchool}>
                  Ich wechsle die Schule
                </SetupSecondaryButton>
              )
            }
          />
        )
      }
    >
      <div className="grid grid-cols-4 gap-2.5">
        {levels.map((level) => (
          <SetupTile
            key={level}
            selected={level === gradeLevel}
            label={yearGroupLabel(level, schoolType, region)}
            onClick={() => choose(level)}
          >
            {gradeLevelShortLabel(level, schoolType, region)}
          </SetupTile>
        ))}
      </div>
      <p className="small on-page mt-1">
        {levels.some((level) => isVorklasse(schoolType, level)) && 'VK = Vorklasse. '}
        {region.country === 'AT' &&
          !isCountedAnew &&
          'Gezählt ab der Volksschule: Die 1. Klasse einer HTL oder HAK ist Stufe 9. '}
        {isAhead && `Gemeint ist das Schuljahr ${schoolYearLabel(startYear)}.`}
      </p>
      {needsUpperSchoolQuestion(region, gradeLevel, schoolType) && (
        <AbiturYearQuestion {...setup} />
      )}
      {mayHaveExams(gradeLevel) && (
        <SetupOption
          title="Abschlussjahr · Mittlere Reife"
          sub="Realschule, 10. Klasse: Die Noten-Seite bekommt einen Rechner für deinen Abschluss."
          selected={answers.isFinalYear}
          onClick={() => change((current) => ({ ...current, isFinalYear: !current.isFinalYear }))}
        />
      )}
    </SetupScreen>
  );
}

function AbiturYearQuestion({ answers: { oberG8 }, change }: YearSetup) {
  const choose = (isG8: boolean) => change((current) => withAbiturYear(current, isG8));
  return (
    <>
      <div className="on-page">
        <h2 className="mt-4 font-bold text-xl">Wann machst du Abitur?</h2>
        <p className="mt-1 mb-1.5 text-second">Die Halbjahre der Qualifikationsphase zählen.</p>
      </div>
      <div
        ref={bringIntoView}
        className="grid gap-2"
        role="radiogroup"
        aria-label="Wann machst du Abitur?"
      >
        <SetupOption
          radio
          title="Nach der 13. Klasse"
          sub="G9 · Qualifikationsphase in 12 und 13"
          selected={!oberG8}
          onClick={() => choose(false)}
        />
        <SetupOption
          radio
          title="Nach der 12. Klasse"
          sub="G8 · Qualifikationsphase in 11 und 12"
          selected={oberG8}
          onClick={() => choose(true)}
        />
      </div>
    </>
  );
}

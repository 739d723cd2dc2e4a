import type { Region, SchoolType } from '#/data/model/records.ts';
import { gradeLevelShortLabel } from '#/data/model/schoolConstants.ts';
import { needsUpperSchoolQuestion } from '#/data/years/schoolSetup.ts';
import { SetupOption, SetupTile } from '#/shell/setup/SetupOption.tsx';
import { bringIntoView, Marked, SetupFooter, SetupScreen } from '#/shell/setup/SetupScreen.tsx';
import { useAutoAdvance } from '#/shell/setup/useAutoAdvance.ts';
import { offeredGradeLevels } from '../answers/answers.ts';

export interface GradeStepProps {
  grade: number | null;
  schoolType: SchoolType | null;
  region: Region;
  /** The Abitur comes after grade 12. */
  oberG8: boolean;
  onGrade: (level: number) => void;
  onAbiturYear: (g8: boolean) => void;
  next: () => void;
}

export function GradeStep(props: GradeStepProps) {
  const { grade, schoolType, region, next } = props;
  const advance = useAutoAdvance(next);
  const levels = offeredGradeLevels(schoolType, region);
  const labels = levels.map((level) => gradeLevelShortLabel(level, schoolType));

  function choose(level: number) {
    props.onGrade(level);
    if (!needsUpperSchoolQuestion(region, level, schoolType)) advance();
  }

  return (
    <SetupScreen
      title={
        <>
          In welcher <Marked>Stufe</Marked> bist du?
        </>
      }
      sub="Daraus erkennen wir, wie deine Noten zählen."
      footer={grade !== null && <SetupFooter next={next} />}
    >
      <div className="stiles">
        {levels.map((level, index) => (
          <SetupTile
            key={level}
            selected={level === grade}
            label={TILE_NAMES[labels[index]] ?? `Stufe ${level}`}
            onClick={() => choose(level)}
          >
            {labels[index]}
          </SetupTile>
        ))}
      </div>
      <p className="legend on-page">
        {labels.includes('Q') && 'Q = Oberstufe (Qualifikationsphase). '}
        {labels.includes('VK') && 'VK = Vorklasse.'}
      </p>
      {needsUpperSchoolQuestion(region, grade, schoolType) && <AbiturYearQuestion {...props} />}
    </SetupScreen>
  );
}

/** What a screen reader says for the tiles without a number. */
const TILE_NAMES: Record<string, string | undefined> = { Q: 'Oberstufe', VK: 'Vorklasse' };

function AbiturYearQuestion({ oberG8, onAbiturYear }: GradeStepProps) {
  return (
    <>
      <div className="on-page">
        <h2 className="subhead">Wann machst du Abitur?</h2>
        <p>Ab der Oberstufe zählen Punkte 0–15.</p>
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
          sub="G9 · Oberstufe in 12 und 13"
          selected={!oberG8}
          onClick={() => onAbiturYear(false)}
        />
        <SetupOption
          radio
          title="Nach der 12. Klasse"
          sub="G8 · Oberstufe in 11 und 12"
          selected={oberG8}
          onClick={() => onAbiturYear(true)}
        />
      </div>
    </>
  );
}

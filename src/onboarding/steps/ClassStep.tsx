import type { SchoolType } from '#/data/model/records.ts';
import { gradeLevelShortLabel } from '#/data/model/schoolConstants.ts';
import { KLASSEN_BUCHSTABEN } from '#/data/services/groupJoinService.ts';
import { SetupOption, SetupTile } from '#/shell/setup/SetupOption.tsx';
import { Marked, SetupFooter, SetupScreen } from '#/shell/setup/SetupScreen.tsx';
import { useAutoAdvance } from '#/shell/setup/useAutoAdvance.ts';
import type { SchoolMode } from '../answers/answers.ts';

export interface ClassStepProps {
  grade: number | null;
  schoolType: SchoolType | null;
  mode: SchoolMode | null;
  classLetter: string | null;
  /** Empty for a class without a letter, null for no class. */
  onLetter: (letter: string | null) => void;
  next: () => void;
}

export function ClassStep({
  grade,
  schoolType,
  mode,
  classLetter,
  onLetter,
  next,
}: ClassStepProps) {
  const advance = useAutoAdvance(next);
  const prefix = grade === null ? '' : gradeLevelShortLabel(grade, schoolType);
  const chosen = mode === 'class' ? classLetter : null;

  function choose(letter: string | null) {
    onLetter(letter);
    advance();
  }

  return (
    <SetupScreen
      title={
        <>
          In welche <Marked>Klasse</Marked> gehst du?
        </>
      }
      sub="In deiner Klasse teilt ihr Hausaufgaben und den Vertretungsplan. Du trittst erst beim Fertigstellen bei."
      footer={(mode === 'class' || mode === 'school') && <SetupFooter next={next} />}
    >
      <div className="stiles">
        {KLASSEN_BUCHSTABEN.map((letter) => (
          <SetupTile
            key={letter}
            selected={chosen === letter}
            label={`Klasse ${prefix}${letter}`}
            onClick={() => choose(letter)}
          >
            {prefix}
            {letter}
          </SetupTile>
        ))}
      </div>
      <SetupOption
        title={`Klasse ${prefix} ohne Buchstaben`}
        selected={chosen === ''}
        onClick={() => choose('')}
      />
      <SetupOption
        title="Keiner Klasse beitreten"
        sub="Nur die Schule wird gespeichert"
        selected={mode === 'school'}
        onClick={() => choose(null)}
      />
    </SetupScreen>
  );
}

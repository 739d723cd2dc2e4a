/*
 * Lets the pupil choose a class and courses for the new school year, both optional. GroupChoices
 * first rules out the situations in which no groups can be offered, then shows the class block,
 * except in the upper school, and the courses. Choices only change the wizard's answers; nobody
 * joins anything here. The footer's next is passed without a condition, so an unanswered or failed
 * part never holds the pupil up.
 */
import { groupLabel } from '#/data/homework/sharingGroups.ts';
import { classDisplayName } from '#/data/model/schoolConstants.ts';
import { KLASSEN_BUCHSTABEN } from '#/data/services/groupJoinService.ts';
import { cohortLabel } from '#/data/years/schoolYears.ts';
import { ChipRow } from '#/shell/kit/ChipRow.tsx';
import { LoadingLine } from '#/shell/kit/LoadingLine.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import { SetupOption } from '#/shell/setup/SetupOption.tsx';
import { Marked, SetupFooter, SetupScreen } from '#/shell/setup/SetupScreen.tsx';
import { useLevelCourses } from '../../courses/useLevelCourses.ts';
import type { YearWizard } from '../useYearWizard.ts';
import { type ClassChoice, entryLevel, isOberstufe, withCourseToggled } from '../yearAnswers.ts';
import { shownClassChoice } from '../yearRequest.ts';

/**
 * Only the label is in upper case. The id keeps the letter as the list spells it, and that id is
 * what ends up in classLetter.
 */
const LETTER_CHIPS = [
  ...KLASSEN_BUCHSTABEN.map((letter) => ({ id: letter, label: letter.toUpperCase() })),
  { id: '', label: 'ohne Buchstaben' },
];

export function YearClassCoursesStep(wizard: YearWizard) {
  return (
    <SetupScreen
      title={
        <>
          <Marked>Klasse</Marked> & Kurse
        </>
      }
      sub="Beides ist freiwillig und wird erst mit dem neuen Schuljahr gespeichert."
      footer={<SetupFooter next={wizard.next} />}
    >
      <GroupChoices {...wizard} />
    </SetupScreen>
  );
}

/**
 * The order of the checks matters: a pupil without an account gets the hint about signing in, even
 * if the school or grade is missing too. Past them, schoolId and gradeLevel are known to be set,
 * which the blocks below rely on.
 */
function GroupChoices(wizard: YearWizard) {
  const { isSignedIn, schoolId } = wizard.situation;
  const gradeLevel = entryLevel(wizard.answers);
  if (!isSignedIn) {
    return (
      <Notice kind="info">
        Ohne Konto bleibt dein Planer vollständig nutzbar. Klassen und Kurse kannst du nach einer
        Anmeldung später hinzufügen.
      </Notice>
    );
  }
  if (!schoolId) {
    return (
      <Notice kind="info">
        Dieses Schuljahr wird ohne Schule angelegt. Deshalb überspringen wir Klasse und Kurse.
      </Notice>
    );
  }
  // Compared with null rather than tested for truth, so that only a missing level stops here and
  // no number does.
  if (gradeLevel === null) {
    return (
      <Notice kind="warning">
        Ohne Jahrgangsstufe kann keine passende Klasse oder Kursliste vorgeschlagen werden. Du
        kannst trotzdem ohne Gruppen fortfahren.
      </Notice>
    );
  }
  return (
    <>
      {!isOberstufe(wizard.answers) && <ClassBlock {...wizard} gradeLevel={gradeLevel} />}
      <BlockHeading title={`Kurse für Stufe ${gradeLevel}`} note="freiwillig, neu gewählt" />
      <Courses {...wizard} schoolId={schoolId} />
    </>
  );
}

function ClassBlock({
  answers,
  situation,
  change,
  gradeLevel,
}: YearWizard & { gradeLevel: number }) {
  // What is shown may be a proposal that the answers do not hold yet, so the block draws from this
  // value and not from answers.classChoice.
  const shown = shownClassChoice(answers, situation);
  const { joinClass, classLetter } = shown;
  // The note about succession needs both a promotion and a class to join; it goes away as soon as
  // the pupil picks "Ohne Klasse".
  const isSuccessor = answers.transitionMode === 'promote' && joinClass;
  // Lays the tapped part over the whole shown choice, so a proposal is stored along with it. If a
  // class with letter b is shown and the pupil taps "Ohne Klasse", joinClass becomes false and the
  // letter stays b.
  const choose = (choice: Partial<ClassChoice>) =>
    change((current) => ({ ...current, classChoice: { ...shown, ...choice } }));

  return (
    <div className="mb-5 grid gap-2">
      <BlockHeading
        title={`Klasse ${classDisplayName(answers.schoolType, gradeLevel)}`}
        note={isSuccessor ? 'als Nachfolge vorgeschlagen' : undefined}
      />
      <div className="grid gap-2 sm:grid-cols-2">
        <SetupOption
          title="Ohne Klasse"
          sub="Später jederzeit möglich"
          selected={!joinClass}
          onClick={() => choose({ joinClass: false })}
        />
        <SetupOption
          title="Klasse wählen"
          sub="Beitritt bei Fertigstellen"
          selected={joinClass}
          onClick={() => choose({ joinClass: true })}
        />
      </div>
      {joinClass && (
        <ChipRow
          wrap
          label="Buchstabe der Klasse"
          items={LETTER_CHIPS}
          value={classLetter ?? ''}
          onChange={(letter) => choose({ classLetter: letter })}
        />
      )}
    </div>
  );
}

/**
 * Looks up courses by school, cohort and entry level. The cohort label depends on the upper school
 * as well as on the start year, so a change to either can bring a different list.
 */
function Courses({ answers, change, schoolId }: YearWizard & { schoolId: string }) {
  const cohort = cohortLabel(answers.targetStartYear, isOberstufe(answers));
  const { courses, error } = useLevelCourses(schoolId, cohort, entryLevel(answers));
  // A missing list means loading, whereas an empty one is a finished answer and gets its own
  // notice below.
  if (!courses) return <LoadingLine>Kurse werden geladen …</LoadingLine>;
  if (error) return <Notice>{error} Du kannst ohne Kurse fortfahren und sie später wählen.</Notice>;
  if (courses.length === 0) {
    return (
      <Notice kind="info">
        Für diesen Zeitraum sind noch keine Kurse angelegt. Du kannst ohne Kurse fortfahren und
        fehlende Kurse später anlegen oder melden.
      </Notice>
    );
  }
  // Selection is kept by course id in the answers, but toggling hands over the whole course.
  return (
    <div className="grid gap-2 sm:grid-cols-2">
      {courses.map((course) => (
        <SetupOption
          key={course.id}
          title={groupLabel(course)}
          sub={course.subjectName || 'Kurs'}
          selected={answers.courseIds.includes(course.id)}
          onClick={() => change((current) => withCourseToggled(current, course))}
        />
      ))}
    </div>
  );
}

function BlockHeading({ title, note }: { title: string; note?: string }) {
  return (
    <div className="flex flex-wrap items-baseline justify-between gap-x-3">
      <h2 className="text-lg font-semibold">{title}</h2>
      {note && <span className="small">{note}</span>}
    </div>
  );
}

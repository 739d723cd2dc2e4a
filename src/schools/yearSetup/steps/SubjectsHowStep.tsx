import { Camera, ListChecks, Users } from 'lucide-react';
import { Suspense } from 'react';
import { countOf } from '#/data/base/german.ts';
import { lessonsText } from '#/data/calendar/lessonCount.ts';
import { useAiFeatures } from '#/data/hooks/useFeatureFlags.ts';
import { useAppStore } from '#/data/store/store.ts';
import { sharedTimetableDraft, withTimetableDraft } from '#/data/timetable/timetableDraft.ts';
import { AI_MIN_AGE, isTooYoungForAi } from '#/shell/consent/ageRules.ts';
import { ParentalConsentScreen } from '#/shell/consent/ParentalConsentScreen.tsx';
import { useMustAskParents } from '#/shell/consent/useMustAskParents.ts';
import { lazyPart } from '#/shell/kit/lazyPart.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import { SetupOption } from '#/shell/setup/SetupOption.tsx';
import {
  Marked,
  SetupFooter,
  SetupScreen,
  SetupSecondaryButton,
} from '#/shell/setup/SetupScreen.tsx';
import type { YearAnswers, YearChange } from '../yearAnswers.ts';
import type { YearSetup } from '../yearSteps.ts';

const TimetablePhotoStep = lazyPart(
  async () => (await import('./TimetablePhotoStep.tsx')).TimetablePhotoStep,
);
const FriendTimetableStep = lazyPart(
  async () => (await import('./FriendTimetableStep.tsx')).FriendTimetableStep,
);

/** Asks where subjects and lessons come from, and takes them from there. */
export function SubjectsHowStep(setup: YearSetup) {
  const { answers, change, next, mode, setMode, person } = setup;
  const mustAskParents = useMustAskParents(person.birthDate);
  const onBack = () => setMode('choice');
  function takeOver(add: YearChange) {
    change(add);
    next();
  }

  return (
    <Suspense>
      {mode === 'choice' && <Ways {...setup} />}
      {mode === 'photo' && mustAskParents && <PhotoConsent person={person} onBack={onBack} />}
      {mode === 'photo' && !mustAskParents && (
        <TimetablePhotoStep
          subjects={answers.subjects}
          person={person}
          onBack={onBack}
          onDone={(rows) =>
            takeOver((current) => withTimetableDraft(current, { rows }, current.system))
          }
        />
      )}
      {mode === 'friend' && (
        <FriendTimetableStep
          onBack={onBack}
          onDone={(payload, ids) =>
            takeOver((current) =>
              withTimetableDraft(current, sharedTimetableDraft(payload, ids), current.system),
            )
          }
        />
      )}
    </Suspense>
  );
}

function PhotoConsent({ person, onBack }: Pick<YearSetup, 'person'> & { onBack: () => void }) {
  return (
    <ParentalConsentScreen
      person={person}
      title={
        <>
          Noch fehlt das <Marked>Okay</Marked> deiner Eltern
        </>
      }
      sub="Sobald sie zustimmen, kannst du deinen Stundenplan abfotografieren. So lange musst du nicht warten: Das geht auch später in der App."
      footer={
        <SetupSecondaryButton onClick={onBack}>Andere Möglichkeit wählen</SetupSecondaryButton>
      }
    />
  );
}

function Ways({ answers, setMode, next, person }: YearSetup) {
  const subjectCount = answers.subjects.length;
  const lessonCount = answers.lessons.length;
  const hasLastYears = answers.subjects.some(({ sourceSubjectId }) => sourceSubjectId);
  const isSignedIn = useAppStore((state) => state.authUser !== null);
  const { schedule: canReadPhotos } = useAiFeatures();
  const isTooYoung = isTooYoungForAi(person.birthDate);
  const mustAskParents = useMustAskParents(person.birthDate);

  return (
    <SetupScreen
      title={
        hasLastYears ? (
          <>
            Hast du schon deinen <Marked>Stundenplan</Marked>?
          </>
        ) : (
          <>
            Wie kommen deine <Marked>Fächer</Marked> rein?
          </>
        )
      }
      sub={introduction(answers, hasLastYears, isSignedIn)}
      footer={
        subjectCount + lessonCount > 0 && (
          <SetupFooter
            next={next}
            label={hasLastYears && lessonCount === 0 ? 'Ohne Stundenplan weiter' : 'Weiter'}
          />
        )
      }
    >
      {isSignedIn && canReadPhotos && !isTooYoung && (
        <SetupOption
          icon={<Camera aria-hidden="true" />}
          title="Stundenplan abfotografieren"
          sub={
            mustAskParents
              ? 'Die KI liest ihn, sobald deine Eltern zustimmen.'
              : 'Die KI liest Fächer, Zeiten und Räume. Du prüfst alles, bevor es gespeichert wird.'
          }
          onClick={() => setMode('photo')}
        />
      )}
      {isSignedIn && (
        <SetupOption
          icon={<Users aria-hidden="true" />}
          title="Von einem Freund übernehmen"
          sub="Mit seinem 4-stelligen Stundenplan-Code"
          onClick={() => setMode('friend')}
        />
      )}
      {!hasLastYears && (
        <SetupOption
          icon={<ListChecks aria-hidden="true" />}
          title="Fächer aus einer Liste wählen"
          sub="Den Stundenplan trägst du später in der App ein"
          onClick={next}
        />
      )}
      {isSignedIn && canReadPhotos && isTooYoung && (
        <Notice kind="info">
          Abfotografieren kannst du deinen Stundenplan ab {AI_MIN_AGE}, weil die KI ihn liest.
        </Notice>
      )}
      {!isSignedIn && (
        <Notice kind="info">
          Mit Konto kannst du deinen Stundenplan abfotografieren oder von Freunden übernehmen.
        </Notice>
      )}
    </SetupScreen>
  );
}

function introduction(
  { subjects, lessons }: YearAnswers,
  hasLastYears: boolean,
  isSignedIn: boolean,
): string {
  const subjectText = countOf(subjects.length, 'Fach', 'Fächer');
  if (lessons.length > 0) {
    return `Schon da: ${subjectText} und ${lessonsText(lessons)}. Du kannst noch mehr dazuholen.`;
  }
  if (hasLastYears) {
    return `Schon da: ${subjectText} vom letzten Schuljahr. Den Stundenplan kannst du auch später eintragen.`;
  }
  return isSignedIn
    ? 'Am schnellsten mit deinem Stundenplan – dann sind Fächer und Stunden gleich drin.'
    : 'Such dir aus, was du dieses Schuljahr hast.';
}

import { Camera, ListChecks, Users } from 'lucide-react';
import { countOf } from '#/data/base/german.ts';
import { useAiFeatures } from '#/data/hooks/useFeatureFlags.ts';
import { useAppStore } from '#/data/store/store.ts';
import { Notice } from '#/shell/kit/Notice.tsx';
import { SetupOption } from '#/shell/setup/SetupOption.tsx';
import { Marked, SetupFooter, SetupScreen } from '#/shell/setup/SetupScreen.tsx';

export interface SubjectsHowStepProps {
  subjectCount: number;
  lessonCount: number;
  setWay: (way: 'photo' | 'friend') => void;
  next: () => void;
}

/** Asks where the subjects come from. */
export function SubjectsHowStep(props: SubjectsHowStepProps) {
  const { subjectCount, lessonCount, setWay, next } = props;
  const isSignedIn = useAppStore((state) => state.authUser !== null);
  const { schedule: canReadPhotos } = useAiFeatures();

  return (
    <SetupScreen
      title={
        <>
          Wie kommen deine <Marked>Fächer</Marked> rein?
        </>
      }
      sub={
        lessonCount > 0
          ? `Schon da: ${countOf(subjectCount, 'Fach', 'Fächer')} und ${countOf(lessonCount, 'Stunde', 'Stunden')}. Du kannst noch mehr dazuholen.`
          : 'Am schnellsten mit deinem Stundenplan – dann sind Fächer und Stunden gleich drin.'
      }
      footer={subjectCount + lessonCount > 0 && <SetupFooter next={next} />}
    >
      {isSignedIn && canReadPhotos && (
        <SetupOption
          icon={<Camera aria-hidden="true" />}
          title="Stundenplan abfotografieren"
          sub="Die KI liest Fächer, Zeiten und Räume. Du prüfst alles, bevor es gespeichert wird."
          onClick={() => setWay('photo')}
        />
      )}
      {isSignedIn && (
        <SetupOption
          icon={<Users aria-hidden="true" />}
          title="Von einem Freund übernehmen"
          sub="Mit seinem 4-stelligen Stundenplan-Code"
          onClick={() => setWay('friend')}
        />
      )}
      <SetupOption
        icon={<ListChecks aria-hidden="true" />}
        title="Fächer aus einer Liste wählen"
        sub="Den Stundenplan trägst du später in der App ein"
        onClick={next}
      />
      {!isSignedIn && (
        <Notice kind="info">
          Mit Konto kannst du deinen Stundenplan abfotografieren oder von Freunden übernehmen.
        </Notice>
      )}
    </SetupScreen>
  );
}

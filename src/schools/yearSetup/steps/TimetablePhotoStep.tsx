import { lessonsText } from '#/data/calendar/lessonCount.ts';
import type { NewYearSubject } from '#/data/years/newSchoolYear.ts';
import { type CheckConsent, useAiConsent } from '#/shell/consent/useAiConsent.tsx';
import { Card } from '#/shell/kit/Card.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import { AiQuotaChip } from '#/shell/quota/AiQuotaChip.tsx';
import {
  Marked,
  SetupErrorNote,
  SetupFooter,
  SetupScreen,
  SetupSecondaryButton,
} from '#/shell/setup/SetupScreen.tsx';
import { DraftGrid } from '#/timetable/capture/DraftGrid.tsx';
import type { RecognizedLessonRow } from '#/timetable/capture/draftRows.ts';
import { TimetableFilePicker } from '#/timetable/capture/TimetableFilePicker.tsx';
import { useTimetableDraft } from '#/timetable/capture/useTimetableDraft.ts';
import {
  type RecognizedDraft,
  type TimetableRecognition,
  useTimetableRecognition,
} from '#/timetable/capture/useTimetableRecognition.ts';
import type { YearSetup } from '../yearSteps.ts';

interface TimetablePhotoStepProps extends Pick<YearSetup, 'person'> {
  subjects: NewYearSubject[];
  onBack: () => void;
  onDone: (rows: RecognizedLessonRow[]) => void;
}

/** Reads subjects and lessons from a photo, and lets the pupil correct them. */
export function TimetablePhotoStep(props: TimetablePhotoStepProps) {
  const { checkConsent, modal } = useAiConsent({
    knownBirthDate: props.person.birthDate,
    onRefuse: props.onBack,
  });
  const recognition = useTimetableRecognition(props.subjects, checkConsent);
  return (
    <>
      {recognition.draft ? (
        <Review
          {...props}
          recognized={recognition.draft}
          checkConsent={checkConsent}
          onBack={recognition.dropDraft}
        />
      ) : (
        <Capture recognition={recognition} onBack={props.onBack} />
      )}
      {modal}
    </>
  );
}

function Capture({
  recognition,
  onBack,
}: {
  recognition: TimetableRecognition;
  onBack: () => void;
}) {
  const { picked, busy, isReading, error, start } = recognition;
  return (
    <SetupScreen
      title={
        <>
          Fotografier deinen <Marked>Stundenplan</Marked>
        </>
      }
      sub="Papier, Tafel oder Screenshot – bis zu 4 Bilder oder ein PDF. Du siehst den Plan, bevor etwas gespeichert wird."
      footer={
        <SetupFooter
          next={start}
          disabled={busy || picked.items.length === 0}
          label={isReading ? 'Die KI liest deinen Plan …' : 'Stundenplan erkennen'}
          extra={
            <SetupSecondaryButton disabled={busy} onClick={onBack}>
              Andere Möglichkeit wählen
            </SetupSecondaryButton>
          }
        />
      }
    >
      <div className="on-page small flex items-center justify-end">
        <span aria-hidden="true">KI-Kontingent</span>
        <AiQuotaChip place="setup" />
      </div>
      <TimetableFilePicker
        picked={picked}
        disabled={busy}
        fileLabel="Datei wählen"
        noteLabel="Hinweis für die KI (freiwillig)"
      />
      {error && <SetupErrorNote>{error}</SetupErrorNote>}
    </SetupScreen>
  );
}

interface ReviewProps extends TimetablePhotoStepProps {
  recognized: RecognizedDraft;
  checkConsent: CheckConsent;
}

function Review({ recognized, subjects, checkConsent, onBack, onDone }: ReviewProps) {
  const draft = useTimetableDraft(recognized.rows, subjects, checkConsent);
  const { rows, viewingBefore, isLocked } = draft;
  const lessons = lessonsText(rows);
  const title = viewingBefore ? (
    <>
      So sah der Plan <Marked>vorher</Marked> aus
    </>
  ) : (
    <>
      <Marked>{lessons}</Marked> erkannt
    </>
  );

  return (
    <SetupScreen
      wide
      title={title}
      sub={
        !viewingBefore &&
        'Tippe eine Stunde an, um sie zu ändern – oder auf eine freie Stelle für eine neue.'
      }
      footer={
        <SetupFooter
          next={() => onDone(rows)}
          disabled={isLocked || rows.length === 0}
          label={`${lessons} übernehmen`}
          extra={<SetupSecondaryButton onClick={onBack}>Neues Foto</SetupSecondaryButton>}
        />
      }
    >
      <Card className="min-w-0 pt-0">
        <DraftGrid draft={draft} />
      </Card>
      {recognized.assumedTimes && (
        <Notice kind="info">
          Auf dem Plan standen keine Uhrzeiten – wir haben Standard-Zeiten ab 8:00 eingesetzt.
          Ändere sie per Antippen oder oben mit der KI.
        </Notice>
      )}
    </SetupScreen>
  );
}

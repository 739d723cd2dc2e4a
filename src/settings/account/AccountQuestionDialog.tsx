import type { ReactNode } from 'react';
import { countOf } from '#/data/base/german.ts';
import type { DeviceOnly } from '#/data/services/otherPlannerService.ts';
import type { PlannerCounts } from '#/data/services/plannerContentsService.ts';
import type { AccountQuestion } from '#/data/store/core/types.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useAction } from '#/shell/hooks/useAction.ts';
import { movingPlannerText, usePlannerPupil } from '#/shell/hooks/useMovingPlanner.ts';
import { Button, type ButtonProps } from '#/shell/kit/Button.tsx';
import { ModalDialog } from '#/shell/kit/ModalDialog.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import { SettingsRow, type SettingsRowProps } from '#/shell/kit/SettingsRow.tsx';
import { Spoken } from '#/shell/kit/Spoken.tsx';

/** One of the answers to a question, with the action that it starts. */
interface Answer {
  label: string;
  /** The full name for screen readers, for answers with the same label. */
  spoken?: string;
  run: () => Promise<void>;
  variant?: ButtonProps['variant'];
  /** Explains the answer, in a row of its own. */
  choice?: Pick<SettingsRowProps, 'label' | 'hint'>;
}

const WITHOUT_PHOTOS = ' (bis auf Fotos, die nur in der Cloud lagen)';

interface QuestionTexts {
  title: string;
  text: ReactNode;
  answers: Answer[];
  cancelLabel?: string;
}

/**
 * Says why the sign-in cannot be completed yet, or why the sync has ended, and offers what can be
 * done. Closing the dialog signs out.
 */
export function AccountQuestionDialog({ question }: { question: AccountQuestion }) {
  const { title, text, answers, cancelLabel = 'Abbrechen' } = useTexts(question);
  const cancelling = useAction(useAppStore((state) => state.signOut));
  const answering = useAction((answer: Answer) => answer.run());
  const isBusy = cancelling.busy || answering.busy;
  const button = (answer: Answer) => (
    <Button
      key={answer.spoken ?? answer.label}
      variant={answer.variant ?? 'primary'}
      size={answer.choice && 'sm'}
      disabled={isBusy}
      onClick={() => answering.run(answer)}
    >
      {answer.spoken ? <Spoken name={answer.spoken}>{answer.label}</Spoken> : answer.label}
    </Button>
  );
  const rows = answers.flatMap((answer) =>
    answer.choice ? (
      <SettingsRow key={answer.spoken ?? answer.label} inline {...answer.choice}>
        {button(answer)}
      </SettingsRow>
    ) : (
      []
    ),
  );

  return (
    <ModalDialog
      open
      onClose={() => !isBusy && cancelling.run()}
      title={title}
      footer={
        <>
          <Button busy={cancelling.busy} disabled={answering.busy} onClick={cancelling.run}>
            {cancelLabel}
          </Button>
          {answers.filter(({ choice }) => !choice).map(button)}
        </>
      }
    >
      <div className="stack">
        {text}
        {rows.length > 0 && <div>{rows}</div>}
        {(answering.error || cancelling.error) && (
          <Notice>Das hat nicht geklappt. Prüf deine Verbindung und versuch es noch einmal.</Notice>
        )}
      </div>
    </ModalDialog>
  );
}

function useTexts(question: AccountQuestion): QuestionTexts {
  const ownerName = useAppStore((state) => state.settings?.name);
  const pupil = usePlannerPupil();
  const { keepPlanner, removeOtherPlanner, checkAccountAgain, refillAccount } =
    useAppStore.getState();
  const account = <b className="wrap-anywhere">{question.user.email ?? 'dein Konto'}</b>;
  const isDeleted = question.kind === 'whose-planner' && question.isDeleted;
  const owner = `Die Daten auf diesem Gerät gehören zu einem ${isDeleted ? 'gelöschten' : 'anderen'} Konto${ownerName ? ` (${ownerName})` : ''}.`;

  switch (question.kind) {
    case 'which-planner':
      return {
        title: 'Welcher Planer geht weiter?',
        text: (
          <>
            <p>
              Auf diesem Gerät und in {account} steht schon etwas. Der andere Planer bleibt
              vollständig erhalten: als eigenes Schuljahr in den Einstellungen.
            </p>
            <p>
              {movingPlannerText(pupil)} Gehört er jemand anderem, brich hier ab. Dann bleibt er,
              wie er ist.
            </p>
          </>
        ),
        answers: [
          {
            label: 'Weiterführen',
            spoken: 'Den von diesem Gerät weiterführen',
            choice: { label: 'Auf diesem Gerät', hint: countsText(question.device) },
            variant: 'soft',
            run: () => keepPlanner('device'),
          },
          {
            label: 'Weiterführen',
            spoken: 'Den aus deinem Konto weiterführen',
            choice: { label: 'In deinem Konto', hint: countsText(question.account) },
            variant: 'soft',
            run: () => keepPlanner('account'),
          },
        ],
      };
    case 'whose-planner':
      if (!question.canTakeOver) {
        return {
          title: 'Hier liegt schon ein anderer Planer',
          text: (
            <>
              <p>{owner}</p>
              <p>
                {account} hat einen eigenen Planer. Damit sich nichts vermischt, werden die anderen
                Daten vor der Anmeldung von diesem Gerät entfernt.
              </p>
              <p className="small">{keptText(question)}</p>
              {question.hasPhotos && <PhotosWarning />}
            </>
          ),
          answers: [{ label: 'Daten entfernen', variant: 'danger', run: removeOtherPlanner }],
        };
      }
      return {
        title: 'Ist das dein Planer?',
        text: (
          <>
            <p>{owner}</p>
            {question.hasPhotos && <PhotosWarning />}
          </>
        ),
        answers: [
          {
            label: 'Übernehmen',
            choice: {
              label: 'Ja, das ist meiner',
              hint: (
                <>
                  Alles kommt in {account}.
                  {question.photosOutOfReach > 0 && (
                    <PhotosStay count={question.photosOutOfReach} areDeleted={isDeleted} />
                  )}
                </>
              ),
            },
            variant: 'soft',
            run: () => keepPlanner('device'),
          },
          {
            label: isDeleted ? 'Entfernen' : 'Leer beginnen',
            choice: {
              label: 'Nein, der gehört jemand anderem',
              hint: `Er wird von diesem Gerät entfernt. ${keptText(question)}`,
            },
            variant: 'soft',
            run: removeOtherPlanner,
          },
        ],
      };
    case 'cloud-emptied':
      return {
        title: 'Deine Cloud wurde geleert',
        text: (
          <p>
            Das ist auf einem anderen Gerät passiert. Hier ist dein Planer noch vollständig
            {question.hasCloudPhotos && WITHOUT_PHOTOS}, er wird aber nicht mehr synchronisiert. Auf
            Wunsch kommt er wieder in {account}.
          </p>
        ),
        answers: [{ label: 'Wieder hochladen', run: refillAccount }],
        cancelLabel: 'Abmelden',
      };
    case 'account-deleted':
      return {
        title: 'Dein Konto wurde gelöscht',
        text: (
          <p>
            {account} gibt es nicht mehr. Auf diesem Gerät ist dein Planer noch vollständig
            {question.hasCloudPhotos && WITHOUT_PHOTOS}, er wird aber nicht mehr synchronisiert.
          </p>
        ),
        answers: [],
        cancelLabel: 'Verstanden',
      };
    case 'unchecked':
      return {
        title: 'Dein Konto ist gerade nicht erreichbar',
        text: (
          <>
            <p>
              In {account} liegt vielleicht schon ein Planer. Wir müssen erst nachsehen, damit sich
              nichts vermischt. Prüf deine Verbindung.
            </p>
            <p>
              Brichst du ab, bleibt der Planer auf diesem Gerät sichtbar, auch für andere, die es
              benutzen.
            </p>
          </>
        ),
        answers: [{ label: 'Nochmal versuchen', run: checkAccountAgain }],
      };
  }
}

function countsText({ subjects, grades, tasks }: PlannerCounts): string {
  return [
    countOf(subjects, 'Fach', 'Fächer'),
    countOf(grades, 'Note', 'Noten'),
    countOf(tasks, 'Aufgabe', 'Aufgaben'),
  ].join(' · ');
}

/** Says what is kept of a planner that is removed from this device. */
function keptText({ hasUnsent, isDeleted }: DeviceOnly & { isDeleted: boolean }): string {
  if (isDeleted) {
    return 'Alles wartet auf diesem Gerät, bis das Konto mit derselben E-Mail-Adresse neu angelegt wird.';
  }
  return hasUnsent
    ? 'Was im anderen Konto fehlt, wartet auf diesem Gerät, bis es sich hier wieder anmeldet.'
    : 'Im anderen Konto bleibt alles erhalten.';
}

/** Warns, before the pupil takes the planner over, that `count` photos cannot be moved. */
function PhotosStay({ count, areDeleted }: { count: number; areDeleted: boolean }) {
  return (
    <>
      {' '}
      Nur {countOf(count, 'Foto kommt', 'Fotos kommen')} nicht mit
      {areDeleted
        ? ', weil das Konto gelöscht ist.'
        : '. Brauchst du sie noch, brich hier ab und melde dich im anderen Konto an.'}
    </>
  );
}

export function PhotosWarning() {
  return (
    <Notice kind="warning" title="Manche Fotos sind nur auf diesem Gerät">
      Beim Entfernen gehen sie verloren.
    </Notice>
  );
}

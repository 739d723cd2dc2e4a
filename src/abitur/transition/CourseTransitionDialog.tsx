import { GraduationCap } from 'lucide-react';
import { useState } from 'react';
import { useAppStore } from '#/data/store/store.ts';
import { useAction } from '#/shell/hooks/useAction.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { ModalDialog } from '#/shell/kit/ModalDialog.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import { CourseDecisionCard } from './CourseDecisionCard.tsx';
import {
  type CourseDecision,
  isCourseDecisionComplete,
  keptSubjectNames,
} from './courseDecisions.ts';
import type { TransitionRequest } from './transitionRequest.ts';
import { type CourseQuestions, finishUpperPeriodTransition } from './transitionService.ts';
import { useCourseQuestions } from './useCourseQuestions.ts';
import { markTransitionPrompted } from './usePromptedTransitions.ts';

const TITLE = 'Was passiert mit deinen Kursen?';

interface CourseTransitionDialogProps {
  /** Stays the same when finishing is retried, so that the backend applies the decisions once. */
  requestId: string;
  request: TransitionRequest;
  onClose: () => void;
  /** Called when the questions have to wait for the network. */
  onOffline: () => void;
  onCompleted: () => Promise<void>;
}

/** Shows nothing while the questions load or wait for the network. */
export function CourseTransitionDialog(props: CourseTransitionDialogProps) {
  const { request, onClose, onOffline, onCompleted } = props;
  const { loading, retry } = useCourseQuestions(request, () => void onCompleted(), onOffline);

  switch (loading.state) {
    case 'loading':
    case 'offline':
      return null;
    case 'loaded':
      return <CourseDecisions {...props} questions={loading.questions} />;
    case 'failed':
      return (
        <ModalDialog
          {...frame(request)}
          onClose={onClose}
          footer={<Button onClick={onClose}>Später</Button>}
        >
          <Notice>{loading.error}</Notice>
          <Button variant="soft" onClick={retry}>
            Erneut versuchen
          </Button>
        </ModalDialog>
      );
  }
}

function CourseDecisions(props: CourseTransitionDialogProps & { questions: CourseQuestions }) {
  const { requestId, request, questions, onClose, onCompleted } = props;
  const ensureSubjectForKurs = useAppStore((state) => state.ensureSubjectForKurs);
  const [decisions, setDecisions] = useState<CourseDecision[]>(questions.decisions);

  const { run, busy, error } = useAction(async () => {
    await finishUpperPeriodTransition(requestId, request, decisions);
    markTransitionPrompted(request);
    for (const name of keptSubjectNames(decisions, questions.targets))
      await ensureSubjectForKurs(name);
    await onCompleted();
  });

  function closeUnlessBusy() {
    if (!busy) onClose();
  }

  return (
    <ModalDialog
      {...frame(request)}
      onClose={closeUnlessBusy}
      hasChanges={decisions !== questions.decisions}
      footer={
        <>
          <Button disabled={busy} onClick={onClose}>
            Später
          </Button>
          <Button
            variant="primary"
            busy={busy}
            disabled={!decisions.every(isCourseDecisionComplete)}
            onClick={() => run()}
          >
            Wechsel fertigstellen
          </Button>
        </>
      }
    >
      <p className="text-second">
        Entscheide jeden Kurs einzeln. Nur du wechselst; deine bisherigen Kurse und deren Mitglieder
        bleiben in Klasse {request.fromGrade} unverändert erhalten.
      </p>
      <fieldset className="grid min-w-0 grid-cols-1 gap-3" disabled={busy}>
        {decisions.map((decision, index) => (
          <CourseDecisionCard
            key={decision.sourceGroupId}
            decision={decision}
            questions={questions}
            toGrade={request.toGrade}
            onChange={(changed) => setDecisions(decisions.with(index, changed))}
          />
        ))}
      </fieldset>
      {error !== null && (
        <Notice>{error || 'Der Kurswechsel konnte nicht fertiggestellt werden.'}</Notice>
      )}
    </ModalDialog>
  );
}

function frame({ fromGrade, toGrade }: TransitionRequest) {
  return {
    open: true,
    dialogLabel: TITLE,
    title: TITLE,
    eyebrow: `Oberstufe · Klasse ${fromGrade} → ${toGrade}`,
    eyebrowIcon: <GraduationCap />,
    maxWidth: '44rem',
  };
}

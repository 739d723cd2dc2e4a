import { PartyPopper, RotateCcw, Sparkles, Sprout, Trophy } from 'lucide-react';
import { useState } from 'react';
import { countOf } from '#/data/base/german.ts';
import { useDelay } from '#/shell/hooks/useDelay.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { Card } from '#/shell/kit/Card.tsx';
import { ConfettiBurst } from '#/shell/kit/ConfettiBurst.tsx';
import { LoadingLine } from '#/shell/kit/LoadingLine.tsx';
import { useDelayedFocus } from '../modes/useDelayedFocus.ts';
import { StudyModePicker, type StudyModePickerProps } from '../options/StudyModePicker.tsx';

const TEST_GEN_STEPS = [
  'Karten werden gelesen …',
  'Fragen werden entworfen …',
  'Prüfung wird zusammengestellt …',
];
const TEST_GEN_STEP_MS = 1300;

export function StudySessionConfig(picker: StudyModePickerProps) {
  return (
    <div className="study-run">
      <div className="text-center">
        <h3 className="font-bold text-2xl">
          Wie willst du <span className="marker">lernen?</span>
        </h3>
        <p className="mt-1 text-second">
          {countOf(picker.cardCount, 'Karte wartet', 'Karten warten')} auf dich.
        </p>
      </div>
      <Card>
        <StudyModePicker {...picker} />
      </Card>
    </div>
  );
}

export function TestGenerationScreen() {
  const [step, setStep] = useState(0);
  useDelay(step < TEST_GEN_STEPS.length - 1 && step, TEST_GEN_STEP_MS, () => setStep(step + 1));

  return (
    <div className="study-run study-message">
      <span className="study-emblem animate-pulse">
        <Sparkles aria-hidden="true" />
      </span>
      <h3>Die KI erstellt deine Prüfung …</h3>
      <LoadingLine>{TEST_GEN_STEPS[step]}</LoadingLine>
    </div>
  );
}

interface StudyDoneScreenProps {
  deckName: string;
  isSaved: boolean;
  isSuccess: boolean;
  onRestart: () => void;
  onClose: () => void;
}

export function StudyDoneScreen(props: StudyDoneScreenProps) {
  const { deckName, isSaved, isSuccess, onRestart, onClose } = props;
  const Emblem = isSuccess ? Trophy : Sprout;
  return (
    <div className="study-run study-message">
      <ConfettiBurst trigger={isSuccess} />
      <span className="study-emblem">
        <Emblem aria-hidden="true" />
      </span>
      <h3>
        {isSuccess && <PartyPopper aria-hidden="true" />}{' '}
        <span className="marker">{isSuccess ? 'Geschafft!' : 'Dranbleiben lohnt sich'}</span>
      </h3>
      <p>
        Du hast „{deckName}" gelernt.{isSaved && ' Dein Lernfortschritt wurde gespeichert.'}
      </p>
      <div className="study-buttons" ref={useDelayedFocus()}>
        <Button size="lg" icon={<RotateCcw aria-hidden="true" />} onClick={onRestart}>
          Nochmal lernen
        </Button>
        <Button size="lg" variant="primary" onClick={onClose}>
          Beenden
        </Button>
      </div>
    </div>
  );
}

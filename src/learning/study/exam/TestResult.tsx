import { Sparkles } from 'lucide-react';
import type { ReviewOutcome } from '#/data/decks/leitner.ts';
import { useAction } from '#/shell/hooks/useAction.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { Card } from '#/shell/kit/Card.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import { ProgressBar } from '#/shell/kit/ProgressBar.tsx';
import type { AiGradeResult } from './aiGradeService.ts';
import { rightShare, testGrade } from './testGrade.ts';

export function TestScore({ outcomes }: { outcomes: ReviewOutcome[] }) {
  const score = outcomes.filter((outcome) => outcome !== 'wrong').length;
  const percent = Math.round(rightShare(outcomes) * 100);
  return (
    <Card className="text-center">
      <div role="status" className="mb-3">
        <p className="big num">
          <span className="marker">
            {score} <small>/ {outcomes.length}</small>
          </span>
        </p>
        <p className="mt-1 text-second">
          {percent}% richtig · <b className="text-strong">Note {testGrade(percent)}</b>
        </p>
      </div>
      <ProgressBar percent={percent} label="Richtige Antworten" />
    </Card>
  );
}

export function AiEvaluationButton({ onRequest }: { onRequest: () => Promise<void> }) {
  const { run, busy, error } = useAction(onRequest);
  return (
    <>
      <Button
        variant="soft"
        className="whitespace-normal"
        icon={<Sparkles aria-hidden="true" />}
        busy={busy}
        onClick={() => run()}
      >
        {busy ? 'Die KI schaut sich deine Antworten an …' : 'Mit KI auswerten lassen'}
      </Button>
      {error && <Notice>{error}</Notice>}
    </>
  );
}

export function AiEvaluation({ result: { feedback, focusAreas } }: { result: AiGradeResult }) {
  return (
    <Card tone="var(--theme-primary)" className="grid gap-2">
      <h3 className="flex items-center gap-2">
        <Sparkles className="text-tone-text" aria-hidden="true" /> KI-Einschätzung
      </h3>
      {feedback && <p role="status">{feedback}</p>}
      {focusAreas.length > 0 && (
        <>
          <span className="caps mt-1">Konzentrier dich auf</span>
          <ul className="flex flex-wrap gap-1.5">
            {focusAreas.map((area) => (
              <li key={area} className="badge h-auto whitespace-normal py-1.5">
                {area}
              </li>
            ))}
          </ul>
        </>
      )}
    </Card>
  );
}

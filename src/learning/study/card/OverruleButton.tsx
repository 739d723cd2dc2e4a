import { Button } from '#/shell/kit/Button.tsx';

/** Below a verdict of "wrong" or "part of the answer": the pupil says that the answer was right. */
export function OverruleButton({ onClick }: { onClick: () => void }) {
  return (
    <Button size="sm" className="whitespace-normal" onClick={onClick}>
      Ich hatte doch recht (als gewusst werten)
    </Button>
  );
}

import { Button } from '#/shell/kit/Button.tsx';

/** Shows more of a list of which only the first entries are shown. */
export function ShowMoreButton({ count, onClick }: { count: number; onClick: () => void }) {
  return (
    <Button variant="text" wide onClick={onClick}>
      Mehr anzeigen ({count} weitere) →
    </Button>
  );
}

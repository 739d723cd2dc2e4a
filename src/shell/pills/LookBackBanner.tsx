import { History } from 'lucide-react';
import type { LookBack } from '#/data/hooks/useLookBack.ts';
import { useAppStore } from '#/data/store/store.ts';
import { FrameBanner } from './FrameBanner.tsx';

/** Says that an earlier school year or half-year is shown, and leads back. */
export function LookBackBanner({ shown, present }: LookBack) {
  const returnToPresent = useAppStore((state) => state.returnToPresent);
  return (
    <FrameBanner
      icon={<History aria-hidden="true" />}
      text={`Du siehst ${shown}`}
      action={`Zurück zu ${present}`}
      onAction={() => void returnToPresent()}
    />
  );
}

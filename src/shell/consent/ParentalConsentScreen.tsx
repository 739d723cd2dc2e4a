import type { ReactNode } from 'react';
import { LoadingLine } from '../kit/LoadingLine.tsx';
import { SetupScreen } from '../setup/SetupScreen.tsx';
import { ParentalConsentCard } from './ParentalConsentCard.tsx';
import { type Person, useIntroduction } from './useIntroduction.ts';

interface ParentalConsentScreenProps {
  title: ReactNode;
  sub: string;
  footer: ReactNode;
  person: Person;
}

/** Takes the place of a setup's step until the parents have agreed. */
export function ParentalConsentScreen({ person, ...screen }: ParentalConsentScreenProps) {
  // Until then, the backend does not know the age, and the card would ask for it again.
  const isIntroduced = useIntroduction(person);
  return (
    <SetupScreen {...screen}>
      {isIntroduced ? <ParentalConsentCard framed /> : <LoadingLine />}
    </SetupScreen>
  );
}

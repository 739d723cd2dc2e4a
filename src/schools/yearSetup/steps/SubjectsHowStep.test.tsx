import { render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { useAppStore } from '#/data/store/store.ts';
import { birthDateAt } from '#/testing/wayIn.ts';
import { NO_YEAR_ANSWERS } from '../yearAnswers.ts';
import { SubjectsHowStep } from './SubjectsHowStep.tsx';

vi.mock('#/data/hooks/useFeatureFlags.ts', () => ({
  useFeatureFlags: () => ({ parentConsent: true }),
  useAiFeatures: () => ({ schedule: true }),
}));

test.each<[age: number, text: RegExp, canChoosePhoto: boolean]>([
  [12, /ab 13/, false],
  [14, /sobald deine Eltern zustimmen/, true],
  [17, /Du prüfst alles/, true],
])(
  'at age %i, the choice says what a photo of the timetable needs',
  (age, text, canChoosePhoto) => {
    useAppStore.setState({ authUser: { id: 'lena' } });
    render(
      <SubjectsHowStep
        answers={NO_YEAR_ANSWERS}
        change={() => {}}
        next={() => {}}
        mode="choice"
        setMode={() => {}}
        person={{ name: 'Lena', birthDate: birthDateAt(age) }}
      />,
    );
    screen.getByText(text);
    expect(screen.queryByRole('button', { name: /abfotografieren/ }) !== null).toBe(canChoosePhoto);
  },
);

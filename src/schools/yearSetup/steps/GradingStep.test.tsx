import { fireEvent, render, screen, waitFor } from '@testing-library/react';
import { beforeEach, expect, test } from 'vitest';
import { useAppStore } from '#/data/store/store.ts';
import { startWithYear } from '#/testing/testStore.ts';
import { NO_YEAR_ANSWERS, type YearAnswers } from '../yearAnswers.ts';
import { GradingStep } from './GradingStep.tsx';

const BAVARIA = { country: 'DE', subdivision: 'DE-BY' } as const;
const FITS = /^Passend zu deinem Bundesland/;

beforeEach(() => startWithYear());

function show(fields: Partial<YearAnswers> = {}) {
  const grade11 = { ...NO_YEAR_ANSWERS, region: BAVARIA, schoolType: 'G', gradeLevel: 11 } as const;
  render(
    <GradingStep
      answers={{ ...grade11, ...fields }}
      change={() => {}}
      next={() => {}}
      mode="choice"
      setMode={() => {}}
      person={{ name: '', birthDate: '' }}
    />,
  );
}

test.each<[Partial<YearAnswers>, title: string, sub: RegExp | string]>([
  [{}, 'Du bekommst Noten 1–6', FITS],
  // If the Abitur is after class 12, class 11 already has points. The step does not know when the
  // Abitur is, so both grades and points fit.
  [{ system: 'oberstufe' }, 'Du bekommst Punkte 0–15', FITS],
  [{ system: 'oberstufe', gradeLevel: 9 }, 'Du bekommst Punkte 0–15', 'Von dir gewählt.'],
  // In Switzerland, 6 is the best grade.
  [{ region: { country: 'CH' } }, 'Noten aus der Schweiz', /^Bei euch ist die 6 die beste Note/],
])('title and explanation for %o', (fields, title, sub) => {
  show(fields);
  expect(screen.getByRole('heading', { level: 1 }).textContent).toBe(title);
  screen.getByText(sub);
});

test('test types are stored at once, and the last one cannot be switched off', async () => {
  show();
  const settingsKinds = () => useAppStore.getState().settings?.gradingConfig;
  const press = (name: string | RegExp) => fireEvent.click(screen.getByRole('button', { name }));
  press(/^Testtypen anpassen/);
  for (const name of ['Schulaufgabe', 'Steg', 'Münd', 'Ref', 'Klau', 'Proj', 'Sonst']) {
    press(new RegExp(`^${name}`));
  }
  fireEvent.change(screen.getByLabelText('Eigener Testtyp'), {
    target: { value: ' Vokabeltest ' },
  });
  press('große Note');
  press('Testtyp hinzufügen');

  await screen.findByRole('button', { name: 'Vokabeltest löschen' });
  expect(settingsKinds()).toMatchObject({
    enabledBuiltinKinds: ['sonstige'],
    customKinds: [{ label: 'Vokabeltest', weighting: 'large' }],
  });
  screen.getByText(/^2 aktiv/);
  press('Vokabeltest löschen');
  await waitFor(() => expect(settingsKinds()?.customKinds).toEqual([]));
});

import { render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { useAppStore } from '#/data/store/store.ts';
import { startWithYear } from '#/testing/testStore.ts';
import { BirthDateRow } from './BirthDateRow.tsx';

const consent = vi.hoisted(() => ({
  needsParentConsent: true,
  allowed: true,
  birthDateChange: {
    status: 'pending',
    newBirthDate: '2008-03-03',
    parentEmail: 'mama@example.de',
    lastSentAt: '2026-01-01T12:00:00Z',
  },
}));
vi.mock('#/shell/consent/useParentConsent.ts', () => ({ useParentConsent: () => consent }));

test.each([
  ['waits for the parents', true, '2008-03-03'],
  ['does not wait any more from the sixteenth birthday on', false, '2010-01-15'],
])('an earlier birth date %s', async (_what, needsParentConsent, shown) => {
  consent.needsParentConsent = needsParentConsent;
  await startWithYear();
  await useAppStore.getState().setSettings({ birthDate: '2010-01-15' });
  render(<BirthDateRow />);
  expect(screen.getByLabelText<HTMLInputElement>('Geburtstag').value).toBe(shown);
  expect(screen.queryByText('Wartet auf deine Eltern') !== null).toBe(needsParentConsent);
});

import { fireEvent, render, screen } from '@testing-library/react';
import { MemoryRouter } from 'react-router';
import { beforeEach, expect, test, vi } from 'vitest';
import { callParentConsentFunction } from '#/data/services/parentConsentService.ts';
import { ParentConsentPage } from './ParentConsentPage.tsx';

vi.mock('#/data/services/parentConsentService.ts', () => ({ callParentConsentFunction: vi.fn() }));
const backend = vi.mocked(callParentConsentFunction);

const BIRTH_DATE = { kind: 'birthDate', oldBirthDate: '2011-03-03', newBirthDate: '2010-03-03' };

beforeEach(() => void backend.mockReset());

function open(info: object, hash = '#secret') {
  backend.mockResolvedValueOnce({ kind: 'consent', status: 'pending', expired: false, ...info });
  render(
    <MemoryRouter initialEntries={[`/eltern${hash}`]}>
      <ParentConsentPage />
    </MemoryRouter>,
  );
}

test.each<[info: object, heading: string, buttons: string[]]>([
  [{ ...BIRTH_DATE, expired: true }, 'Dieser Link ist abgelaufen', []],
  [BIRTH_DATE, 'Ihr Kind möchte das Geburtsdatum ändern', ['Ablehnen', 'Bestätigen']],
  [{ ...BIRTH_DATE, status: 'rejected' }, 'Das Geburtsdatum bleibt unverändert', []],
  [
    { status: 'granted', expired: true },
    'Vielen Dank für Ihre Zustimmung',
    ['Zustimmung zurückziehen'],
  ],
  [
    { status: 'revoked', expired: true },
    'Freunde, Teilen und KI-Funktionen bleiben gesperrt',
    ['Doch zustimmen'],
  ],
])('%o shows "%s"', async (info, heading, buttons) => {
  open(info);
  await screen.findByRole('heading', { name: heading });
  expect(screen.queryAllByRole('button').map((button) => button.textContent)).toEqual(buttons);
});

test('a link without a token sends no request', () => {
  open({}, '');
  screen.getByText(/^Dieser Link ist unvollständig\. Falls Sie/);
  expect(backend).not.toHaveBeenCalled();
});

test('without a network, parents can load the request again, and only an unknown link is called invalid', async () => {
  backend.mockRejectedValueOnce(new Error('Versuch es in einem Moment noch einmal.'));
  open({});
  await screen.findByText(/versuchen Sie es noch einmal/);
  expect(screen.queryByText(/Link funktioniert nicht/)).toBeNull();

  const invalid = new Error('Dieser Link ist nicht mehr gültig.', { cause: 404 });
  backend.mockReset().mockRejectedValueOnce(invalid);
  fireEvent.click(screen.getByRole('button', { name: 'Noch einmal versuchen' }));
  await screen.findByRole('heading', { name: 'Dieser Link funktioniert nicht' });
});

test('a double tap sends one decision, and a failed one can be repeated', async () => {
  open(BIRTH_DATE);
  const confirm = await screen.findByRole('button', { name: 'Bestätigen' });
  backend.mockRejectedValueOnce(new Error('Dieser Link ist abgelaufen.', { cause: 410 }));
  fireEvent.click(confirm);
  fireEvent.click(confirm);
  await screen.findByText('Dieser Link ist abgelaufen.');
  // The first call has loaded what the parents are asked.
  expect(backend).toHaveBeenCalledTimes(2);

  backend.mockResolvedValueOnce({ status: 'confirmed' });
  fireEvent.click(confirm);
  await screen.findByText(/jetzt mit dem 3\. März 2010 eingetragen/);
});

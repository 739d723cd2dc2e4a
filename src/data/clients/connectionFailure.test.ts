/*
 * Checks which text a pupil gets for a failure, with one error per row. The rows mix errors of the
 * sign-in service, the app, the database and the browser, because `backendFailureText` tells them
 * apart by name, code and message.
 */
import {
  AuthApiError,
  AuthRetryableFetchError,
  AuthSessionMissingError,
  FunctionsFetchError,
} from '@supabase/supabase-js';
import { expect, test } from 'vitest';
import { backendFailureText, NO_CONNECTION } from './connectionFailure.ts';

const FAILED = 'Das hat nicht geklappt. Versuche es später noch einmal.';

/** An error as the client returns it for a request to the database. */
function refusal(code: string, message: string) {
  // A plain object without a `name`. A real `Error` with an empty code would count as the app's
  // own, and its English message would be shown.
  return { code, message, details: '', hint: '' } as unknown as Error;
}

// "Melden fehlgeschlagen: …" keeps its prefix only because the app's own errors are recognised
// before the search for connection words, which would match "Verbindung".
test.each<[error: Error, text: string]>([
  [
    new AuthApiError('Invalid login credentials', 400, 'invalid_credentials'),
    'E-Mail oder Passwort ist falsch.',
  ],
  [new AuthApiError('Something new', 400, 'something_new'), FAILED],
  [new AuthSessionMissingError(), 'Deine Anmeldung ist abgelaufen. Melde dich neu an.'],
  [new AuthRetryableFetchError('Failed to fetch', 0), NO_CONNECTION],
  [new Error('Der Code ist abgelaufen.'), 'Der Code ist abgelaufen.'],
  [new Error(`Melden fehlgeschlagen: ${NO_CONNECTION}`), `Melden fehlgeschlagen: ${NO_CONNECTION}`],
  [refusal('P0001', 'Diese Angaben sind zu lang.'), 'Diese Angaben sind zu lang.'],
  [
    refusal('42501', 'Dafür müssen deine Eltern zustimmen.'),
    'Dafür müssen deine Eltern zustimmen.',
  ],
  [refusal('42501', 'new row violates row-level security policy for table "posts"'), FAILED],
  [refusal('57014', 'canceling statement due to statement timeout'), FAILED],
  [refusal('', 'TypeError: Failed to fetch'), NO_CONNECTION],
  [new FunctionsFetchError('offline'), NO_CONNECTION],
  [new TypeError("Cannot read properties of null (reading 'id')"), FAILED],
])('backendFailureText: %s', (error, text) => {
  expect(backendFailureText(error)).toBe(text);
});

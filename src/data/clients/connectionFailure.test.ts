import {
  AuthApiError,
  AuthRetryableFetchError,
  AuthSessionMissingError,
} from '@supabase/supabase-js';
import { expect, test } from 'vitest';
import { backendFailureText, NO_CONNECTION } from './connectionFailure.ts';

test.each<[error: Error, text: string]>([
  [
    new AuthApiError('Invalid login credentials', 400, 'invalid_credentials'),
    'E-Mail oder Passwort ist falsch.',
  ],
  [
    new AuthApiError('Something new', 400, 'something_new'),
    'Das hat nicht geklappt. Versuche es später noch einmal.',
  ],
  [new AuthSessionMissingError(), 'Deine Anmeldung ist abgelaufen. Melde dich neu an.'],
  [new AuthRetryableFetchError('Failed to fetch', 0), NO_CONNECTION],
  [new Error('Der Code ist abgelaufen.'), 'Der Code ist abgelaufen.'],
])('backendFailureText: %s', (error, text) => {
  expect(backendFailureText(error)).toBe(text);
});

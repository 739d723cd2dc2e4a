import * as v from 'valibot';
import { BACKEND_KEY, BACKEND_URL, SESSION_KEY } from '../clients/backend.ts';
import { readStoredJson } from '../device/deviceStorage.ts';

const SessionSchema = v.object({ access_token: v.string(), user: v.object({ id: v.string() }) });

/**
 * Deletes rows from a page that may be closing, which would cancel a request of the backend client.
 * `queryFor` gets the id of the pupil, and returns something like `social_posts?id=eq.5`.
 */
export async function deleteWhileLeaving(queryFor: (userId: string) => string): Promise<void> {
  const session = v.parse(SessionSchema, readStoredJson(SESSION_KEY));
  const { access_token: token, user } = session;
  const answer = await fetch(`${BACKEND_URL}/rest/v1/${queryFor(encodeURIComponent(user.id))}`, {
    method: 'DELETE',
    headers: { apikey: BACKEND_KEY, authorization: `Bearer ${token}` },
    keepalive: true,
  });
  if (!answer.ok) throw new Error(answer.statusText);
}

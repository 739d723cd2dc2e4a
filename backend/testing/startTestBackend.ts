import { createClient, type SupabaseClient, type User } from '@supabase/supabase-js';
import { type BackendOptions, startBackend } from '../local/server.ts';
import { ANON_KEY } from '../local/tokens.ts';

export const TEST_PASSWORD = 'Geheim-123';

export interface TestUser {
  id: string;
  email: string;
  /** A client that is signed in as this user, and shares its session with no other client. */
  client: SupabaseClient;
}

export interface TestBackend {
  url: string;
  anonKey: string;
  /** `birthDate` (YYYY-MM-DD) is stored in the settings. Friends and AI are refused without it. */
  signUp(email: string, birthDate?: string): Promise<TestUser>;
  /** A client that is not signed in. */
  newClient(): SupabaseClient;
  /** Runs SQL with the owner's rights. */
  sql<Row = Record<string, unknown>>(query: string): Promise<Row[]>;
  /** Calls `/dev/…`, the addresses for tests in `local/dev.ts`: by POST if there is a `body`. */
  dev<Answer = unknown>(path: string, body?: object): Promise<Answer>;
  /** Restores the data of a new backend. Tables and procedures that a test has created stay. */
  reset(): Promise<void>;
  close(): Promise<void>;
}

/** A backend in memory on a free port: one for each test file, `reset` between its tests. */
export async function startTestBackend(options?: BackendOptions): Promise<TestBackend> {
  const { url, close } = await startBackend({ ...options, port: 0 });

  function newClient(): SupabaseClient {
    return createClient(url, ANON_KEY, {
      auth: { persistSession: false, autoRefreshToken: false },
      db: { retry: false },
    });
  }

  async function dev<Answer>(path: string, body?: object): Promise<Answer> {
    const response = await fetch(`${url}/dev/${path}`, {
      method: body ? 'POST' : 'GET',
      body: body && JSON.stringify(body),
    });
    const answer = await response.json();
    if (!response.ok) throw new Error(answer.error);
    return answer;
  }

  return {
    url,
    anonKey: ANON_KEY,
    newClient,
    dev,
    sql: (query) => dev('sql', { query }),
    async signUp(email, birthDate) {
      const client = newClient();
      const { data, error } = await client.auth.signUp({ email, password: TEST_PASSWORD });
      if (error) throw error;
      const { id } = data.user as User;
      if (birthDate) {
        const settings = { user_id: id, data: { birthDate } };
        const { error: refused } = await client.from('user_settings').upsert(settings);
        if (refused) throw refused;
      }
      return { id, email, client };
    },
    async reset() {
      await dev('reset', {});
    },
    close,
  };
}

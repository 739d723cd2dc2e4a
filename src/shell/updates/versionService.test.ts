import { afterEach, expect, test, vi } from 'vitest';
import { checkVersionPolicy } from './versionService.ts';
import type { VersionPolicy } from './versions.ts';

/** What the backend client answers to the question for the policy. */
let answer: { data?: VersionPolicy; error?: { message: string }; status: number };

vi.mock('#/data/backend.ts', () => ({
  openBackend: async () => ({
    from: (table: string) => ({
      select: () =>
        table === 'app_versions'
          ? Promise.resolve({ error: { message: 'no such table' }, status: 404 })
          : { eq: () => ({ maybeSingle: async () => answer }) },
    }),
  }),
}));

afterEach(() => {
  localStorage.clear();
  vi.unstubAllGlobals();
});

function runVersion(version: string) {
  const plugins = { App: { getInfo: async () => ({ version }) } };
  vi.stubGlobal('PultinoNative', { platform: 'android', plugins });
}

const POLICY = { id: 1, min_version: '1.7', latest_version: '1.10' };
const online = () => {
  answer = { data: POLICY, status: 200 };
};
const offline = () => {
  answer = { error: { message: 'TypeError: Failed to fetch' }, status: 0 };
};
const refusing = () => {
  answer = { error: { message: 'permission denied' }, status: 403 };
};

test('the policy decides between a required, an optional and no update', async () => {
  online();
  runVersion('1.6.2');
  expect(await checkVersionPolicy()).toMatchObject({ isUpdateRequired: true, policy: POLICY });
  runVersion('1.9');
  expect(await checkVersionPolicy()).toMatchObject({
    isUpdateRequired: false,
    isOptionalUpdateAvailable: true,
    latestVersion: '1.10',
  });
  runVersion('1.11');
  expect(await checkVersionPolicy()).toMatchObject({ isOptionalUpdateAvailable: false });
});

test('a refused version stays blocked without a network, an updated one opens', async () => {
  online();
  runVersion('1.6.2');
  await checkVersionPolicy();

  offline();
  expect(await checkVersionPolicy()).toMatchObject({ isUpdateRequired: true });
  runVersion('1.7');
  expect(await checkVersionPolicy()).toMatchObject({ isUpdateRequired: false });
});

test('a refusal from before the version was remembered blocks, too', async () => {
  localStorage.setItem('pultino:force_update_active', '1');
  offline();
  expect(await checkVersionPolicy()).toMatchObject({ isUpdateRequired: true });
});

test('a failed question neither blocks nor forgets', async () => {
  online();
  runVersion('1.6.2');
  await checkVersionPolicy();

  refusing();
  expect(await checkVersionPolicy()).toMatchObject({
    isUpdateRequired: false,
    error: 'permission denied',
  });
  offline();
  expect(await checkVersionPolicy()).toMatchObject({ isUpdateRequired: true });
});

test('a supported version ends the block', async () => {
  localStorage.setItem('pultino:force_update_active', '1');
  online();
  runVersion('1.7');
  await checkVersionPolicy();
  offline();
  expect(await checkVersionPolicy()).toMatchObject({ isUpdateRequired: false });
});

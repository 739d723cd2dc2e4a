import { afterEach, expect, test, vi } from 'vitest';
import { BackendRefusal } from '#/data/clients/backend.ts';
import { pretendNativeShell } from '#/testing/nativeShell.ts';
import { checkVersionPolicy } from './versionService.ts';
import type { VersionPolicy } from './versions.ts';

const readPolicies = vi.hoisted(() => vi.fn<() => Promise<VersionPolicy[]>>());

vi.mock('#/data/clients/backend.ts', async (original) => ({
  ...(await original<typeof import('#/data/clients/backend.ts')>()),
  readPublicRows: () => readPolicies(),
}));

afterEach(() => {
  localStorage.clear();
  vi.unstubAllGlobals();
});

function runVersion(version: string) {
  const plugins = { App: { getInfo: async () => ({ version }) } };
  pretendNativeShell('android', plugins);
}

const POLICY = { id: 1, min_version: '1.7', latest_version: '1.10' };
const online = () => readPolicies.mockResolvedValue([POLICY]);
const offline = () => readPolicies.mockRejectedValue(new TypeError('Failed to fetch'));
const refusing = () => readPolicies.mockRejectedValue(new BackendRefusal('permission denied'));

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

async function blockVersion() {
  online();
  runVersion('1.6.2');
  await checkVersionPolicy();
}

test('a refused version stays blocked without a network, an updated one opens', async () => {
  await blockVersion();
  offline();
  expect(await checkVersionPolicy()).toMatchObject({ isUpdateRequired: true });
  runVersion('1.7');
  expect(await checkVersionPolicy()).toMatchObject({ isUpdateRequired: false });
});

test('a stored block that does not say which version was refused still applies', async () => {
  localStorage.setItem('pultino:force_update_active', '1');
  offline();
  expect(await checkVersionPolicy()).toMatchObject({ isUpdateRequired: true });
});

test('an error response blocks no version, not even one that was blocked before', async () => {
  await blockVersion();
  refusing();
  expect(await checkVersionPolicy()).toMatchObject({
    isUpdateRequired: false,
    error: 'permission denied',
  });
});

test('an error response does not end the block that applies without a network', async () => {
  await blockVersion();
  refusing();
  await checkVersionPolicy();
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

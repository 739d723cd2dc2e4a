import { expect, test } from 'vitest';
import { compareVersions, isVersionSupported } from './versions.ts';

test.each([
  ['1.4', '1.4.0', 0],
  ['v1.6', '1.6.0', 0],
  ['v2.0', '1.10.3', 1],
  ['1.9', '1.10', -1],
  ['1.4.0.1', '1.4', 1],
  ['', '0.0.1', -1],
  ['1.x.3', '1.0.3', 0],
])('%s compared to %s: %i', (a, b, order) => {
  expect(compareVersions(a, b)).toBe(order);
});

test.each<[rule: string, version: string, minVersion: string | null | undefined, isFine: boolean]>([
  ['a version below the minimum is refused', '1.3.9', '1.4', false],
  ['the minimum itself is supported', '1.4', '1.4.0', true],
  ['a blocked version is refused', '1.5.0', null, false],
  ['without a policy, every version is supported', '1.5.0', undefined, true],
])('%s', (_rule, version, minVersion, isFine) => {
  const policy = { id: 1, min_version: minVersion, blocked_versions: ['v1.5'] };
  expect(isVersionSupported(version, minVersion === undefined ? null : policy)).toBe(isFine);
});

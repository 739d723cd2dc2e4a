import { afterEach, expect, test, vi } from 'vitest';
import { readCoarsePosition } from './positionService.ts';

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

test.each([
  ['the position when the pupil allows it after some time', 15_000, { lat: 48.1, lon: 11.6 }],
  ['null when the pupil never answers the prompt', Number.POSITIVE_INFINITY, null],
])('readCoarsePosition returns %s', async (_case, answerMs, position) => {
  vi.useFakeTimers();
  const getCurrentPosition = (tell: (position: unknown) => void) => {
    const answer = () => tell({ coords: { latitude: 48.1, longitude: 11.6 } });
    if (Number.isFinite(answerMs)) setTimeout(answer, answerMs);
  };
  vi.stubGlobal('navigator', { geolocation: { getCurrentPosition } });

  const reading = readCoarsePosition();
  await vi.advanceTimersByTimeAsync(30_000);
  expect(await reading).toEqual(position);
});

import { act, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { pretendNativeShell } from '#/testing/nativeShell.ts';
import { QrScanner } from './QrScanner.tsx';
import { watchForQrCode } from './qrReaderService.ts';

vi.mock('./qrReaderService.ts', () => ({ watchForQrCode: vi.fn(() => () => {}) }));

const track = { stop: vi.fn() };
const stream = { getTracks: () => [track], getVideoTracks: () => [track] };

beforeEach(() => {
  track.stop.mockClear();
  vi.spyOn(HTMLMediaElement.prototype, 'play').mockResolvedValue();
});
afterEach(() => vi.unstubAllGlobals());

async function openCamera(getUserMedia: () => Promise<unknown> = async () => stream) {
  vi.stubGlobal('navigator', { userAgent: '', mediaDevices: { getUserMedia } });
  const onScanResult = vi.fn();
  const view = render(<QrScanner onScanResult={onScanResult} />);
  await act(async () => fireEvent.click(screen.getByText('Kamera jetzt öffnen')));
  return { ...view, onScanResult };
}

test('the scanner reports only the first code, and then stops the camera', async () => {
  const { onScanResult } = await openCamera();
  const onText = vi.mocked(watchForQrCode).mock.lastCall?.[1];
  act(() => {
    onText?.('abc234');
    onText?.('zzz234');
  });
  expect(onScanResult.mock.calls).toEqual([[{ type: 'friendCode', value: 'ABC234' }]]);
  expect(track.stop).toHaveBeenCalled();
});

test('the camera stops when the page is hidden', async () => {
  await openCamera();
  vi.spyOn(document, 'visibilityState', 'get').mockReturnValueOnce('hidden');
  fireEvent(document, new Event('visibilitychange'));
  expect(track.stop).toHaveBeenCalled();
  screen.getByText('Kamera aktivieren');
});

test('the camera stops when the scanner is closed', async () => {
  (await openCamera()).unmount();
  expect(track.stop).toHaveBeenCalled();
});

test('a camera that starts after the scanner was closed is stopped', async () => {
  let allow = (_stream: unknown) => {};
  const { unmount } = await openCamera(
    () =>
      new Promise((resolve) => {
        allow = resolve;
      }),
  );
  unmount();
  await act(async () => allow(stream));
  expect(track.stop).toHaveBeenCalled();
});

test.each([
  ['NotAllowedError', 'Permission denied', 'Kamerazugriff wurde im Browser abgelehnt'],
  ['NotAllowedError', 'Permission denied by system', 'macOS blockiert'],
  ['NotReadableError', '', 'bereits von einer anderen App'],
])('the camera error %s "%s" is explained to the pupil', async (name, message, text) => {
  await openCamera(() => Promise.reject(new DOMException(message, name)));
  expect(screen.getByRole('alert').textContent).toContain(text);
});

test('when the native app may not use the camera, the message names the settings of the device', async () => {
  pretendNativeShell('ios');
  await openCamera(() => Promise.reject(new DOMException('', 'NotAllowedError')));
  pretendNativeShell('web');
  expect(screen.getByRole('alert').textContent).toContain('in den Einstellungen deines Geräts');
});

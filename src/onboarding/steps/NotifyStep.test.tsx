import { act, fireEvent, render, screen } from '@testing-library/react';
import { useState } from 'react';
import { afterEach, expect, test, vi } from 'vitest';
import { DEFAULT_NOTIFICATION_SETTINGS } from '#/data/model/settings.ts';
import { pretendNativeShell } from '#/testing/nativeShell.ts';
import { NotifyStep } from './NotifyStep.tsx';

function Step() {
  const [notifications, setNotifications] = useState(DEFAULT_NOTIFICATION_SETTINGS);
  return <NotifyStep {...{ notifications, setNotifications }} next={() => {}} />;
}

function showOnPhone(answer: string) {
  const requestPermissions = vi.fn(() => ({ display: answer }));
  pretendNativeShell('ios', {
    LocalNotifications: { checkPermissions: () => ({ display: 'prompt' }), requestPermissions },
    LiveActivityPlugin: { isSupported: () => ({ available: true, enabled: true }) },
  });
  render(<Step />);
  return requestPermissions;
}

const tap = (label: string) => act(async () => fireEvent.click(screen.getByLabelText(label)));
const switchedOn = () =>
  screen.queryAllByRole('switch', { checked: true }).map((one) => one.getAttribute('aria-label'));

afterEach(() => pretendNativeShell('web'));

test('a browser without an account offers no reminders', async () => {
  render(<Step />);
  await screen.findByText(/^Dafür brauchst du ein Konto/);
  expect(screen.queryAllByRole('switch')).toEqual([]);
});

test('the first reminder asks for permission, and each one is switched on alone', async () => {
  const request = showOnPhone('granted');
  await screen.findByText('Später entscheiden');
  await tap('Hausaufgaben');
  await screen.findByText('Weiter');
  expect(switchedOn()).toEqual(['Hausaufgaben']);

  await tap('Prüfungen');
  expect(switchedOn()).toEqual(['Hausaufgaben', 'Prüfungen']);
  expect(request).toHaveBeenCalledOnce();
});

test('without permission the reminders stay off, but the live lesson can be switched on', async () => {
  const request = showOnPhone('denied');
  await tap('Hausaufgaben');
  await screen.findByText(/^Mitteilungen sind für pultino ausgeschaltet/);
  await tap('Lernziele');
  await tap('Unterricht live');
  expect(switchedOn()).toEqual(['Unterricht live']);
  expect(request).toHaveBeenCalledOnce();
});

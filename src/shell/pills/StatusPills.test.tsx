import { fireEvent, render, screen, waitFor } from '@testing-library/react';
import { MemoryRouter } from 'react-router';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { setClock } from '#/data/base/clock.ts';
import type { Lesson, LessonChange } from '#/data/model/records.ts';
import { type AppSettings, DEFAULT_SETTINGS } from '#/data/model/settings.ts';
import { useAppStore } from '#/data/store/store.ts';
import { buildSubject } from '#/testing/buildRecords.ts';
import type { Announcement } from './announcementService.ts';
import { DemoExitDialog } from './DemoExitDialog.tsx';
import { StatusPills } from './StatusPills.tsx';

/** The backend's announcement. An older backend does not send `dismissible`. */
const backend = vi.hoisted(() => ({ announcement: null as Partial<Announcement> | null }));
vi.mock('#/data/clients/backend.ts', async (original) => ({
  ...(await original<object>()),
  readPublicRows: async () => (backend.announcement ? [backend.announcement] : []),
}));

const exitDemoMode = vi.hoisted(() => vi.fn<() => Promise<void>>());
vi.mock('#/data/demo/demoModeService.ts', async (original) => ({
  ...(await original<object>()),
  exitDemoMode,
}));

const german = buildSubject({ id: 'german', name: 'Deutsch' });
const running: Lesson = {
  id: 'running',
  subjectId: 'german',
  weekday: 2,
  start: '08:00',
  end: '09:30',
};
const settings: AppSettings = { ...DEFAULT_SETTINGS, id: 'app' };

beforeEach(() => {
  setClock(new Date(2026, 8, 1, 9).getTime());
  vi.stubGlobal('matchMedia', () => ({
    matches: true,
    addEventListener() {},
    removeEventListener() {},
  }));
  useAppStore.setState({ subjects: [german], lessons: [running], settings });
});
afterEach(() => {
  setClock(null);
  vi.unstubAllGlobals();
  localStorage.clear();
  backend.announcement = null;
  useAppStore.setState(useAppStore.getInitialState(), true);
});

function openBar(props = {}) {
  return render(
    <MemoryRouter>
      <StatusPills {...props} />
    </MemoryRouter>,
  );
}

const expanded = () => document.querySelector('.status-pill[data-open] b')?.textContent;

test('the pupil decides which pill is expanded, or none', () => {
  localStorage.setItem('pultino:demo_mode_started', '1');
  useAppStore.setState({ settings: { ...settings, demo: true } });
  openBar();
  expect(expanded()).toBe('Demo-Modus aktiv');

  fireEvent.click(screen.getByRole('button', { name: 'Unterricht umschalten' }));
  expect(expanded()).toBe('Deutsch');
  fireEvent.click(screen.getByRole('button', { name: 'Unterricht umschalten' }));
  expect(expanded()).toBeUndefined();
});

test('a cancelled lesson has no pill', () => {
  const day = new Date(2026, 8, 1).getTime();
  const change = { id: 'c', lessonId: 'running', date: day, kind: 'entfall' } as LessonChange;
  useAppStore.setState({ lessonChanges: [change] });
  openBar();
  expect(document.querySelector('.status-pill')).toBeNull();
});

test('with `includeActivities: false`, a lesson has no pill', () => {
  openBar({ includeActivities: false });
  expect(document.querySelector('.status-pill')).toBeNull();
});

test('an announcement that can no longer be removed is shown even if the pupil removed it before', async () => {
  backend.announcement = { id: 'a', message: 'Wartung am Samstag', dismissible: false };
  localStorage.setItem('dismissed-announcement-a', '1');
  openBar();
  await waitFor(() => expect(expanded()).toBe('Wartung am Samstag'));
  // The pill cuts off a long message, so its tooltip shows the whole text.
  screen.getByTitle('Wartung am Samstag');
});

test('a removed announcement stays away, also if the backend does not send `dismissible`', async () => {
  backend.announcement = { id: 'a', message: 'Neu' };
  const { unmount } = openBar();
  fireEvent.click(await screen.findByRole('button', { name: 'Ankündigung entfernen' }));
  expect(expanded()).toBe('Deutsch');

  unmount();
  openBar();
  await new Promise((done) => setTimeout(done));
  expect(expanded()).toBe('Deutsch');
});

test('while the demo is ending, its dialog can neither be closed nor confirmed again; after a failure it can', async () => {
  let fail: (cause: Error) => void = () => {};
  exitDemoMode.mockReturnValue(
    new Promise((_done, reject) => {
      fail = reject;
    }),
  );
  const onClose = vi.fn();
  render(<DemoExitDialog open onClose={onClose} />);
  fireEvent.click(screen.getByRole('button', { name: 'Demo beenden' }));
  fireEvent.click(screen.getByRole('button', { name: 'Wird beendet...' }));
  fireEvent.keyDown(document.body, { key: 'Escape' });
  expect(exitDemoMode).toHaveBeenCalledTimes(1);
  expect(onClose).not.toHaveBeenCalled();

  fail(new Error('Die Daten sind gesperrt.'));
  expect((await screen.findByRole('alert')).textContent).toBe('Die Daten sind gesperrt.');
  fireEvent.click(screen.getByRole('button', { name: 'Abbrechen' }));
  expect(onClose).toHaveBeenCalled();
});

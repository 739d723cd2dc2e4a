import { fireEvent, render, screen } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { db } from '#/data/clients/database.ts';
import { claimPlanner, isReturning, noteReturning } from '#/data/device/plannerOwner.ts';
import { useAppStore } from '#/data/store/store.ts';
import { answerQuestion } from '#/testing/questions.ts';
import { startWithYear } from '#/testing/testStore.ts';
import { BackupCard } from './BackupCard.tsx';

beforeEach(() => startWithYear());

test('a backup replaces the planner after a question, and any other file is refused', async () => {
  const { container } = render(<BackupCard />);
  fireEvent.click(screen.getByRole('button', { name: /^Erweiterte Wiederherstellung/ }));
  function pick(text: string) {
    const picker = container.querySelector('input[type=file]') as HTMLInputElement;
    fireEvent.change(picker, { target: { files: [new File([text], 'file.json')] } });
  }

  pick('{"x":1}');
  await screen.findByText(/Das ist keine Pultino-Sicherung/);
  expect(screen.queryByRole('dialog')).toBeNull();

  await useAppStore.getState().setSettings({ name: 'Lena' });
  claimPlanner('lena');
  noteReturning(null);
  const settings = '"settings":{"name":"Ben"}';
  pick(`{"exportedAt":"2026-12-10T12:00:00Z",${settings},"subjects":[{"name":"Physik"}]}`);
  // The question shows whose backup it is, its date and its content, so that the pupil notices in
  // time when it is the wrong one.
  await screen.findByText(/Sicherung von Ben vom 10\.12\.2026 · 0 Schuljahre, 1 Fach, 0 Noten/);
  screen.getByText(/Hier: 1 Schuljahr, 0 Fächer.* Hier heißt du Lena\. Auch dein Name/);
  await answerQuestion('Ersetzen');
  await screen.findByText(/Import erfolgreich/);
  // Lena is signed out, and has Ben's planner now: her account does not simply get it.
  expect(isReturning('lena')).toBe(true);
});

test('the pupil is told when the planner could not be exported', async () => {
  vi.spyOn(db.settings, 'get').mockRejectedValueOnce(new Error('connection lost'));
  render(<BackupCard />);
  fireEvent.click(screen.getByRole('button', { name: 'Exportieren' }));
  await screen.findByText(/nicht gesichert/);
});

import { renderHook } from '@testing-library/react';
import { afterEach, expect, test } from 'vitest';
import { buildFlashcard } from '#/testing/buildRecords.ts';
import { restart, startWithYear } from '#/testing/testStore.ts';
import { setClock } from '../base/clock.ts';
import { db } from '../clients/database.ts';
import { useAppStore } from '../store/store.ts';
import { useStudyStreak } from './useStudyStreak.ts';

afterEach(() => setClock(null));

test('learning the same card every day extends the streak, even if the card is deleted later', async () => {
  const noon = (day: number) => new Date(2026, 9, day, 12).getTime();
  await startWithYear();
  // An earlier version has stored only the time of the last review.
  await db.flashcards.add(buildFlashcard({ id: 'card', reviewedAt: noon(5) }));
  await restart();
  for (const day of [6, 7, 8]) {
    setClock(noon(day));
    await useAppStore.getState().reviewCards(new Map([['card', 'wrong']]));
  }
  await useAppStore.getState().deleteCard('card');
  await restart();
  const { result } = renderHook(() => useStudyStreak(noon(8)));
  expect(result.current).toEqual({ days: 4, record: 4 });
});

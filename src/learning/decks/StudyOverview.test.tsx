import { fireEvent, render } from '@testing-library/react';
import { afterEach, expect, test } from 'vitest';
import { setClock } from '#/data/base/clock.ts';
import { buildFlashcard } from '#/testing/buildRecords.ts';
import { StudyOverview } from './StudyOverview.tsx';

const october = (day: number, hour: number) => new Date(2026, 9, day, hour).getTime();

afterEach(() => setClock(null));

test('a page that stays open updates the number of due cards as time passes', () => {
  setClock(october(5, 19));
  const cards = [buildFlashcard({ box: 2, reviewedAt: october(5, 18) })];
  const { container } = render(<StudyOverview cards={cards} onOpenBox={() => {}} />);
  expect(container.textContent).toMatch(
    /Für heute ist alles gelernt\.1 kommt morgen ab 18:00 Uhr dazu/,
  );

  const wakeAt = (time: number) => {
    setClock(time);
    fireEvent(document, new Event('visibilitychange'));
  };
  wakeAt(october(6, 15));
  expect(container.textContent).toMatch(
    /Im Moment ist alles gelernt\.1 kommt heute ab 18:00 Uhr dazu/,
  );
  wakeAt(october(6, 18));
  expect(container.textContent).toMatch(/^Jetzt fällig1KarteAlle fälligen lernen/);
});

import { render } from '@testing-library/react';
import { expect, test } from 'vitest';
import { db } from '#/data/clients/database.ts';
import type { Region } from '#/data/model/records.ts';
import { buildSubject } from '#/testing/buildRecords.ts';
import { restart, startWithYear } from '#/testing/testStore.ts';
import { MittlereReifeCard } from './MittlereReifeCard.tsx';

test.each<[region: Region, shown: RegExp]>([
  [{ country: 'DE', subdivision: 'DE-BY' }, /Noch nicht bestanden/],
  [
    { country: 'DE', subdivision: 'DE-BW' },
    /^Mittlere ReifeDeine Prüfungsnoten: Mathematik 6 und 5/,
  ],
  [{ country: 'CH' }, /^Mittlere ReifeDeine Prüfungsnoten: Mathematik 6 und 5/],
])('exam grades are rated only by known rules: %j', async (region, shown) => {
  const exams = { examSubjectIds: ['maths'], written: { maths: 6 }, oral: { maths: 5 } };
  await startWithYear({ schoolType: 'R', region, abschluss: { gruppe: 'I', ...exams } });
  await db.subjects.add(buildSubject({ id: 'maths', schoolYearId: 'year' }));
  await restart();
  expect(render(<MittlereReifeCard />).container.textContent).toMatch(shown);
});

import { expect, test } from 'vitest';
import { buildSubject } from '#/testing/buildRecords.ts';
import { BAVARIAN_GRADING } from '#/testing/gradingSettings.ts';
import { parseQuickEntry } from './parseQuickEntry.ts';

const maths = buildSubject({ name: 'Mathematik', short: 'M' });
const english = buildSubject({ name: 'Englisch', short: 'E' });
const art = buildSubject({ name: 'Kunst', short: 'Ku' });

const subjectDuringMaths = (text: string, subjects = [maths]) =>
  parseQuickEntry({
    text,
    subjects,
    system: 'deutschland',
    config: BAVARIAN_GRADING,
    now: new Date(2026, 9, 6),
    activeSubjectId: maths.id,
  }).subjectId;

test.each([
  ...['S. 42', 'nr 3 und 4', '112/3', '7b', 'ha bis fr', 'arbeitsblatt fertig machen', 'ex 2+'],
  ...['hab ne drei bekommen', 'stegreifaufgabe freitag', 'lesen ns', 'brüche üben', 'heft abgeben'],
  ...['zirkel mitbringen', 'klimadiagramm 13.10.', 'referatsthema aussuchen', '10 vokabeln'],
])('during maths, "%s" is about maths', (text) => {
  expect(subjectDuringMaths(text)).toBe(maths.id);
});

test.each([
  ...['mama anrufen wegen frauenarzt', 'pille abholen', 'pille um 8', '2 tabletten nehmen'],
  ...[
    'tampons kaufen',
    'lisa zurückschreiben',
    'geschenk für tom besorgen',
    'jacke bei leon holen',
  ],
  ...['20 euro von ben zurück', 'hund rausbringen am 12.10.', '0176 1234567 anrufen', 'schwanger?'],
  ...[
    'fahrschule prüfung samstag',
    'drogentest',
    'lukas ist süß',
    'tagebuch schreiben',
    'bh kaufen',
  ],
  ...['papa fragen wegen scheidung', 'mit rauchen aufhören', 'netflix passwort ändern', 'party fr'],
  ...['facharbeit abgeben', 'praktikumsmappe fertig machen'],
])('during maths, "%s" is not about maths', (text) => {
  expect(subjectDuringMaths(text)).toBeUndefined();
});

test.each([
  ['vokabeln unit 2 bis mittwoch', [maths, english], english.id],
  ['vokabeltest freitag', [maths, english], english.id],
  ['wasserfarben mitbringen', [maths, art], undefined],
  ['vokabeln unit 2 bis mittwoch', [maths], maths.id],
])(
  'during maths, the subject of "%s" depends on the other subjects',
  (text, subjects, subjectId) => {
    expect(subjectDuringMaths(text, subjects)).toBe(subjectId);
  },
);

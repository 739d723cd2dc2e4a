import { expect, test } from 'vitest';
import { isoLocal } from '#/data/base/dates.ts';
import { type DatePhrase, parseDatePhrases } from './datePhrases.ts';

/** A Tuesday. */
const now = new Date(2026, 9, 6, 14, 30);

function written({ from, to, prep, isVague }: DatePhrase): string {
  const days = [...new Set([from, to].map(isoLocal))].join(' to ');
  return `${prep} ${days}${isVague ? ' vague' : ''}`.trim();
}

test.each<[text: string, phrases: string[]]>([
  ['nächste Woche Freitag', ['2026-10-16']],
  ['Sonntag in der übernächsten Woche', ['2026-10-25']],
  ['letzte Woche', ['2026-09-28 to 2026-10-04']],
  ['diese Woche', ['2026-10-06 to 2026-10-11']],
  ['letzten Monat', ['2026-09-01 to 2026-09-30']],
  ['in diesem Monat', ['2026-10-06 to 2026-10-31']],
  ['im März', ['2026-03-01 to 2026-03-31']],
  ['seit September', ['ab 2026-09-01 to 2026-09-30']],
  ['in drei Wochen', ['2026-10-27']],
  ['vor 3 Tagen', ['2026-10-03']],
  ['in 3 Tage', ['2026-10-09']],
  ['bis zum 3.5.', ['bis 2027-05-03']],
  ['31.4. oder 29.2.2027 oder 3.5.123', []],
  ['seit dem 3. Mai 2026', ['ab 2026-05-03']],
  ['vom 3. bis 5. mai', ['von 2027-05-03 to 2027-05-05']],
  ['verschieb Bio von Freitag auf morgen', ['von 2026-10-09', 'auf 2026-10-07']],
  ['bis fr.', ['bis 2026-10-09']],
  ['am so', ['2026-10-11']],
  ['guten Morgen', []],
  ['heute morgen', ['2026-10-06']],
  ['mrogen, gesten, tomorrow, heut', ['2026-10-07', '2026-10-05', '2026-10-07', '2026-10-06']],
  ['dienstags', ['2026-10-06']],
  ['letzten Dienstag, nächsten Dienstag', ['2026-09-29', '2026-10-13']],
  ['vorletzten Dienstag, am 12ten', ['2026-09-22', '2026-10-12']],
  ['Montagsdemo, émontag', []],
  ['wir mögen Gestein', []],
  ['am 15.1', ['2027-01-15']],
  ['die 3. Aufgabe, am 3.', ['2026-11-03']],
  ['15. jan oder 2 Okt', ['2027-01-15', '2027-10-02']],
  ['am dienstag, 13.10.', ['2026-10-13']],
  ['Dienstag, den 13. Oktober', ['2026-10-13']],
  ['do oder fr.', ['2026-10-08', '2026-10-09']],
  ['Ende der Woche, Ende nächster Woche', ['2026-10-09', '2026-10-16']],
  ['am Wochenende', ['2026-10-10 to 2026-10-11']],
  ['übernächsten Montag', ['2026-10-19']],
  ['Freitag in zwei Wochen', ['2026-10-23']],
  ['in zwei Wochen am Freitag', ['2026-10-23']],
  ['12.-16.10.', ['2026-10-12 to 2026-10-16']],
  ['am 3. Dezember 17:00', ['2026-12-03']],
  ['am letzten Freitag im Januar', ['2027-01-29']],
  ['am Mittwoch nach den Ferien, Dienstag nach Fasching', ['2026-10-07 vague', '2026-10-06 vague']],
  ['am Freitag nach der Schule, Montag vor Mathe', ['2026-10-09', '2026-10-12']],
])('parseDatePhrases: %s', (text, phrases) => {
  expect(parseDatePhrases(text, now).map(written)).toEqual(phrases);
});

test('a month later is the same day of the month, or the last day of a shorter month', () => {
  const phrases = parseDatePhrases('in einem Monat, in zwei Monaten', new Date(2027, 0, 31));
  expect(phrases.map(written)).toEqual(['2027-02-28', '2027-03-31']);
});

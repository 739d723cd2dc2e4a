import type { Subject } from '#/data/model/records.ts';
import type { SchoolWords } from '#/data/model/schoolWords.ts';
import { gradeScale } from '#/data/subjects/gradeScales.ts';

/**
 * The placeholders of the capture bar, with the pupil's own subjects as examples. A narrow bar has
 * only room for the example itself.
 */
export function captureHints(
  subjects: Subject[],
  { tests }: SchoolWords,
  isNarrow: boolean,
): string[] {
  if (subjects.length === 0) return ['Schnell anlegen …'];
  const [first, second = first] = subjects.map(({ short, name }) => short || name);
  const test = tests.stegreif.short;
  const goodMark = gradeScale(subjects[0].system).goodIsLow ? '2+' : '11';
  if (isNarrow) {
    return [
      `${first} ${test} ${goodMark}`,
      `${second} Referat Fr`,
      'Krank bis Freitag',
      `${first} S. 42 bis Fr`,
      'Was hab ich auf?',
    ];
  }
  return [
    `Schnell anlegen, z. B. ${first} ${test} ${goodMark}`,
    `Schnell anlegen, z. B. ${second} Referat morgen`,
    'Schnell anlegen, z. B. Krank bis Freitag',
    `Schnell anlegen, z. B. ${first} Seite 42 bis Freitag`,
    'Frag pultino KI, z. B. Wann ist meine nächste Aufgabe?',
  ];
}

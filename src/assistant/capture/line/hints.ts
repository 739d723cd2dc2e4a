import type { Subject } from '#/data/model/records.ts';

/** The placeholders of the empty line, with the pupil's own subjects as examples. */
export function captureHints(subjects: Subject[]): string[] {
  if (subjects.length === 0) return ['Schnell anlegen …'];
  const [first, second = first] = subjects.map(({ short, name }) => short || name);
  return [
    `Schnell anlegen, z. B. ${first} Ex 2+`,
    `Schnell anlegen, z. B. ${second} Referat morgen`,
    'Schnell anlegen, z. B. Krank bis Freitag',
    `Schnell anlegen, z. B. ${first} Seite 42 bis Freitag`,
    'Frag pultino AI, z. B. Wann ist meine nächste Aufgabe?',
  ];
}

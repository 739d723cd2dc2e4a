export interface FormulaVariant {
  id: string;
  label: string;
  subLabel: string;
  caption: string;
  scope: string;
  /** The text before the fraction, or the whole formula if it has no fraction. */
  lead: string;
  fraction?: { summands: [string, string]; divisor: number };
  note?: string;
  example: string;
  resultLabel: string;
  result: string;
}

export const HALF_YEAR_FORMULA_VARIANTS: FormulaVariant[] = [
  {
    id: 'standard',
    label: 'Standard (1:1)',
    subLabel: 'Klausurfach',
    caption: 'Standardkurs · § 29 Abs. 2 Satz 2',
    scope: 'Mathe, Deutsch, Sprachen, Naturwissenschaften & Co.',
    lead: 'Halbjahresleistung =',
    fraction: { summands: ['Schulaufgabe (Klausur)', '⌀ kleine Leistungsnachweise'], divisor: 2 },
    example: '(11 P [Klausur] + 14 P [⌀ mündlich/Exen]) ÷ 2 = 12,50 P',
    resultLabel: 'Zeugnisnote:',
    result: '13 Punkte (1-)',
  },
  {
    id: 'klausurfrei',
    label: '13/2 Grundkurs',
    subLabel: 'Keine Klausur',
    caption: 'Abitur-Halbjahr 13/2 · § 29 Abs. 2 Satz 3',
    scope: 'Grundlegende Fächer (ohne Deutsch, Mathe, Leistungsfach)',
    lead: 'Halbjahresleistung = 100% ⌀ kleine Leistungsnachweise',
    note: 'In den Grundkursen wird in 13/2 keine Schulaufgabe mehr geschrieben. Die Note speist sich komplett aus Unterrichtsbeiträgen, Exen und Referaten.',
    example: 'Mündlich 12 P, Stegreifaufgabe 10 P → Schnitt: 11,00 P',
    resultLabel: 'Zeugnisnote:',
    result: '11 Punkte (2)',
  },
  {
    id: 'sport',
    label: 'Sport (2:1)',
    subLabel: 'Praxis 2×',
    caption: 'Fach Sport · § 29 Abs. 5 BayGSO',
    scope: 'Sportpraxis zählt doppelt gegenüber der Theorie',
    lead: 'Halbjahresleistung =',
    fraction: { summands: ['2 × Sportpraxis', '1 × kleine Leistungen / Theorie'], divisor: 3 },
    example: '(2 × 15 P [Praxis] + 1 × 9 P [Theorie]) ÷ 3 = 39 ÷ 3 = 13,00 P',
    resultLabel: 'Zeugnisnote:',
    result: '13 Punkte (1-)',
  },
  {
    id: 'seminar',
    label: 'W-Seminar',
    subLabel: 'Arbeit + Präsent.',
    caption: 'W-Seminararbeit · § 29 Abs. 6 BayGSO',
    scope: 'Zählt in Block I mit der Wertigkeit von 2 Halbjahresleistungen (max. 30 P)',
    lead: 'Gesamtleistung =',
    fraction: {
      summands: ['3 × schriftliche Arbeit', '1 × Präsentation'],
      divisor: 2,
    },
    example: '(3 × 13 P [Arbeit] + 14 P [Präsentation]) ÷ 2 = 53 ÷ 2 = 26,50 P',
    resultLabel: 'Gesamtwertung:',
    result: '27 Punkte (max. 30 P)',
  },
];

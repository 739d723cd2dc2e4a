const TYPED_SIGNS: Record<string, string> = {
  ...{ œ: 'oe', Œ: 'Oe', æ: 'ae', Æ: 'Ae', π: 'pi' },
  ...{ '’': "'", '‘': "'", '´': "'", '`': "'" },
  ...{ '–': '-', '—': '-', '−': '-', '‑': '-', '·': '*', '⋅': '*', '×': '*' },
  ...{ '→': '->', '≤': '<=', '≥': '>=' },
};
const TYPED_SIGNS_PATTERN = new RegExp(`[${Object.keys(TYPED_SIGNS).join('')}]`, 'g');

/** What is typed in more than one way. */
const SPELLINGS: [pattern: RegExp, plainly: string][] = [
  // 1.000 and 1 000 are 1000, 3,14 is 3.14, and 03.10.1990 is 3.10.1990.
  [/(?<=[1-9][\d. ]*)[. ](?=\d{3}(?!\d))/g, ''],
  [/(?<=\d)[.,] ?(?=\d)/g, '.'],
  [/(?<!\d)0?(\d{1,2})\.0?(\d{1,2})\.(?=\d)/g, '$1.$2.'],
  // An exclamation mark behind a number or a symbol is a factorial.
  [/[¿¡"„“”«»…?]|(?<!\d)[.,;:]|[.,;:](?!\d)|(?<=[\p{L}']{2} ?)!/gu, ' '],
  [/\s+/g, ' '],
  [/ ?([-=+*/^<>%°€]) ?|(?<=\d) (?=\p{L})/gu, '$1'],
  // m·a is also written ma.
  [/(?<!\d)\*|\*(?!\d)/g, ''],
];

/** The text with the signs that a German keyboard has. */
export function keyboardText(text: string): string {
  return (
    text
      // 10² is not 102.
      .replace(/(?<=\d)(?=[⁰¹²³⁴-⁹⁻])|(?=⁻[¹²³⁴-⁹])/g, '^')
      .replace(/[¹²³\u2070-\u209c]/g, (sign) => sign.normalize('NFKC'))
      .replace(/(?<!\d)\^(?![-−])/g, '')
      .replace(TYPED_SIGNS_PATTERN, (sign) => TYPED_SIGNS[sign])
      .replace(/\s+/g, ' ')
      .trim()
  );
}

/** The text with its blanks, punctuation and numbers in one form. */
export function plainSpelling(text: string): string {
  const plain = SPELLINGS.reduce(
    (last, [pattern, plainly]) => last.replace(pattern, plainly),
    text,
  );
  return plain.trim() || text;
}

/** Without capitals, accents and hyphens. */
export function foldAnswer(text: string): string {
  return text
    .toLocaleLowerCase('de')
    .replaceAll('ß', 'ss')
    .normalize('NFD')
    .replace(/[\u0300-\u036f]/g, '')
    .replace(/(?<=\p{L}{2})-(?=\p{L})|(?<=\p{L})-(?=\p{L}{2})/gu, ' ');
}

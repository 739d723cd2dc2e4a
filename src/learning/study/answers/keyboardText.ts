const TYPED_SIGNS: Record<string, string> = {
  ...{ œ: 'oe', Œ: 'Oe', æ: 'ae', Æ: 'Ae', π: 'pi' },
  ...{ '’': "'", '‘': "'", '´': "'", '`': "'" },
  ...{ '–': '-', '—': '-', '−': '-', '‑': '-', '·': '*', '⋅': '*', '×': '*' },
  ...{ '→': '->', '≤': '<=', '≥': '>=' },
};
const TYPED_SIGNS_PATTERN = new RegExp(`[${Object.keys(TYPED_SIGNS).join('')}]`, 'g');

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

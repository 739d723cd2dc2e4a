/** Created at the first comparison: loading its tables would delay the first page. */
let germanCollator: Intl.Collator | undefined;

/** Compares two texts for sorting by the German alphabet. */
export function compareGerman(a: string, b: string): number {
  germanCollator ??= new Intl.Collator('de-DE');
  return germanCollator.compare(a, b);
}

const decimalFormats = new Map<number, Intl.NumberFormat>();

/** With a decimal comma and exactly the given number of decimals, halves rounded away from 0. */
export function formatGermanDecimal(value: number, digits: number): string {
  let format = decimalFormats.get(digits);
  if (!format) {
    format = new Intl.NumberFormat('de-DE', {
      minimumFractionDigits: digits,
      maximumFractionDigits: digits,
      useGrouping: false,
      // Without this, small negative values would become "-0,00".
      signDisplay: 'negative',
    });
    decimalFormats.set(digits, format);
  }
  return format.format(value);
}

/** "1 Fach", "2 Fächer" */
export function countOf(count: number, one: string, many: string): string {
  return `${count} ${count === 1 ? one : many}`;
}

/** Changes only the first letter to upper case, for the start of a sentence or a label. */
export function withCapital(text: string): string {
  return text.charAt(0).toUpperCase() + text.slice(1);
}

const FOLDED_LETTERS: Record<string, string> = { ä: 'ae', ö: 'oe', ü: 'ue', ß: 'ss' };

/** The form in which typed words and sentences are compared: lower case, without umlauts and ß. */
export function foldGerman(text: string): string {
  return text.toLowerCase().replace(/[äöüß]/g, (letter) => FOLDED_LETTERS[letter]);
}

const GENDER_SUFFIX = String.raw`(?:innen|in|er|en|e|n|r|s)(?![\p{L}\p{N}])`;

/** As in "Lehrer/in" and "ein/e". */
const GENDER_SUFFIX_PATTERN = new RegExp(`/${GENDER_SUFFIX}`, 'giu');

// Between two digits, comma and slash belong to a number: 3,14 and 1/2.
const LIST_COMMA = /(?<!\d),|,(?!\d)/;
const LIST_SLASH = new RegExp(String.raw`(?:(?<!\d)/|/(?!\d))(?!${GENDER_SUFFIX})`, 'iu');

/** Every spelling that counts as the expected answer, the whole text first. */
export function answerVariants(expected: string): string[] {
  const parts = expected
    .split(';')
    .flatMap(splitShortList)
    .flatMap((part) => part.split(LIST_SLASH));
  const spellings = [expected, withoutGenderSuffix(expected), ...parts.flatMap(spellingsOf)];
  return [...new Set(spellings.map((spelling) => spelling.trim()).filter(Boolean))];
}

/** A comma between longer parts belongs to a sentence. */
function splitShortList(text: string): string[] {
  const parts = text.split(LIST_COMMA);
  return parts.every((part) => part.trim().split(/\s+/).length <= 2) ? parts : [text];
}

function spellingsOf(part: string): string[] {
  const withoutRemarks = part.replace(/\s*\([^)]*\)\s*/g, ' ');
  return [part, withoutGenderSuffix(part), withoutRemarks, part.replace(/[()]/g, '')];
}

function withoutGenderSuffix(text: string): string {
  return text.replace(GENDER_SUFFIX_PATTERN, '');
}

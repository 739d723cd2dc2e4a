export type LegalInlineToken =
  { kind: 'text' | 'bold'; text: string } | { kind: 'link'; text: string; href: string };

const MARKUP = /\*\*(.+?)\*\*|\[([^\]]+)\]\(([^)\s]+)\)/g;

/** The text may come from the network, so links with any other scheme are not created. */
const SAFE_TARGET = /^(https:\/\/|mailto:)/;

/** Supports `**bold**` and `[label](target)`, but neither inside the other. */
export function parseLegalInline(text: string): LegalInlineToken[] {
  const tokens: LegalInlineToken[] = [];
  let position = 0;
  for (const match of text.matchAll(MARKUP)) {
    tokens.push({ kind: 'text', text: text.slice(position, match.index) }, tokenOf(match));
    position = match.index + match[0].length;
  }
  tokens.push({ kind: 'text', text: text.slice(position) });
  return tokens.filter((token) => token.text !== '');
}

export function mailLink(email: string): string {
  return `[${email}](mailto:${email})`;
}

function tokenOf([, bold, label, href]: RegExpExecArray): LegalInlineToken {
  if (bold) return { kind: 'bold', text: bold };
  return SAFE_TARGET.test(href)
    ? { kind: 'link', text: label, href }
    : { kind: 'text', text: label };
}

import { expect, test } from 'vitest';
import { LEGAL_OPERATOR } from './legalContact.ts';
import { isLegalTextBundle, type LegalPage } from './legalDocument.ts';
import { type LegalInlineToken, parseLegalInline } from './legalInline.ts';
import { buildLegalTexts } from './legalTexts.ts';

const texts = buildLegalTexts(LEGAL_OPERATOR);
const text = (text: string): LegalInlineToken => ({ kind: 'text', text });
const bold = (text: string): LegalInlineToken => ({ kind: 'bold', text });
const link = (text: string, href: string): LegalInlineToken => ({ kind: 'link', text, href });

test.each<[source: string, tokens: LegalInlineToken[]]>([
  ['', []],
  ['a **b** c ** d', [text('a '), bold('b'), text(' c ** d')]],
  ['**a\nb**', [text('**a\nb**')]],
  ['**[a](https://b)**', [bold('[a](https://b)')]],
  ['[**a**](https://b).', [link('**a**', 'https://b'), text('.')]],
  ['[a](mailto:a@b)', [link('a', 'mailto:a@b')]],
  ['[a](http://b)[c](HTTPS://d)[e](javascript:f)', [text('a'), text('c'), text('e')]],
  ['[a](https://b c)', [text('[a](https://b c)')]],
])('markup of %j', (source, tokens) => {
  expect(parseLegalInline(source)).toEqual(tokens);
});

const withImprint = (fields: object) => ({
  ...texts,
  impressum: { ...texts.impressum, ...fields },
});
const withBlocks = (blocks: unknown[]) => withImprint({ sections: [{ title: '', blocks }] });

test.each<[rule: string, value: unknown, isValid: boolean]>([
  ['unknown fields are ignored', { ...texts, agb: 1 }, true],
  ['texts and lists may be empty', withBlocks(['', []]), true],
  ['the format must be a number', { ...texts, format: '1' }, false],
  ['no page may be missing', { ...texts, datenschutzApp: undefined }, false],
  ['`stand` must be a text', withImprint({ stand: null }), false],
  ['a page must have a section', withImprint({ sections: [] }), false],
  ['a list may hold only texts', withBlocks([[1]]), false],
])('a fetched document: %s', (_rule, value, isValid) => {
  expect(isLegalTextBundle(value)).toBe(isValid);
});

test('the sections of both privacy statements are numbered from 1 to 13 without gaps', () => {
  const numbers = ({ sections }: LegalPage) =>
    sections.map(({ title }) => Number.parseInt(title, 10));
  const expected = Array.from({ length: 13 }, (_, index) => index + 1);
  expect(numbers(texts.datenschutzWeb)).toEqual(expected);
  expect(numbers(texts.datenschutzApp)).toEqual(expected);
});

test('a legal representative is only named for an operator who is a minor', () => {
  const controller = (childName: string) => {
    const contact = { ...LEGAL_OPERATOR.contact, parentName: 'Erika Muster', childName };
    return buildLegalTexts({ ...LEGAL_OPERATOR, contact }).datenschutzWeb.sections[1].blocks[0];
  };
  expect(controller('Max')).toContain('Erika Muster\n(als gesetzliche Vertretung');
  expect(controller('')).not.toMatch(/minderjährig|\n\n/);
});

test('the texts contain no undefined setting and no unparsed markup', () => {
  const { format: _format, ...pages } = texts;
  const shown = Object.values(pages)
    .flatMap(({ sections }) => sections.flatMap(({ blocks }) => blocks.flat()))
    .flatMap(parseLegalInline);
  expect(shown.filter((token) => /undefined|\*\*|\]\(/.test(JSON.stringify(token)))).toEqual([]);
});

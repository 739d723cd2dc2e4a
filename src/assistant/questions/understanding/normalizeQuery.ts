import * as v from 'valibot';
import { clamp } from '#/data/base/clamp.ts';
import { foldGerman } from '#/data/base/german.ts';
import { FiniteNumber, validItems } from '#/data/base/valueSchemas.ts';
import type { Subject } from '#/data/model/records.ts';
import { COLOR_WORDS } from '#/data/subjects/colorWords.ts';
import { parseDateKey } from '../answerDays.ts';
import { ASSISTANT_PAGES } from '../pages.ts';
import { ASSISTANT_INTENTS, type AssistantQuery, EMPTY_QUERY, MAX_LIST_ITEMS } from '../query.ts';

const MAX_STEPS = 8;
const MAX_SHIFT_DAYS = 60;
const MAX_TARGETS = 40;
const MAX_OPTIONS = 4;

const TextSchema = v.fallback(v.string(), '');
const ListSchema = v.fallback(v.array(v.unknown()), []);
const DaySchema = v.pipe(
  TextSchema,
  v.transform((text) => (parseDateKey(text) === null ? '' : text)),
);
const RefSchema = v.pipe(v.number(), v.integer(), v.minValue(1), v.maxValue(MAX_LIST_ITEMS));
const TargetSchema = v.pipe(v.string(), v.trim(), v.regex(/^[TP]\d{1,2}$/));
const OptionSchema = v.pipe(
  v.object({ label: trimmedText(40), text: trimmedText(200) }),
  v.check(({ label, text }) => Boolean(label && text)),
);

/** An invalid value is replaced by the default of its field, so parsing a step never fails. */
const StepSchema = v.object({
  intent: v.fallback(v.picklist(ASSISTANT_INTENTS), 'unknown'),
  subjects: v.pipe(ListSchema, validItems(v.string())),
  from: DaySchema,
  to: DaySchema,
  date: DaySchema,
  status: v.fallback(v.picklist(['open', 'done', 'all']), 'open'),
  search: v.pipe(
    TextSchema,
    v.transform((text) => text.slice(0, 80)),
  ),
  limit: wholeNumber(0, MAX_LIST_ITEMS),
  title: trimmedText(140),
  kind: v.pipe(
    TextSchema,
    v.transform((text) => text.slice(0, 40)),
  ),
  page: v.fallback(v.picklist(ASSISTANT_PAGES.map(({ id }) => id)), ''),
  refs: v.pipe(
    ListSchema,
    validItems(RefSchema),
    v.transform((refs) => [...new Set(refs)]),
  ),
  color: v.pipe(TextSchema, v.transform(knownColor)),
  teacher: trimmedText(60),
  room: trimmedText(30),
  quote: trimmedText(300),
  ask: trimmedText(200),
  options: v.pipe(
    ListSchema,
    v.transform((list) => list.slice(0, MAX_OPTIONS)),
    validItems(OptionSchema),
  ),
  targets: v.pipe(
    ListSchema,
    validItems(TargetSchema),
    v.transform((targets) => [...new Set(targets)].slice(0, MAX_TARGETS)),
  ),
  shift: wholeNumber(-MAX_SHIFT_DAYS, MAX_SHIFT_DAYS),
});

const StepListSchema = v.object({ steps: v.pipe(v.array(v.unknown()), v.nonEmpty()) });

/** The model answers with a list of steps, or with a single one. */
export function normalizeSteps(query: unknown, subjects: Subject[]): AssistantQuery[] {
  const steps = v.is(StepListSchema, query) ? query.steps.slice(0, MAX_STEPS) : [query];
  return steps.map((step) => normalizeQuery(step, subjects));
}

export function normalizeQuery(raw: unknown, subjects: Subject[]): AssistantQuery {
  const step = v.parse(StepSchema, { ...EMPTY_QUERY, ...(typeof raw === 'object' ? raw : null) });
  const isKnown = (name: string) => subjects.some((subject) => subject.name === name);
  return { ...step, isAnyWeek: false, isEarlier: false, subjects: step.subjects.filter(isKnown) };
}

function trimmedText(maxLength: number) {
  return v.pipe(
    TextSchema,
    v.transform((text) => text.trim().slice(0, maxLength)),
  );
}

function wholeNumber(min: number, max: number) {
  return v.pipe(
    v.fallback(FiniteNumber, 0),
    v.transform((value) => clamp(Math.round(value), min, max)),
  );
}

function knownColor(text: string): string {
  const color = foldGerman(text.trim());
  return /^#[0-9a-f]{6}$/.test(color) || COLOR_WORDS.has(color) || color === 'bunt' ? color : '';
}

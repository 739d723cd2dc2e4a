import { isoLocal } from '#/data/base/dates.ts';
import { withCapital } from '#/data/base/german.ts';
import { isAfterToday, type QuickEntryDraft } from '../quickEntry/draft.ts';
import { parseQuickEntry, type QuickEntryContext } from '../quickEntry/parseQuickEntry.ts';
import { subjectNames } from './matching.ts';
import { type AssistantQuery, queryOf } from './query.ts';

const BETWEEN = '(?:(?:mir|dir|mal|bitte|noch|den|die|das|meine?n?|eine?n?):? )*';

/** What is to be entered is the group, which is read like a line of the capture bar. */
const ORDERS = [
  `trage? ${BETWEEN}ein:? ${BETWEEN}(.+)`,
  `trage? ${BETWEEN}(.+) ein`,
  `schreibe? ${BETWEEN}auf:? (?!\\S+ eine?n? )${BETWEEN}(.+)`,
  `schreibe? ${BETWEEN}(.+) auf`,
  `notiere?:? ${BETWEEN}(.+)`,
  `füge? ${BETWEEN}(.+) hinzu`,
  `neue (?:haus)?aufgabe:? (.+)`,
  `erinner[en]* mich ${BETWEEN}(.+)`,
  `(?!(?:wie|wo|was|wann|kann|muss|soll|darf|will) )${BETWEEN}(.+) (?:eintragen|notieren|vormerken|aufschreiben)`,
].map((source) => new RegExp(`^(?:bitte |(?:kannst|könntest) du )?${source}$`, 'i'));

/** "Erinner mich an das Sportzeug" */
const REMINDED_OF = /(?<!\S)(?:an (?:de[nr]|die|das|meine?n?)|ans?)(?!\S)/i;

/** "Trag Mathe S. 42 für morgen ein"; null unless the capture bar would have no doubts, too. */
export function parseEntryOrder(
  typed: string,
  context: Omit<QuickEntryContext, 'text'>,
): AssistantQuery | null {
  const order = typed
    .trim()
    .replace(/\s+/g, ' ')
    .replace(/[.!]+$/, '');
  const entry = ORDERS.map((pattern) => pattern.exec(order)?.[1]).find(Boolean);
  if (!entry) return null;

  const isReminder = /^(?:bitte )?erinner/i.test(order);
  const text = isReminder ? entry.replace(REMINDED_OF, '') : entry;
  const draft = parseQuickEntry({ ...context, text });
  // "Schreib auf Englisch einen Brief" is none.
  const isText = /^(?:bitte )?schreib/i.test(order) && draft.date === undefined;
  if (isText || draft.missing.includes('check') || /^dass?\b/i.test(text)) return null;

  const fields = {
    subjects: subjectNames(context.subjects.find(({ id }) => id === draft.subjectId) ?? null),
    title: withCapital(draft.title),
    date: draft.date === undefined ? '' : isoLocal(new Date(draft.date)),
  };
  // "Trag Hausaufgaben ein" does not say which.
  if (fields.subjects.length === 0 && !fields.date) return null;
  if (draft.kind === 'task') {
    const kind = draft.taskKind ?? (isReminder ? 'todo' : 'hausaufgabe');
    return fields.title ? queryOf('create_task', { ...fields, kind }) : null;
  }
  const isTest = draft.kind === 'grade' && draft.value === undefined && isAhead(draft, context.now);
  return isTest ? queryOf('create_test', { ...fields, kind: draft.gradeKind }) : null;
}

/** The chat asks for a day that is missing. */
function isAhead({ date }: QuickEntryDraft, now: Date): boolean {
  return date === undefined || isAfterToday(date, now);
}

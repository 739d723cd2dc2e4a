import { gradeKindLabel } from '#/data/model/kindLabel.ts';
import type { Flashcard } from '#/data/model/records.ts';
import { type CatalogueEntry, PAGE_SEARCH_ENTRIES, SETTINGS_SEARCH_ENTRIES } from './catalogues.ts';
import { type Searchable, type SearchTexts, searchables } from './matching.ts';
import type { SearchData } from './searchResult.ts';

export type SearchIndex = ReturnType<typeof buildSearchIndex>;

/**
 * Cached, because there can be thousands of cards, and the index is built again after every change
 * of a record, for example when a task is ticked.
 */
const preparedCards = new WeakMap<Flashcard[], Searchable<Flashcard>[]>();

/** Prepares all records for the search, with the texts by which each kind is found. */
export function buildSearchIndex(data: SearchData) {
  const subjectsById = new Map(data.subjects.map((subject) => [subject.id, subject]));
  const subjectOf = ({ subjectId = '' }) => subjectsById.get(subjectId);

  return {
    data,
    tasks: searchables(data.tasks, (task) => {
      const { name, short } = subjectOf(task) ?? {};
      const { title, description } = task;
      return {
        fields: [title, description, name, short],
        own: [description],
        main: title,
        detail: [name, description],
      };
    }),
    grades: searchables(data.grades, (grade) => {
      const { name, short } = subjectOf(grade) ?? {};
      const kind = gradeKindLabel(grade.kind, data.config);
      // The value of an announced test is only a placeholder.
      const value = grade.isPending ? undefined : `${grade.value}`;
      return {
        fields: [grade.title, value, kind, name, short],
        main: grade.title || kind,
        detail: [name, value],
      };
    }),
    subjects: searchables(data.subjects, ({ name, short, teacher, room }) => ({
      fields: [name, short, teacher, room],
      main: name,
      detail: [short, teacher],
    })),
    lessons: searchables(data.lessons, (lesson) => {
      const { name, short } = subjectOf(lesson) ?? {};
      return { fields: [name, short, lesson.room], main: name, detail: [lesson.room] };
    }),
    decks: searchables(data.decks, (deck) => ({
      fields: [deck.name, deck.description, subjectOf(deck)?.name],
      own: [deck.description],
      main: deck.name,
      detail: [deck.description],
    })),
    cards: searchableCards(data.flashcards),
    friends: searchables(data.friends, (friend) => twoTexts(friend.displayName, friend.friendCode)),
    holidays: searchables(data.holidays, ({ name }) => ({
      fields: [name, 'ferien frei'],
      main: name,
      detail: ['ferien'],
    })),
    settings: searchables(SETTINGS_SEARCH_ENTRIES, catalogueTexts),
    pages: searchables(PAGE_SEARCH_ENTRIES, catalogueTexts),
  };
}

function searchableCards(cards: Flashcard[]): Searchable<Flashcard>[] {
  const prepared =
    preparedCards.get(cards) ??
    searchables(cards, ({ front, back, note }) => {
      const fields = [front, back, note];
      return { fields, own: fields, main: front, detail: [back, note] };
    });
  preparedCards.set(cards, prepared);
  return prepared;
}

function catalogueTexts({ result, words }: CatalogueEntry): SearchTexts {
  return twoTexts(result.label, words);
}

function twoTexts(main: string, detail: string): SearchTexts {
  return { fields: [main, detail], main, detail: [detail] };
}

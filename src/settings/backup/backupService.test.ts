import { beforeEach, expect, test } from 'vitest';
import { db } from '#/data/clients/database.ts';
import type {
  Absence,
  CardTopic,
  Deck,
  DeckFolder,
  Flashcard,
  FocusSession,
  Grade,
  Lesson,
  LessonChange,
  SchoolPeriod,
  SchoolYear,
  Subject,
  SubjectNote,
  SyncedRecord,
  Task,
} from '#/data/model/records.ts';
import { BACKUP_TABLES } from '#/data/model/recordTables.ts';
import type { AppSettings } from '#/data/model/settings.ts';
import { renewIds } from '#/data/services/foreignIdService.ts';
import { useAppStore } from '#/data/store/store.ts';
import { idsOf } from '#/data/sync/tombstones.ts';
import { buildSubject } from '#/testing/buildRecords.ts';
import { restart, startWithYear } from '#/testing/testStore.ts';
import { fullPupil } from '../../../scripts/fullPupil.ts';
import { sampleBackup } from './backupFile.ts';
import { collectBackup, importBackup } from './backupService.ts';

const DAY = new Date(2026, 9, 14).getTime();

/** Without `updatedAt`, which an import keeps only for school years and their periods. */
type Stamped<T extends SyncedRecord> = Required<Omit<T, 'updatedAt'>>;

const year: Required<SchoolYear> = {
  id: 'year-a',
  name: 'Meine Oberstufe',
  startDate: DAY,
  changedToAt: DAY,
  endDate: DAY + 1,
  active: true,
  archived: true,
  cohort: 'Oberstufe 2026-2028',
  schoolId: 'school-a',
  schoolType: 'G',
  region: { country: 'DE', subdivision: 'DE-BY' },
  gradeLevel: 12,
  oberstufe: true,
  oberstufeJahrgaenge: [11, 12],
  fachrichtung: 'Technik',
  abitur: {
    examSubjectIds: ['subject-a'],
    examPoints: { 'subject-a': 12 },
    examOralPoints: { 'subject-a': 10 },
    examDates: { 'subject-a': DAY },
    examDatesPromptDismissed: true,
    bllEnabled: true,
    bllPoints: 13,
    paperPoints: 12,
    fullSubjectIds: ['subject-a'],
    struckKeys: ['subject-a:2'],
    targetGrade: 1.8,
    oralExamSubjectIds: ['subject-a'],
    examSubjectsDeferred: true,
  },
  abschluss: {
    gruppe: 'IIIa',
    examSubjectIds: ['subject-a'],
    written: { 'subject-a': 2 },
    oral: { 'subject-a': 3 },
    countedSubjectIds: ['subject-a'],
  },
  createdAt: DAY,
  updatedAt: DAY + 2,
};

function period(kind: SchoolPeriod['kind'], gradeLevel: number): Required<SchoolPeriod> {
  return {
    id: `period-${kind}`,
    schoolYearId: year.id,
    schoolId: 'school-b',
    kind,
    gradeLevel,
    cohort: year.cohort,
    archived: true,
    createdAt: DAY,
    updatedAt: DAY + 3,
  };
}

const studyPlan = {
  studyDeadline: DAY + 4,
  studyChecklist: [{ id: 'item-a', label: 'Kapitel 3', status: 'yellow' as const }],
};
const focusGoal = { focusGoalMinutes: 90, focusDeadline: DAY + 5, focusGoalStart: DAY + 6 };

const subject: Stamped<Subject> = {
  id: 'subject-a',
  name: 'Mathematik',
  short: 'Ma',
  color: '#123abc',
  icon: 'Calculator',
  category: 'own-category',
  system: 'oberstufe',
  gradingProfile: { mode: 'all-equal', largeWeight: 2 },
  leistungsfach: true,
  teacher: 'Frau Berger',
  room: '',
  targetAverage: 12.5,
  isCustom: true,
  position: 4,
  ...focusGoal,
  schoolYearId: year.id,
  createdAt: DAY,
};

const grade: Stamped<Grade> = {
  id: 'grade-a',
  subjectId: subject.id,
  schoolYearId: year.id,
  value: 13,
  kind: 'custom-kind',
  title: ' 1. Klausur',
  date: DAY,
  weight: 1,
  weightMultiplier: 2.5,
  isPending: true,
  tendency: '-',
  term: 3,
  ...studyPlan,
  ...focusGoal,
  createdAt: DAY,
};

const task: Stamped<Task> = {
  id: 'task-a',
  title: 'Lesen',
  description: 'Seite 3\n',
  subjectId: subject.id,
  schoolYearId: year.id,
  kind: 'projekt',
  dueDate: DAY,
  reminder: DAY + 7,
  done: true,
  doneAt: DAY + 8,
  priority: 3,
  ...studyPlan,
  shared: true,
  sharedGroupId: 'group-a',
  seeksGroup: true,
  sharedFrom: ['Ben'],
  takenOver: { id: 'task-b', title: 'Lesen', description: 'Seite 2', dueDate: DAY },
  appleReminderId: 'reminder-a',
  createdAt: DAY,
};

const lesson: Stamped<Lesson> = {
  id: 'lesson-a',
  subjectId: subject.id,
  schoolYearId: year.id,
  weekday: 0,
  start: '09:50',
  end: '10:35',
  room: 'B1',
  weeks: ['week-a'],
  upperPeriod: 'upper-13',
};

const absence: Stamped<Absence> = {
  id: 'absence-a',
  schoolYearId: year.id,
  term: 2,
  startDate: DAY,
  endDate: DAY + 9,
  scope: 'lessons',
  missed: [{ date: DAY, subjectId: subject.id, start: '09:50', end: '10:35' }],
  kind: 'arzt',
  status: 'unentschuldigt',
  excuseDueDate: DAY + 10,
  note: ' Zahnarzt',
  createdAt: DAY,
};

const note: Stamped<SubjectNote> = {
  id: 'note-a',
  subjectId: subject.id,
  title: 'Formeln',
  body: 'a² + b²',
  color: '#22c55e',
  createdAt: DAY,
};

const lessonChange: Stamped<LessonChange> = {
  id: 'change-a',
  lessonId: lesson.id,
  date: DAY,
  kind: 'verlegung',
  source: 'manual',
  subjectId: subject.id,
  teacher: 'Herr Lang',
  room: 'C3',
  start: '10:00',
  end: '10:45',
  note: 'Heft mitbringen',
  schoolYearId: year.id,
  createdAt: DAY,
};

const session: Stamped<FocusSession> = {
  id: 'session-a',
  subjectId: subject.id,
  gradeId: grade.id,
  mode: 'pomodoro',
  focusedMs: 1_500_000,
  startedAt: DAY,
  endedAt: DAY + 1_600_000,
  schoolYearId: year.id,
};

const folder: Stamped<DeckFolder> = {
  id: 'folder-a',
  name: 'Sprachen',
  color: '#22c55e',
  position: 1,
  createdAt: DAY,
};

const deck: Stamped<Deck> = {
  id: 'deck-a',
  name: 'Unit 1',
  description: 'Seite 12',
  color: '#123abc',
  icon: 'Languages',
  frontLabel: 'Englisch',
  backLabel: 'Deutsch',
  vocab: true,
  subjectId: subject.id,
  folderId: folder.id,
  position: 2,
  createdAt: DAY,
};

const topic: Stamped<CardTopic> = {
  id: 'topic-a',
  deckId: deck.id,
  name: 'Verben',
  position: 3,
  createdAt: DAY,
};

const card: Stamped<Flashcard> = {
  id: 'card-a',
  deckId: deck.id,
  topicId: topic.id,
  front: 'to learn',
  back: 'lernen',
  note: '',
  box: 4,
  correctCount: 5,
  wrongCount: 1,
  reviewedAt: DAY,
  createdAt: DAY,
};

const settings: Partial<AppSettings> = {
  name: 'Mia',
  theme: 'dark',
  colorTheme: 'custom',
  customHue: 12,
  averageDigits: 3,
  cardTransparency: 40,
  birthDate: '2009-03-14',
  mySchoolId: null,
  weekRotation: {
    weeks: [
      { id: 'week-a', name: 'A' },
      { id: 'week-b', name: 'B' },
    ],
    pattern: ['week-a', 'week-b'],
    anchorMonday: '2026-10-12',
    anchorIndex: 1,
    skipHolidayWeeks: true,
  },
};

const records = {
  schoolYears: [year],
  schoolPeriods: [period('upper-12', 11), period('upper-13', 12)],
  subjects: [subject],
  grades: [grade],
  tasks: [task],
  lessons: [lesson],
  absences: [absence],
  subjectNotes: [note],
  lessonChanges: [lessonChange],
  focusSessions: [session],
  deckFolders: [folder],
  decks: [deck],
  cardTopics: [topic],
  flashcards: [card],
};

const storedTables = async () => {
  const { version, exportedAt, ...tables } = await collectBackup();
  return tables as Required<typeof tables>;
};

const importFile = (file: unknown) => importBackup(JSON.stringify(file));

beforeEach(() => startWithYear());

test('a backup brings back every field of every record', async () => {
  for (const [name, list] of Object.entries(records)) {
    await db.table(name).clear();
    await db.table(name).bulkAdd(structuredClone(list));
  }
  await restart();
  await useAppStore.getState().setSettings({ ...settings, onboarded: true });
  const text = JSON.stringify(await collectBackup());
  const { settings: settingsBefore } = await storedTables();
  await startWithYear();

  expect(await importBackup(text)).toEqual({
    ...{ schoolYears: 1, subjects: 1, grades: 1, tasks: 1, lessons: 1 },
    warnings: [],
  });

  const restored = await storedTables();
  expect(restored).toMatchObject(records);
  expect(restored.settings).toEqual(settingsBefore);
});

test('the example file can be imported, and its grades are in the planner', async () => {
  const { warnings } = await importFile(sampleBackup());
  await restart();

  expect(warnings).toEqual(['Die Datei enthielt keine Einstellungen. Es gelten die üblichen.']);
  const { subjects, allYearGrades, settings } = useAppStore.getState();
  expect(subjects.map(({ name }) => name)).toEqual(['Mathematik', 'Physik']);
  expect(allYearGrades.map(({ value }) => value)).toEqual([2, 3]);
  expect(settings?.onboarded).toBe(true);
});

test.each([
  ['no JSON', '{"subjects": [', 'Die Datei ist beschädigt'],
  ['a number', '12', 'keine Pultino-Sicherung'],
  ['a list', '[]', 'keine Pultino-Sicherung'],
  ['any other object', '{"x":1}', 'keine Pultino-Sicherung'],
  ['a deck', '{"version":1,"kind":"merkheft-deck","cards":[]}', 'keine Pultino-Sicherung'],
  ['null', 'null', 'keine Pultino-Sicherung'],
])('%s is refused and changes nothing', async (_case, text, message) => {
  await db.subjects.add(buildSubject());
  const before = await storedTables();

  await expect(importBackup(text)).rejects.toThrow(message);
  expect(await storedTables()).toEqual(before);
});

test('importing a file of an earlier version keeps the cards and study times on the device', async () => {
  const { flashcards, decks, focusSessions, ...earlier } = records;
  await db.decks.add(deck);
  await db.flashcards.add(card);
  await db.focusSessions.add(session);
  await importFile(earlier);
  expect(await storedTables()).toMatchObject({
    decks: [deck],
    flashcards: [card],
    grades: [grade],
  });
  expect(await db.focusSessions.count()).toBe(1);
});

test('a file that contains a record twice is refused and changes nothing', async () => {
  await db.subjects.add(buildSubject());
  const before = await storedTables();

  const twice = [
    { id: 'a', name: 'Physik' },
    { id: 'a', name: 'Chemie' },
  ];
  await expect(importFile({ subjects: twice })).rejects.toThrow();
  expect(await storedTables()).toEqual(before);
});

test('unsent changes of the former planner do not overwrite the imported one', async () => {
  const waiting = ['subjects|a', 'user_settings|app', 'decks|a'].map((key) => {
    const [table, rowId] = key.split('|');
    return { key, table, rowId, op: 'delete' as const, queuedAt: 1 };
  });
  await db.syncQueue.bulkAdd(waiting);
  await importFile(sampleBackup());
  // The file has no decks, so the pupil keeps the present ones and their unsent changes.
  expect(await db.syncQueue.toCollection().primaryKeys()).toEqual(['decks|a']);
});

test('importing an empty backup creates a school year and keeps the settings', async () => {
  await useAppStore.getState().setSettings({ name: 'Mia', onboarded: true });

  const { warnings } = await importFile({ version: 9, subjects: [] });

  expect(warnings).toEqual([
    'Die Datei ist aus einer neueren Version von pultino. Vielleicht fehlt etwas.',
    'Kein Schuljahr in der Datei – ein neues wurde angelegt.',
    'Die Datei enthielt keine Einstellungen. Deine bisherigen bleiben.',
  ]);
  const { schoolYears, schoolPeriods, settings } = await storedTables();
  expect(schoolYears).toMatchObject([{ active: true }]);
  expect(schoolPeriods).toMatchObject([{ schoolYearId: schoolYears[0].id, kind: 'regular' }]);
  expect(settings).toMatchObject({ name: 'Mia' });
});

test('the active year of a file stays active, and gets the records without a year', async () => {
  await importFile({
    schoolYears: [
      { id: 'first', name: '2025/26' },
      { id: 'second', name: '2026/27', active: true },
    ],
    subjects: [{ name: 'Physik' }],
  });

  const { schoolYears, subjects } = await storedTables();
  expect(schoolYears).toMatchObject([{ active: false }, { id: 'second', active: true }]);
  expect(subjects).toMatchObject([{ schoolYearId: 'second' }]);
});

test('records without a subject are left out, and the pupil is told how many', async () => {
  const { warnings, grades, lessons } = await importFile({
    subjects: [{ id: 'a', name: 'Physik' }, { name: ' ' }, 'Chemie'],
    grades: [{ subjectId: 'a' }, { subjectId: 'b' }, null],
    lessons: [{ subjectId: 'b' }],
    tasks: [{ title: '' }],
  });

  expect({ grades, lessons }).toEqual({ grades: 1, lessons: 0 });
  expect(warnings).toContain('2 Noten ohne passendes Fach übersprungen.');
  expect(warnings).toContain('1 Stunde ohne passendes Fach übersprungen.');
});

test('records with an unknown year, or with the same id as a year, are shown in the planner', async () => {
  await importFile({
    schoolYears: [{ id: '1', name: '2026/27', active: true }],
    subjects: [{ id: '1', name: 'Physik', schoolYearId: 'gone' }],
    grades: [{ id: '1', subjectId: '1', value: '2,5' }],
  });
  await restart();

  const { subjects, grades } = useAppStore.getState();
  expect(subjects).toMatchObject([{ name: 'Physik' }]);
  expect(grades).toMatchObject([{ subjectId: subjects[0].id, value: 2.5 }]);
});

test('a card is put in its deck even if other lists contain the same ids', async () => {
  await importFile({
    schoolYears: [{ id: '1', name: '2026/27' }],
    deckFolders: [{ name: 'Sprachen' }],
    decks: [{ id: '1', name: 'Unit 1' }],
    cardTopics: [{ id: '1', deckId: '1', name: 'Verben' }],
    flashcards: [{ deckId: '1', topicId: '1', front: 'go', back: 'gehen' }],
  });

  const { decks, cardTopics, flashcards } = await storedTables();
  expect(flashcards).toMatchObject([{ deckId: decks[0].id, topicId: cardTopics[0].id }]);
  expect(decks[0]).not.toHaveProperty('folderId');
});

test('an icon, category or kind named like a built-in object property is treated as unknown', async () => {
  await importFile({
    subjects: [{ id: 'a', name: 'Physik', icon: 'toString', category: '__proto__' }],
    grades: [{ subjectId: 'a', kind: 'valueOf' }],
    tasks: [{ title: 'Lesen', kind: 'constructor' }],
    lessons: [{ subjectId: 'a', start: { toString: 1 } }],
  });

  const stored = await storedTables();
  expect(stored).toMatchObject({
    subjects: [{ category: 'nebenfach' }],
    grades: [{ kind: 'sonstige' }],
    tasks: [{ kind: 'todo' }],
    lessons: [{ start: '08:00' }],
  });
  expect(stored.subjects[0]).not.toHaveProperty('icon');
});

test('fields that are missing or impossible in a file are derived from the others', async () => {
  const subjects = [
    { id: 'a', name: 'Physik', system: 'bayern', category: 'haupt' },
    { id: 'b', name: 'Chemie', category: 'hauptfach-1zu1' },
    { id: 'c', name: 'Kunst', category: 'hauptfach' },
  ];
  await importFile({
    schoolYears: [{ startDate: DAY, oberstufe: true, schoolType: 'toString' }],
    subjects,
    absences: [{ startDate: DAY, endDate: 2 * DAY, missed: [{ subjectId: 'a' }, {}] }],
    focusSessions: [{ startedAt: DAY, focusedMs: 5 }],
    decks: [{ id: { toString: 'no text' }, name: 'Unit 1' }],
  });

  const weighted = (writtenWeight: number) => ({
    gradingProfile: { mode: 'written-and-other', writtenWeight, otherWeight: 1 },
  });
  const stored = await storedTables();
  expect(stored).toMatchObject({
    schoolYears: [{ cohort: 'Oberstufe 2026-2028', schoolType: null }],
    absences: [{ endDate: DAY, missed: [{ date: DAY, subjectId: 'a', start: '08:00' }] }],
    focusSessions: [{ endedAt: DAY + 5 }],
    decks: [{ name: 'Unit 1' }],
  });
  expect(stored.subjects).toMatchObject([
    { short: 'Ph', ...weighted(2) },
    { short: 'Ch', ...weighted(1) },
    { short: 'Ku', gradingProfile: { mode: 'all-equal' } },
  ]);
});

test('records that get new ids keep their references to each other', async () => {
  await importFile({ ...records, schoolPeriods: [] });
  const before = await storedTables();

  await renewIds(
    BACKUP_TABLES.flatMap((name) => idsOf(before[name])),
    'mia',
  );

  const after = await storedTables();
  const { schoolPeriods, settings, ...renewed } = after;
  let text = JSON.stringify(renewed);
  for (const name of BACKUP_TABLES.filter((table) => table !== 'schoolPeriods')) {
    const [old, fresh] = [before[name][0].id, after[name][0].id];
    expect(JSON.stringify(after)).not.toMatch(new RegExp(`${old}(?!-mia)`));
    text = text.replaceAll(fresh, old);
  }
  expect(before).toMatchObject(
    JSON.parse(text, (name, value) => (name === 'updatedAt' ? undefined : value)),
  );
});

test('a change can still be undone after the records got new ids', async () => {
  await importFile({ ...records, schoolPeriods: [] });
  await restart();
  await useAppStore.getState().updateGrade(grade.id, { title: 'Vertippt' });

  await renewIds([subject.id, grade.id], 'mia');
  await restart();
  const { undoHistory, undoHistoryEntry, subjects } = useAppStore.getState();
  await undoHistoryEntry(undoHistory[0].id);

  const restored = { title: grade.title, subjectId: subjects[0].id };
  expect(await db.grades.toArray()).toMatchObject([restored]);
});

test('invalid settings are left out', async () => {
  await useAppStore.getState().setSettings({ name: 'Mia', averageDigits: 1 });
  await importFile({
    subjects: [],
    settings: {
      name: { first: 'Ben' },
      averageDigits: 400,
      fontScale: 900,
      theme: 'purple',
      weekRotation: { pattern: 3 },
      region: { country: 'XX' },
      notifications: { homework: { hoursBefore: 'soon' } },
      gradingConfig: { deutschland: { defaultProfile: { mode: 'written-and-other' } } },
      classLevel: '9b',
      demo: true,
    },
  });

  const { settings } = await storedTables();
  expect(settings).toMatchObject({
    ...{ name: 'Mia', averageDigits: 1, theme: 'auto', classLevel: '9b', demo: false },
    fontScale: 1,
    region: { country: 'DE' },
    notifications: { homework: { hoursBefore: 8 } },
    gradingConfig: { deutschland: { defaultProfile: { mode: 'all-equal' } } },
  });
  expect(settings).not.toHaveProperty('weekRotation');
});

test('rotation weeks that only the lessons mention are created again', async () => {
  const { warnings } = await importFile({
    subjects: [{ id: 'a', name: 'Physik' }],
    lessons: ['x', 'y'].map((week) => ({ subjectId: 'a', weeks: [week] })),
  });

  expect(warnings.at(-1)).toMatch('die Wochen wurden wieder angelegt');
  expect((await storedTables()).settings?.weekRotation?.pattern).toEqual(['x', 'y']);
});

test('a backup with eight school years can be imported', async () => {
  const pupil = fullPupil(DAY);
  const { decks, cardTopics, flashcards, focusSessions, lessonChanges, ...kept } = pupil;
  const { grades, tasks } = await importFile(kept);

  expect([grades, tasks]).toEqual([pupil.grades.length, pupil.tasks.length]);
  const { updatedAt, ...last } = pupil.tasks[pupil.tasks.length - 1];
  expect(await db.tasks.get(last.id)).toMatchObject(last);
});

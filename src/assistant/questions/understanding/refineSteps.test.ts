import { expect, test } from 'vitest';
import { MY_SUBJECTS, NOW } from '#/testing/askingPupil.ts';
import { BAVARIAN_GRADING } from '#/testing/gradingSettings.ts';
import { type AssistantQuery, queryOf } from '../query.ts';
import type { Refinement } from './refineStep.ts';
import { NOT_A_COMMAND_HINT, ONLY_NEW_HINT, SOLVE_HINT, settleSteps } from './refineSteps.ts';

const THURSDAY = '2026-01-15';
const FRIDAY = '2026-01-16';
const MONDAY = '2026-01-19';

function settle(message: string, steps: AssistantQuery[], fields?: Partial<Refinement>) {
  return settleSteps(steps, {
    message,
    document: '',
    hasFiles: false,
    subjects: MY_SUBJECTS,
    shownCount: 1,
    config: BAVARIAN_GRADING,
    now: NOW,
    previous: null,
    ...fields,
  });
}

// biome-ignore format: one message per row
test.each<[message: string, step: AssistantQuery, refined: Partial<AssistantQuery>]>([
  ['Mathe S. 42 eintragen', queryOf('create_task', { date: FRIDAY }), { date: '' }],
  ['Mathe S. 42 für morgen', queryOf('create_task', { date: FRIDAY }), { date: THURSDAY }],
  ['Mathe S. 42 für Mittwoch', queryOf('create_task'), { date: '2026-01-21' }],
  ['Schieb Bio von Mittwoch auf Mittwoch', queryOf('edit'), { from: '2026-01-14', date: '2026-01-21' }],
  ['Was ist Mittwoch?', queryOf('day'), { from: '2026-01-14' }],
  ['Was steht nächste Woche bei uns an?', queryOf('day'), { from: '2026-01-19', to: '2026-01-25' }],
  ['Was war am Montag bei uns los?', queryOf('day'), { from: '2026-01-12', to: '2026-01-12' }],
  ['Plakat nächste Woche', queryOf('create_task', { date: MONDAY }), { date: '' }],
  ['Plakat bis nächste Woche', queryOf('create_task'), { date: '2026-01-25' }],
  ['Trag Mathe Klausur am 2.2 ein', queryOf('create_test', { date: '2026-02-02' }), { date: '2026-02-02' }],
  ['Mathe Klausur Mo 2. Feb', queryOf('create_test', { date: MONDAY }), { date: '2026-02-02' }],
  ['Plakat am Wochenende malen', queryOf('create_task'), { date: '2026-01-17' }],
  ['Plakat nach den Ferien', queryOf('create_task', { date: '2026-02-23' }), { date: '2026-02-23' }],
  ['Bio Test Montag in zwei Wochen', queryOf('create_test', { date: '2026-01-26' }), { date: '2026-01-26' }],
  ['Bio Test am Montag nach den Ferien', queryOf('create_test', { date: '2026-02-23' }), { date: '2026-02-23' }],
  ['Bio Test am Montag nach Fasching', queryOf('create_test'), { date: '' }],
  ['Schieb Bio auf Montag, wenn wir zurück sind', queryOf('edit', { date: '2026-02-02' }), { date: '2026-02-02' }],
  ['Schieb Bio auf Montag', queryOf('edit', { date: '2026-01-20' }), { date: MONDAY, isAnyWeek: true }],
  ['Bio ist schon am Montag', queryOf('edit'), { date: MONDAY, isAnyWeek: true, isEarlier: true }],
  ['Schieb Bio auf Mittwoch', queryOf('edit', { date: '2026-01-21' }), { date: '2026-01-21', isAnyWeek: true }],
  ['Am Montag hieß es, der Bio Test ist Freitag', queryOf('create_test', { date: FRIDAY }), { date: FRIDAY }],
  ['Schieb Bio auf Freitag, ach ne, doch lieber Montag', queryOf('edit', { date: MONDAY }), { from: '', date: MONDAY }],
  ['Schieb Bio von Montag auf Freitag', queryOf('edit', { date: '2026-01-26' }), { from: MONDAY, date: FRIDAY }],
  ['Schieb Bio auf die Woche drauf', queryOf('edit', { date: '2026-01-28' }), { date: '2026-01-28' }],
  ['Schieb Bio', queryOf('edit', { date: FRIDAY }), { date: '' }],
  ['Schieb Bio auf Montag von Freitag', queryOf('edit'), { from: FRIDAY, date: MONDAY }],
  ['Benenn Bio vom Freitag um', queryOf('edit'), { from: FRIDAY, date: '' }],
  ['Bio von morgen einen Tag später', queryOf('edit', { shift: 1, date: FRIDAY }), { date: '' }],
  ['Aufgaben von morgen bis Montag', queryOf('tasks'), { from: THURSDAY, to: MONDAY, status: 'open' }],
  ['Was hatte ich letzte Woche auf?', queryOf('tasks'), { from: '2026-01-05', to: '2026-01-11', status: 'done' }],
  ['Was hatten wir für Montag auf?', queryOf('tasks'), { from: MONDAY, to: MONDAY, status: 'open' }],
  ['Wann war nochmal der Test am Montag?', queryOf('tests'), { from: MONDAY, to: MONDAY, status: 'open' }],
  ['Welche Tests hatte ich im Dezember?', queryOf('tests'), { from: '2025-12-01', to: '2025-12-31', status: 'done' }],
  ['Welche Tests sind bei uns im Dezember?', queryOf('tests'), { from: '2026-12-01', to: '2026-12-31', status: 'open' }],
  ['Wie trage ich eine Note ein?', queryOf('create_test'), { intent: 'chat' }],
  ['Was soll ich morgen lernen?', queryOf('learn'), { intent: 'chat' }],
  ['Wie starte ich eine Lernsession für Bio?', queryOf('learn', { subjects: ['Deutsch'], search: 'Lernsession Zellen' }), { intent: 'learn', subjects: ['Biologie'], search: 'zellen' }],
  ['Erklär mir Brüche', queryOf('help'), { intent: 'chat' }],
  ['Lösch das', queryOf('delete', { search: 'das da' }), { refs: [1], search: '' }],
  ['Lösch den Zirkel', queryOf('delete', { search: 'Zirkel' }), { refs: [], search: 'Zirkel' }],
  ['Lösch das in Mathe', queryOf('delete'), { refs: [] }],
  ['Verschieb Mathe auf Montag', queryOf('edit', { refs: [2] }), { refs: [] }],
  ['Schulaufgabe in Bio, keine Ex', queryOf('create_test', { kind: 'stegreif', title: 'Ex' }), { kind: 'schulaufgabe', title: '' }],
  ['Abfrage in Bio', queryOf('create_test'), { kind: 'muendlich', title: 'Abfrage' }],
  ['Mach Mathe grün', queryOf('edit_subject', { color: 'rot' }), { color: 'gruen' }],
  ['Mach Mathe #12AB34', queryOf('edit_subject', { color: 'rot' }), { color: '#12ab34' }],
  ['Mach Mathe rot oder blau', queryOf('edit_subject', { color: 'lila' }), { color: '' }],
  ['Mach Mathe schöner', queryOf('edit_subject', { color: '#123456' }), { color: '' }],
])('the words "%s" correct and complete the step that the model found', (message, step, refined) => {
  expect(settle(message, [step]).steps).toMatchObject([refined]);
});

const examOnMonday = queryOf('create_test', {
  subjects: ['Biologie'],
  kind: 'klausur',
  date: MONDAY,
});

// biome-ignore format: one message per row
test.each<[message: string, previous: AssistantQuery, step: AssistantQuery, merged: Partial<AssistantQuery>]>([
  ['Nein, Freitag', examOnMonday, queryOf('edit'), { ...examOnMonday, date: FRIDAY }],
  ['am 15.1', { ...examOnMonday, date: '' }, queryOf('edit'), { ...examOnMonday, date: THURSDAY }],
  ['bin am Freitag krank', examOnMonday, queryOf('chat'), { intent: 'chat' }],
  ['bis nach den Ferien', examOnMonday, queryOf('edit', { date: '2026-02-23' }), { ...examOnMonday, date: '2026-02-23' }],
  ['Nein, Montag nach Fasching', examOnMonday, queryOf('edit', { date: '2026-02-23' }), { ...examOnMonday, date: '2026-02-23' }],
  ['Nein, lieber am Dienstag nach Fasching', examOnMonday, queryOf('edit'), { ...examOnMonday, date: '' }],
  ['Nein, in Deutsch', examOnMonday, queryOf('create_test', { subjects: ['Deutsch'] }), { ...examOnMonday, subjects: ['Deutsch'] }],
  ['Trag das trotzdem ein', examOnMonday, examOnMonday, examOnMonday],
  ['Lösch jetzt die Bio-Aufgabe', examOnMonday, queryOf('delete', { subjects: ['Biologie'] }), { intent: 'delete', subjects: ['Biologie'] }],
  ['Trag jetzt das Plakat ein', queryOf('create_task', { title: 'S. 42', subjects: ['Mathematik'] }), queryOf('create_task', { title: 'Plakat' }), { title: 'Plakat', subjects: [] }],
  ['Das ist jetzt aber nett von dir', examOnMonday, queryOf('chat'), { intent: 'chat' }],
  ['Nein, lass mal', examOnMonday, queryOf('chat'), { intent: 'chat' }],
  ['Doch nicht', examOnMonday, queryOf('chat'), { intent: 'chat' }],
  ['nicht nötig', examOnMonday, queryOf('chat'), { intent: 'chat' }],
  ['Nein, in Bio', examOnMonday, queryOf('chat'), { intent: 'chat' }],
  ['Nein, doch erst am Freitag', examOnMonday, queryOf('chat'), { ...examOnMonday, date: FRIDAY }],
  ['Nein, auf Freitag', queryOf('edit', { targets: ['T1'], shift: 7 }), queryOf('edit', { date: FRIDAY }), { targets: ['T1'], date: FRIDAY, shift: 0 }],
  ['Nein, den Aufsatz', queryOf('edit', { targets: ['T1'], shift: 7 }), queryOf('edit', { targets: ['T2'] }), { targets: ['T2'], shift: 7 }],
  ['Nein, doch Freitag', queryOf('edit', { targets: ['T1'], search: 'Workbook' }), queryOf('create_task', { title: 'Workbook' }), { intent: 'edit', targets: ['T1'], date: FRIDAY }],
  ['Nein, trag noch das Plakat ein', queryOf('edit', { targets: ['T1'], search: 'Workbook' }), queryOf('create_task', { title: 'Plakat' }), { intent: 'create_task', title: 'Plakat' }],
  ['Nein, verschieb lieber Deutsch auf Freitag', examOnMonday, queryOf('edit', { targets: ['T2'], date: FRIDAY }), { intent: 'edit', targets: ['T2'], date: FRIDAY }],
  ['Nein, lösch es', queryOf('edit', { targets: ['T1'] }), queryOf('delete', { targets: ['T1'] }), { intent: 'delete', targets: ['T1'] }],
  ['Wann ist das nochmal?', queryOf('edit', { targets: ['T1'] }), queryOf('find', { search: 'Heft' }), { intent: 'find' }],
  ['muss ich da jetzt auch die aufgabe für freitag machen?', queryOf('edit', { targets: ['T1'] }), queryOf('chat'), { intent: 'chat' }],
  ['was ist jetzt die aufgabe', queryOf('edit', { targets: ['T1'] }), queryOf('homework'), { intent: 'homework' }],
  ['Nein, mach das rückgängig', queryOf('edit', { targets: ['T1'] }), queryOf('undo'), { intent: 'undo' }],
  ['Nein, die dritte', queryOf('delete', { targets: ['T1'] }), queryOf('delete', { refs: [3] }), { targets: [], refs: [3] }],
])('how "%s" is understood after a proposal', (message, previous, step, merged) => {
  expect(settle(message, [step], { previous }).steps).toMatchObject([merged]);
});

// biome-ignore format: one conversation per row
test.each<[order: string, answer: string, step: AssistantQuery, refined: Partial<AssistantQuery>]>([
  ['Verschieb die Aufgabe auf Freitag', 'die Mathe Hausaufgabe', queryOf('edit', { targets: ['T1'] }), { targets: ['T1'], date: FRIDAY }],
  ['Verschieb die Aufgabe auf Freitag', 'nein, dann auf Montag', queryOf('edit', { date: MONDAY }), { date: MONDAY }],
  ['Verschieb die Aufgabe auf Freitag', 'die von Montag', queryOf('edit'), { from: MONDAY, date: FRIDAY }],
  ['Der Test ist erst Freitag', 'den am Montag', queryOf('edit', { date: FRIDAY }), { from: MONDAY, date: FRIDAY }],
  ['Trag eine Ex für Freitag ein', 'Bio natürlich', queryOf('create_test', { subjects: ['Biologie'] }), { date: FRIDAY, kind: 'stegreif' }],
  ['Mach ein Fach #12ab34', 'Mathe', queryOf('edit_subject', { color: '#12ab34' }), { color: '#12ab34' }],
])('"%s", completed by "%s"', (order, answer, step, refined) => {
  expect(settle(answer, [step], { order }).steps).toMatchObject([refined]);
});

test('"alles auf Montag, Bio auf Freitag" moves Biology to Friday and the rest to Monday', () => {
  const { steps } = settle('Hi, alles auf Montag, Bio auf Freitag', [
    queryOf('chat', { quote: 'Hi' }),
    queryOf('edit', { quote: 'alles auf  montag', targets: ['T1', 'T2'] }),
    queryOf('edit', { quote: 'Bio auf Freitag', targets: ['T2'] }),
    queryOf('edit', { quote: 'Bio auf Freitag', targets: ['T2'] }),
  ]);
  expect(steps).toMatchObject([
    { targets: ['T1'], date: MONDAY },
    { targets: ['T2'], date: FRIDAY },
  ]);
});

test('a day that stands at the end of several entries counts for all of them', () => {
  const { steps } = settle('Mathe S. 44 und Bio AB, beides bis Freitag', [
    queryOf('create_task', { quote: 'Mathe S. 44', date: FRIDAY }),
    queryOf('create_task', { quote: 'Bio AB, beides bis Freitag', date: FRIDAY }),
    queryOf('create_task', { quote: 'Mathe S. 44', date: MONDAY }),
  ]);
  expect(steps.map(({ date }) => date)).toEqual([FRIDAY, FRIDAY, '']);
});

test('a question can be about the day that the pupil has named before', () => {
  const step = queryOf('day', { from: FRIDAY });
  const fields = { said: 'Ich bin morgen krank' };
  expect(settle('Was verpasse ich da?', [step], fields).steps).toMatchObject([{ from: THURSDAY }]);
  expect(settle('Was verpasse ich da?', [step]).steps).toMatchObject([{ from: '' }]);
});

const document = 'Bio Ex 16.01.2026\nDeutsch Klausur 19.01.2026';

test('with files, nothing is changed or deleted, even if the model has returned no text of them', () => {
  const entry = queryOf('create_task', { title: 'S. 42' });
  const others = ['delete', 'edit', 'edit_subject', 'undo'] as const;
  const changes = others.map((intent) => queryOf(intent, { targets: ['T1'] }));
  const withFiles = { hasFiles: true };
  expect(settle('Trag das ein', [...changes, entry], withFiles).steps).toMatchObject([entry]);
  expect(settle('Lösch das', [changes[0]], withFiles)).toEqual({
    steps: [queryOf('chat')],
    hint: ONLY_NEW_HINT,
  });
});

test('a step that quotes a line of the document gets the date of that line', () => {
  const step = queryOf('create_test', { quote: 'Bio Ex 16.01.2026', date: MONDAY });
  const { steps } = settle('Trag die Tests ein', [step], { document });
  expect(steps).toMatchObject([{ date: FRIDAY, kind: 'stegreif' }]);
});

test('a step that quotes no line of the document keeps only a date that the document contains', () => {
  const read = [
    queryOf('create_test', { quote: 'Deutsch am Montag', date: MONDAY, kind: 'klausur' }),
    queryOf('create_test', { date: THURSDAY }),
  ];
  expect(settle('Trag die Tests ein', read, { document }).steps).toMatchObject([
    { date: MONDAY, kind: 'klausur', title: '' },
    { date: '' },
  ]);
});

test('a step that asks the pupil a question replaces all other steps', () => {
  const question = queryOf('ask', { ask: 'Welche?' });
  expect(settle('Lösch Bio', [queryOf('delete'), question]).steps).toEqual([question]);
});

test.each<[message: string, step: AssistantQuery, hint: string | null]>([
  ['Löse 2x = 4', queryOf('solve'), SOLVE_HINT],
  ['ich bin so allein', queryOf('solve'), null],
  ['Wie lösche ich etwas?', queryOf('delete'), NOT_A_COMMAND_HINT],
  ['Erzähl was', queryOf('chat'), null],
])('the hint that the model gets for its reply to "%s"', (message, step, hint) => {
  expect(settle(message, [step, queryOf('unknown')])).toEqual({ steps: [queryOf('chat')], hint });
});

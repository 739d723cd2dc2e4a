import { dayKeyPlus } from './answerDays.ts';
import { type AssistantQuery, queryOf } from './query.ts';

// biome-ignore format: one line for questions, one for orders
type HelpIcon =
  | 'day' | 'homework' | 'test' | 'grades' | 'holidays' | 'deck' | 'study' | 'subject' | 'friends'
  | 'create' | 'edit' | 'open';

/** A tap on the example answers its `query` at once, or types its `fill` into the line. */
interface HelpExample {
  title: string;
  example: string;
  color: string;
  icon: HelpIcon;
  query?: AssistantQuery;
  fill?: string;
}

export const HOLIDAY_COLOR = '#f59e0b';

export function assistantHelpExamples(now: Date, friendFirstName = 'Mia'): HelpExample[] {
  // biome-ignore format: one example per row
  return [
    { title: 'Dein Tag', example: 'Was hab ich morgen?', color: '#3b82f6', icon: 'day', query: queryOf('day', { from: dayKeyPlus(now, 1) }) },
    { title: 'Hausaufgaben', example: 'Was ist noch auf?', color: '#ec4899', icon: 'homework', query: queryOf('homework') },
    { title: 'Prüfungen', example: 'Welche Prüfungen kommen?', color: '#8b5cf6', icon: 'test', query: queryOf('tests') },
    { title: 'Noten & Schnitt', example: 'Wie ist mein Schnitt?', color: '#10b981', icon: 'grades', query: queryOf('grades') },
    { title: 'Ferien', example: 'Wann sind die nächsten Ferien?', color: HOLIDAY_COLOR, icon: 'holidays', query: queryOf('holidays') },
    { title: 'Karteikarten', example: 'Welche Karten sind fällig?', color: '#14b8a6', icon: 'deck', query: queryOf('decks') },
    { title: 'Lernzeit & Streak', example: 'Wie lange hab ich gelernt?', color: '#a855f7', icon: 'study', query: queryOf('study') },
    { title: 'Fächer', example: 'Wer ist mein Mathelehrer?', color: '#0ea5e9', icon: 'subject', fill: 'Wer ist mein ' },
    { title: 'Freunde', example: `Was hat ${friendFirstName} gerade?`, color: '#06b6d4', icon: 'friends', fill: 'Was hat ' },
    { title: 'Eintragen', example: 'Trag Mathe S. 42 für morgen ein', color: '#f97316', icon: 'create', fill: 'Trag ' },
    { title: 'Ändern & löschen', example: 'Verschieb die Bio-Aufgabe auf Freitag', color: '#64748b', icon: 'edit', fill: 'Verschieb ' },
    { title: 'Fach anpassen', example: 'Mach Mathe blau', color: '#3b82f6', icon: 'edit', fill: 'Mach ' },
    { title: 'Kasten anlegen', example: 'Leg einen Kasten für Englisch Unit 3 an', color: '#f43f5e', icon: 'deck', fill: 'Leg einen Kasten für ' },
    { title: 'Lernen', example: 'Starte eine Lernsession für Bio', color: '#6366f1', icon: 'study', fill: 'Starte eine Lernsession für ' },
    { title: 'Seiten öffnen', example: 'Öffne die Stundenplan-Einstellungen', color: '#0ea5e9', icon: 'open', fill: 'Öffne ' },
  ];
}

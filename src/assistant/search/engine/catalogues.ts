import type { SearchResult } from './searchResult.ts';

/** A place in the app, and the words besides its label that find it. */
export interface CatalogueEntry {
  result: SearchResult;
  words: string;
}

export const SETTINGS_SEARCH_ENTRIES = [
  section('profile', 'Profil', 'profil name konto account avatar bild anmelden abmelden'),
  section('friends', 'Freunde', 'freunde freund freundecode freundescode anfragen'),
  section('klassen', 'Klasse und Kurse', 'klasse kurs kurse gruppe gruppen'),
  section('subjects', 'Fächer', 'fächer faecher fach lehrer raum farbe'),
  section('schoolyears', 'Schuljahre', 'schuljahr schuljahre halbjahr oberstufe jahr'),
  section(
    'grading',
    'Notenberechnung',
    'noten notenberechnung gewichtung notensystem punkte schnitt notenarten',
  ),
  section(
    'appearance',
    'Erscheinung',
    'design aussehen erscheinung farbe theme dunkel hell schrift schriftgröße animation animationen konfetti',
  ),
  section('dashboard', 'Heute', 'dashboard startseite heute kacheln begrüßung'),
  section('ai', 'KI', 'ki kontingent'),
  section('integrations', 'Integrationen', 'integrationen kalender google ical abo tasks'),
  section(
    'notifications',
    'Benachrichtigungen',
    'benachrichtigungen erinnerung erinnerungen push ton mitteilungen',
  ),
  section('history', 'Chronik', 'chronik verlauf rückgängig wiederherstellen papierkorb'),
  section(
    'data',
    'Daten',
    'daten export exportieren import importieren sicherung backup löschen demo',
  ),
  section('feedback', 'Feedback', 'feedback fehler melden bug wunsch idee'),
  section('about', 'Über', 'über version impressum datenschutz lizenz'),
];

export const PAGE_SEARCH_ENTRIES = [
  page('/', 'Heute', 'heute start dashboard übersicht'),
  page('/planen', 'Planen', 'planen kalender woche monat aufgaben'),
  page('/stundenplan', 'Stundenplan', 'stundenplan stunden plan unterricht'),
  page('/noten', 'Noten', 'noten schnitt durchschnitt zeugnis'),
  page('/lernen', 'Lernen', 'lernen fokus timer pomodoro konzentration'),
  page('/karteikarten', 'Karteikarten', 'karteikarten karten kasten kästen vokabeln'),
  page('/socials', 'Socials', 'socials social feed freunde beiträge'),
  page('/profil', 'Mein Profil', 'profil mein profil meine seite lernwoche streak'),
  page('/einstellungen', 'Einstellungen', 'einstellungen optionen settings'),
];

function section(id: string, label: string, words: string): CatalogueEntry {
  const target = `/einstellungen?section=${id}`;
  return {
    result: {
      id: `settings-${id}`,
      kind: 'Einstellung',
      label,
      detail: 'Einstellungen öffnen',
      target,
    },
    words,
  };
}

function page(target: string, label: string, words: string): CatalogueEntry {
  return {
    result: { id: `page-${target}`, kind: 'Seite', label, detail: 'Seite öffnen', target },
    words,
  };
}

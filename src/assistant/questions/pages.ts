export interface AssistantPage {
  id: string;
  label: string;
  path: string;
}

const SETTINGS_SECTION_NAMES = {
  friends: 'Freunde',
  klassen: 'Klasse und Kurse',
  homework_share: 'Hausaufgaben teilen',
  subjects: 'Fächer',
  schedule: 'Stundenplan',
  live_substitutions: 'Live-Vertretungen',
  absences: 'Fehlzeiten',
  schoolyears: 'Schuljahre',
  grading: 'Notenberechnung',
  oberstufe: 'Oberstufe',
  appearance: 'Erscheinung',
  ai: 'KI',
  integrations: 'Integrationen',
  notifications: 'Benachrichtigungen',
  history: 'Chronik',
  data: 'Daten',
  feedback: 'Feedback',
  about: 'Über',
};

export const ASSISTANT_PAGES: AssistantPage[] = [
  { id: 'heute', label: 'Heute', path: '/' },
  { id: 'planen', label: 'Planen', path: '/planen' },
  { id: 'noten', label: 'Noten', path: '/noten' },
  { id: 'lernen', label: 'Lernen', path: '/lernen' },
  { id: 'fokus', label: 'Fokus-Timer', path: '/lernen/fokus' },
  { id: 'lernstatistik', label: 'Lernstatistik', path: '/lernen/statistik' },
  { id: 'karteikarten', label: 'Karteikarten', path: '/karteikarten' },
  { id: 'socials', label: 'Socials', path: '/socials' },
  { id: 'profil', label: 'Profil', path: '/profil' },
  { id: 'einstellungen', label: 'Einstellungen', path: '/einstellungen' },
  ...Object.entries(SETTINGS_SECTION_NAMES).map(([section, name]) => ({
    id: `einstellungen:${section}`,
    label: `Einstellungen · ${name}`,
    path: `/einstellungen?section=${section}`,
  })),
];

export function findPage(id: unknown): AssistantPage | null {
  return ASSISTANT_PAGES.find((page) => page.id === id) ?? null;
}

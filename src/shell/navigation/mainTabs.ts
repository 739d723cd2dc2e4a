import {
  BookMarked,
  Brain,
  CalendarCog,
  CalendarDays,
  ChartColumn,
  GraduationCap,
  House,
  Layers,
  type LucideIcon,
  User,
  UserCog,
  Users,
} from 'lucide-react';

export interface MainTab {
  label: string;
  path: string;
  icon: LucideIcon;
}

interface QuickPick {
  label: string;
  to: string;
  icon: LucideIcon;
}

/** A page below one of the main pages. */
export interface SubPage {
  parent: MainTab;
  label: string;
  /** For phones. */
  short: string;
  icon: LucideIcon;
}

const PLANNER: MainTab = { label: 'Planen', path: '/planen', icon: CalendarDays };
const HOME: MainTab = { label: 'Heute', path: '/', icon: House };
const GRADES: MainTab = { label: 'Noten', path: '/noten', icon: GraduationCap };
const LEARNING: MainTab = { label: 'Lernen', path: '/lernen', icon: Brain };
const SOCIALS: MainTab = { label: 'Socials', path: '/socials', icon: Users };

/** The main pages, in their order from left to right. */
export const MAIN_TABS: readonly MainTab[] = [PLANNER, HOME, GRADES, LEARNING, SOCIALS];

export const MAIN_TAB_PATHS: readonly string[] = MAIN_TABS.map(({ path }) => path);

/** The shortcuts that a long press on a tab shows, by the tab's label. */
export const TAB_QUICK_PICKS: Record<string, QuickPick[]> = {
  Planen: [
    {
      label: 'Stundenplan bearbeiten',
      to: '/einstellungen?section=schedule',
      icon: CalendarCog,
    },
  ],
  Heute: [
    { label: 'Zu Planen', to: '/planen', icon: CalendarDays },
    { label: 'Zu Lernen', to: '/lernen', icon: Brain },
  ],
  Noten: [{ label: 'Fächer', to: '/einstellungen?section=subjects', icon: BookMarked }],
  Lernen: [
    { label: 'Karteikarten', to: '/karteikarten', icon: Layers },
    { label: 'Heute', to: '/', icon: House },
  ],
  Socials: [{ label: 'Freunde verwalten', to: '/einstellungen?section=friends', icon: UserCog }],
};

const SUB_PAGES: { pattern: RegExp; page: SubPage }[] = [
  {
    pattern: /^\/noten\//,
    page: { parent: GRADES, label: 'Fach', short: 'Fach', icon: BookMarked },
  },
  {
    pattern: /^\/(profil$|freunde\/)/,
    page: { parent: SOCIALS, label: 'Profil', short: 'Profil', icon: User },
  },
  {
    pattern: /^\/karteikarten(\/|$)/,
    page: { parent: LEARNING, label: 'Karteikarten', short: 'Karten', icon: Layers },
  },
  {
    pattern: /^\/lernen\/statistik$/,
    page: { parent: LEARNING, label: 'Statistik', short: 'Statistik', icon: ChartColumn },
  },
];

function tabForPath(path: string): MainTab | undefined {
  return MAIN_TABS.find((tab) => tab.path === path);
}

/** Empty where the path is no main page. */
export function tabLabelForPath(path: string): string {
  return tabForPath(path)?.label ?? '';
}

export function resolveSubPage(path: string): SubPage | null {
  return SUB_PAGES.find(({ pattern }) => pattern.test(path))?.page ?? null;
}

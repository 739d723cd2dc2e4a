import {
  Bell,
  BookOpen,
  Calculator,
  CalendarDays,
  CalendarRange,
  CircleUserRound,
  Database,
  GraduationCap,
  History,
  Info,
  type LucideIcon,
  MessageSquare,
  Palette,
  Plug,
  Repeat,
  School,
  Share2,
  Sparkles,
  Thermometer,
  Users,
} from 'lucide-react';
import type { ComponentType } from 'react';
import type { FeatureFlags } from '#/data/model/featureFlags.ts';
import type { ConsentGate } from '#/shell/consent/ParentConsentGate.tsx';
import { lazyPart } from '#/shell/kit/lazyPart.tsx';

/** The facts that decide which sections a pupil sees. */
interface SettingsOffer {
  flags: FeatureFlags;
  /** The active school year is one of the upper school. */
  isUpperSchool: boolean;
  /** The school's substitution plan is connected, and the pupil's account may read it. */
  hasSubstitutionPlan: boolean;
}

interface SettingsSectionProps {
  /** Opens another section, as a tap on its entry does. */
  onNavigateToSection: (sectionId: string) => void;
}

export interface SettingsSection {
  /** The value in the address `/einstellungen?section=…`. */
  id: string;
  label: string;
  Icon: LucideIcon;
  /** Lazy-loaded when the section is opened. */
  Content: ComponentType<SettingsSectionProps>;
  /** When absent, the section is always listed. The address also opens unlisted sections. */
  isListed?: (offer: SettingsOffer) => boolean;
  /** Blocks the section or shows a notice until the parents of a pupil under 16 have consented. */
  gate?: ConsentGate;
}

export const DEFAULT_SECTION_ID = 'profile';

export const SETTINGS_SECTIONS: SettingsSection[] = [
  {
    id: DEFAULT_SECTION_ID,
    label: 'Profil',
    Icon: CircleUserRound,
    Content: lazyPart(
      async () => (await import('../profile/ProfileSection.tsx')).ProfileSettingsSection,
    ),
  },
  {
    id: 'friends',
    label: 'Freunde',
    Icon: Users,
    Content: lazyPart(
      async () => (await import('./FriendsSettingsSection.tsx')).FriendsSettingsSection,
    ),
    isListed: ({ flags }) => flags.friends,
    gate: { mode: 'block' },
  },
  {
    id: 'klassen',
    label: 'Klasse und Kurse',
    Icon: School,
    Content: lazyPart(async () => (await import('./SchoolSections.tsx')).ClassesSection),
    isListed: ({ flags }) => flags.groups,
    gate: {
      mode: 'notice',
      hint: 'Deiner Klasse kannst du schon beitreten. Mitschüler sehen dich und geteilte Hausaufgaben aber erst nach der Zustimmung.',
    },
  },
  {
    id: 'homework_share',
    label: 'Hausaufgaben teilen',
    Icon: Share2,
    Content: lazyPart(async () => (await import('./SchoolSections.tsx')).HomeworkSection),
    isListed: ({ flags }) => flags.homeworkSharing,
    gate: { mode: 'block' },
  },
  {
    id: 'subjects',
    label: 'Fächer',
    Icon: BookOpen,
    Content: lazyPart(
      async () =>
        (await import('#/grades/settings/SubjectsSettingsSection.tsx')).SubjectsSettingsSection,
    ),
  },
  {
    id: 'schedule',
    label: 'Stundenplan',
    Icon: CalendarDays,
    Content: lazyPart(
      async () =>
        (await import('#/timetable/editor/TimetableSettingsSection.tsx')).TimetableSettingsSection,
    ),
  },
  {
    id: 'live_substitutions',
    label: 'Live-Vertretungen',
    Icon: Repeat,
    Content: lazyPart(
      async () =>
        (await import('#/timetable/substitutions/LiveSubstitutionsSettingsSection.tsx'))
          .LiveSubstitutionsSettingsSection,
    ),
    isListed: ({ hasSubstitutionPlan }) => hasSubstitutionPlan,
  },
  {
    id: 'absences',
    label: 'Fehlzeiten',
    Icon: Thermometer,
    Content: lazyPart(
      async () =>
        (await import('#/planner/absences/AbsencesSettingsSection.tsx')).AbsencesSettingsSection,
    ),
  },
  {
    id: 'schoolyears',
    label: 'Schuljahre',
    Icon: CalendarRange,
    Content: lazyPart(
      async () =>
        (await import('#/schools/years/SchoolYearsSettingsSection.tsx')).SchoolYearsSettingsSection,
    ),
  },
  {
    id: 'grading',
    label: 'Notenberechnung',
    Icon: Calculator,
    Content: lazyPart(
      async () =>
        (await import('#/abitur/explainer/GradingSectionWithExplainer.tsx'))
          .GradingSectionWithExplainer,
    ),
  },
  {
    id: 'oberstufe',
    label: 'Oberstufe',
    Icon: GraduationCap,
    Content: lazyPart(
      async () =>
        (await import('#/abitur/settings/OberstufeSettingsSection.tsx')).OberstufeSettingsSection,
    ),
    isListed: ({ isUpperSchool }) => isUpperSchool,
  },
  {
    id: 'appearance',
    label: 'Erscheinung',
    Icon: Palette,
    Content: lazyPart(
      async () => (await import('../appearance/AppearanceSection.tsx')).AppearanceSection,
    ),
  },
  {
    id: 'ai',
    label: 'KI',
    Icon: Sparkles,
    Content: lazyPart(
      async () => (await import('#/assistant/settings/AiSettingsSection.tsx')).AiSettingsSection,
    ),
    isListed: ({ flags }) => flags.ki,
    gate: {
      mode: 'notice',
      hint: 'Die KI-Funktionen starten, sobald deine Eltern zugestimmt haben und du mindestens 13 bist.',
    },
  },
  {
    id: 'integrations',
    label: 'Integrationen',
    Icon: Plug,
    Content: lazyPart(
      async () => (await import('../integrations/IntegrationsSection.tsx')).IntegrationsSection,
    ),
  },
  {
    id: 'notifications',
    label: 'Benachrichtigungen',
    Icon: Bell,
    Content: lazyPart(
      async () =>
        (await import('../notifications/NotificationSettingsSection.tsx'))
          .NotificationSettingsSection,
    ),
  },
  {
    id: 'history',
    label: 'Chronik',
    Icon: History,
    Content: lazyPart(
      async () => (await import('../history/UndoHistorySection.tsx')).UndoHistorySection,
    ),
  },
  {
    id: 'data',
    label: 'Daten',
    Icon: Database,
    Content: lazyPart(
      async () => (await import('../data/DataSettingsSection.tsx')).DataSettingsSection,
    ),
  },
  {
    id: 'feedback',
    label: 'Feedback',
    Icon: MessageSquare,
    Content: lazyPart(async () => (await import('../about/FeedbackSection.tsx')).FeedbackSection),
    isListed: ({ flags }) => flags.feedback,
  },
  {
    id: 'about',
    label: 'Über',
    Icon: Info,
    Content: lazyPart(async () => (await import('../about/AboutSection.tsx')).AboutSection),
  },
];

/** Section ids of earlier versions, which old links still contain. */
const SETTINGS_SECTION_ALIASES = new Map([
  ['dashboard', 'appearance'],
  ['sync', DEFAULT_SECTION_ID],
]);

/** The section that the address contains; null when it contains none. */
export function sectionOf(query: URLSearchParams): SettingsSection | null {
  const name = query.get('section') ?? '';
  return sectionById(name) ?? sectionById(SETTINGS_SECTION_ALIASES.get(name)) ?? null;
}

export function sectionById(id: string | undefined): SettingsSection | undefined {
  return SETTINGS_SECTIONS.find((section) => section.id === id);
}

import {
  Bell,
  Calculator,
  CalendarDays,
  Clock,
  Flame,
  GraduationCap,
  ListChecks,
  type LucideIcon,
  Map as MapIcon,
  MapPin,
  NotebookPen,
  Radio,
  School,
  Share2,
  Sparkles,
  Target,
  Timer,
  TreePalm,
  TrendingUp,
  Trophy,
} from 'lucide-react';

interface ShowcaseBadge {
  /** Without an icon, a pulsing dot is shown. */
  icon?: LucideIcon;
  color: string;
  text: string;
}

export interface ShowcasePage {
  /** Also part of the screenshots' file names. */
  id: string;
  kicker: string;
  titlePart1: string;
  highlightWord: string;
  titlePart2: string;
  color: string;
  desc: string;
  /** In the order upper left, upper right, lower left and lower right of the device. */
  badges: ShowcaseBadge[];
}

export const SHOWCASE_PAGES: ShowcasePage[] = [
  {
    id: 'planen',
    kicker: 'PLANEN',
    titlePart1: 'Nie wieder eine ',
    highlightWord: 'Abgabe',
    titlePart2: ' vergessen.',
    color: '#0284c7',
    desc: 'Stundenplan, Hausaufgaben & Prüfungen mit A/B-Wochen.',
    badges: [
      { icon: CalendarDays, color: '#0284c7', text: 'KW 36 · A-Woche' },
      { icon: Radio, color: '#10b981', text: 'Unterricht läuft live' },
      { icon: TreePalm, color: '#f59e0b', text: 'Ferien automatisch eingetragen' },
      { icon: NotebookPen, color: '#8b5cf6', text: 'Hausaufgaben im Stundenplan' },
    ],
  },
  {
    id: 'heute',
    kicker: 'HEUTE',
    titlePart1: 'Ein Blick am Morgen, ',
    highlightWord: 'alles klar',
    titlePart2: '.',
    color: '#6366f1',
    desc: 'Stunden, offene Abgaben und Termine des Tages auf einen Blick.',
    badges: [
      { icon: Flame, color: '#f97316', text: '12 Tage Streak 🔥' },
      { icon: Clock, color: '#6366f1', text: 'Nächste Stunde in 12 min' },
      { icon: Bell, color: '#0ea5e9', text: 'Erinnerung vor jeder Prüfung' },
      { icon: MapPin, color: '#10b981', text: 'Alle Räume & Lehrer auf einen Blick' },
    ],
  },
  {
    id: 'noten',
    kicker: 'NOTEN',
    titlePart1: 'Dein Schnitt, ',
    highlightWord: 'immer aktuell',
    titlePart2: '.',
    color: '#2563eb',
    desc: 'Noten eintragen – automatischer Schnitt für alle 16 Bundesländer.',
    badges: [
      { icon: GraduationCap, color: '#2563eb', text: 'Ø 2,63 Gesamtschnitt' },
      { icon: TrendingUp, color: '#10b981', text: '+0,02 Tendenz' },
      { icon: MapIcon, color: '#f59e0b', text: 'Alle 16 Bundesländer & Bayern G9' },
      { icon: Calculator, color: '#8b5cf6', text: 'Mit Was-wäre-wenn-Rechner' },
    ],
  },
  {
    id: 'lernen',
    kicker: 'LERNEN',
    titlePart1: 'Lernen war noch nie ',
    highlightWord: 'so einfach',
    titlePart2: '.',
    color: '#9333ea',
    desc: 'Konzentriert lernen mit Pomodoro-Timer, Checkliste & Karteikarten.',
    badges: [
      { icon: Timer, color: '#9333ea', text: 'Pomodoro-Fokus 10:58' },
      { icon: Target, color: '#f59e0b', text: '25 % prüfungsbereit' },
      { icon: Sparkles, color: '#ec4899', text: 'KI-Karteikarten aus Heften & Büchern' },
      { icon: ListChecks, color: '#10b981', text: 'Themen-Checkliste für Schulaufgaben' },
    ],
  },
  {
    id: 'socials',
    kicker: 'FREUNDE & KLASSEN',
    titlePart1: 'Schulalltag ',
    highlightWord: 'gemeinsam',
    titlePart2: ' meistern.',
    color: '#f43f5e',
    desc: 'Klassen beitreten, Hausaufgaben teilen & gemeinsam motivieren.',
    badges: [
      { color: '#10b981', text: 'Mia lernt live 🟢' },
      { icon: School, color: '#f43f5e', text: 'Klasse 11a verbunden' },
      { icon: Trophy, color: '#f59e0b', text: 'Rangliste der Woche mit Lernzeit' },
      { icon: Share2, color: '#6366f1', text: 'Hausaufgaben mit Freunden teilen' },
    ],
  },
];

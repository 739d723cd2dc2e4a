import {
  Archive,
  Bell,
  CalendarClock,
  CalendarPlus,
  Camera,
  ChartColumn,
  GraduationCap,
  Layers,
  type LucideIcon,
  Map as MapIcon,
  Palette,
  PenLine,
  Pointer,
  RefreshCw,
  Repeat,
  ScanLine,
  Search,
  ShieldCheck,
  Sparkles,
  Thermometer,
  Timer,
  TrendingUp,
  Users,
  WifiOff,
  Zap,
} from 'lucide-react';

interface FeatureTile {
  icon: LucideIcon;
  color: string;
  title: string;
  text: string;
}

export const FEATURE_TILES: FeatureTile[] = [
  {
    icon: MapIcon,
    color: '#0284c7',
    title: 'Alle 16 Bundesländer',
    text: 'Noten von 1 bis 6, Punkte von 0 bis 15, Rundung und Ferien – passend zu deinem Land.',
  },
  {
    icon: Camera,
    color: '#0ea5e9',
    title: 'KI-Tafelscan',
    text: 'Ein Foto von Tafel, Zettel oder Hausaufgabenheft liefert Fach, Titel und Fälligkeit.',
  },
  {
    icon: Sparkles,
    color: '#8b5cf6',
    title: 'KI-Karteikarten & Vokabeln',
    text: 'Aus Fotos oder Texten entstehen Karteikarten und buchstabengetreue Vokabelsets.',
  },
  {
    icon: Bell,
    color: '#6366f1',
    title: 'Erinnerungen',
    text: 'pultino meldet sich vor Abgaben, Prüfungen und dem Beginn der Stunde – woran, entscheidest du.',
  },
  {
    icon: RefreshCw,
    color: '#2563eb',
    title: 'Google Tasks',
    text: 'Hausaufgaben stehen in einer eigenen Liste, Änderungen gehen in beide Richtungen.',
  },
  {
    icon: CalendarPlus,
    color: '#3b82f6',
    title: 'Kalender-Abo',
    text: 'Stundenplan und Prüfungen als Abo in Apple Kalender, Google Kalender oder Outlook.',
  },
  {
    icon: Timer,
    color: '#f59e0b',
    title: 'Pomodoro-Timer & Streaks',
    text: '25 Minuten lernen, 5 Minuten Pause – mit Lern-Streak und deiner Fokuszeit.',
  },
  {
    icon: PenLine,
    color: '#a855f7',
    title: 'Apple Pencil Handschrift',
    text: 'Was du auf dem iPad mit dem Pencil kritzelst, wird zur Aufgabe.',
  },
  {
    icon: Repeat,
    color: '#d97706',
    title: 'A/B-Wochen',
    text: 'Dein Plan wechselt im Zwei-Wochen-Takt und rechnet die Ferien mit ein.',
  },
  {
    icon: WifiOff,
    color: '#10b981',
    title: 'Offline nutzbar',
    text: 'Planer, Noten und Stundenplan liegen auf dem Gerät; nur KI und Abgleich brauchen Internet.',
  },
  {
    icon: Users,
    color: '#f43f5e',
    title: 'Klassen & Freunde',
    text: 'Tritt deiner Klasse bei, teile Hausaufgaben und sieh, wer gerade lernt.',
  },
  {
    icon: TrendingUp,
    color: '#14b8a6',
    title: 'Tendenz-Pfeile & Zielnoten',
    text: 'Sieh, wohin dein Schnitt geht, und setz dir für jedes Fach eine Zielnote.',
  },
  {
    icon: ScanLine,
    color: '#059669',
    title: 'Stundenplan-Scanner',
    text: 'Ein Foto oder PDF deines Plans bringt Fächer, Räume und Zeiten in die App.',
  },
  {
    icon: Palette,
    color: '#ec4899',
    title: 'Über 20 Themes & Dark Mode',
    text: 'Such dir aus mehr als 20 Farbwelten deine aus, hell oder dunkel.',
  },
  {
    icon: ShieldCheck,
    color: '#15803d',
    title: 'Datenschutz nach DSGVO',
    text: 'Keine Werbung, Kontodaten in Frankfurt, KI in Frankreich ohne Training mit deinen Daten, Export jederzeit.',
  },
  {
    icon: Search,
    color: '#475569',
    title: 'Suche über alles',
    text: 'Aufgaben, Noten, Fächer und Karten in einer Suche, auf iPad und Mac mit Strg/⌘ + K.',
  },
  {
    icon: Zap,
    color: '#0891b2',
    title: 'Schnellerfassung',
    text: 'Tippe „Mathe Ex 2+“, und der Eintrag steht mit Fach, Art und Note.',
  },
  {
    icon: Layers,
    color: '#7c3aed',
    title: 'Karteikarten mit Leitner-System',
    text: 'Fünf Lernstufen, fällige Karten auf einen Blick, Suche über alle Kästen und Teilen mit Freunden.',
  },
  {
    icon: Pointer,
    color: '#0d9488',
    title: 'Stunde antippen, alles sehen',
    text: 'Raum, Lehrkraft, Vertretung, nächste Prüfungen und offene Hausaufgaben in einem Fenster.',
  },
  {
    icon: CalendarClock,
    color: '#2563eb',
    title: 'Termine im Stundenplan',
    text: 'Termine mit Fach stehen in der passenden Stunde, ganztägige darunter.',
  },
  {
    icon: Thermometer,
    color: '#e11d48',
    title: 'Fehlzeiten',
    text: 'Trag ein, wann du gefehlt hast – den ganzen Tag oder eine einzelne Stunde.',
  },
  {
    icon: ChartColumn,
    color: '#ea580c',
    title: 'Lernstatistik',
    text: 'Sieh, wie lange du für welches Fach gelernt hast und ob dein Tagesziel erreicht ist.',
  },
  {
    icon: GraduationCap,
    color: '#65a30d',
    title: 'Auch FOS & BOS',
    text: 'Fach- und Berufsoberschule in Bayern, mit Vorklasse und den Fächern deiner Fachrichtung.',
  },
  {
    icon: Archive,
    color: '#0f766e',
    title: 'Jedes Schuljahr bleibt',
    text: 'Im neuen Jahr ziehen deine Fächer mit um, und die alten Noten kannst du weiter ansehen.',
  },
];

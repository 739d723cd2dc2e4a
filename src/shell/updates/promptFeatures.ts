import { CloudCheck, type LucideIcon, Sparkles } from 'lucide-react';

/** A reason to update or install the app. */
export interface PromptFeature {
  icon: LucideIcon;
  title: string;
  text: string;
}

/** What every update brings. */
export const UPDATE_FEATURES: PromptFeature[] = [
  {
    icon: Sparkles,
    title: 'Neueste Funktionen & Verbesserungen',
    text: 'Notenberechnung & Stundenplan immer aktuell',
  },
  {
    icon: CloudCheck,
    title: 'Sicherer Abgleich',
    text: 'Deine Daten sind auf all deinen Geräten gleich',
  },
];

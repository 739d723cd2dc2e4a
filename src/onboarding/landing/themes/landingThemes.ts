/** A colour theme in the landing page's gallery. The app's theme of the same `id` may differ. */
export interface LandingTheme {
  id: string;
  name: string;
  primary: string;
  secondary: string;
  accent: string;
}

export const LANDING_THEMES: LandingTheme[] = [
  theme('rainbow', 'Bunt', '#6366f1', '#ec4899', '#10b981'),
  theme('coast', 'Küste', '#0284c7', '#06b6d4', '#0ea5e9'),
  theme('crimson', 'Karmin', '#e11d48', '#f43f5e', '#be123c'),
  theme('copper', 'Kupfer', '#d97706', '#f59e0b', '#b45309'),
  theme('sunset', 'Sunset', '#f97316', '#fb7185', '#ea580c'),
  theme('latte', 'Latte', '#bd7f4f', '#d4a373', '#99582a'),
  theme('sunshine', 'Sonne', '#eab308', '#fde047', '#ca8a04'),
  theme('lime', 'Limette', '#84cc16', '#a3e635', '#65a30d'),
  theme('sage', 'Salbei', '#10b981', '#34d399', '#059669'),
  theme('forest', 'Wald', '#059669', '#10b981', '#047857'),
  theme('petrol', 'Petrol', '#0d9488', '#14b8a6', '#0f766e'),
  theme('ocean', 'Ozean', '#0ea5e9', '#06b6d4', '#0284c7'),
  theme('nord', 'Nord', '#5e81ac', '#81a1c1', '#4c566a'),
  theme('midnight', 'Mitternacht', '#4f7cf0', '#7c3aed', '#3730a3'),
  theme('violet', 'Violett', '#7c3aed', '#a855f7', '#6d28d9'),
  theme('grape', 'Traube', '#9333ea', '#c084fc', '#7e22ce'),
  theme('rose', 'Rose', '#f43f5e', '#fb7185', '#e11d48'),
];

function theme(id: string, name: string, primary: string, secondary: string, accent: string) {
  return { id, name, primary, secondary, accent };
}

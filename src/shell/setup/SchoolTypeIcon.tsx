import { Briefcase, Building2, DraftingCompass, GraduationCap, Hammer } from 'lucide-react';
import type { SchoolType } from '#/data/model/records.ts';

const ICONS = {
  G: GraduationCap,
  R: DraftingCompass,
  H: Hammer,
  F: Briefcase,
  B: Building2,
};

export function SchoolTypeIcon({ type }: { type: SchoolType }) {
  const Icon = ICONS[type];
  return <Icon aria-hidden="true" />;
}

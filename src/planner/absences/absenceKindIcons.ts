import {
  Bus,
  CalendarOff,
  CircleEllipsis,
  type LucideIcon,
  Stethoscope,
  Thermometer,
} from 'lucide-react';
import type { AbsenceKind } from '#/data/model/records.ts';

const ABSENCE_KIND_ICONS: Record<AbsenceKind, LucideIcon> = {
  krank: Thermometer,
  arzt: Stethoscope,
  beurlaubt: CalendarOff,
  schulveranstaltung: Bus,
  sonstiges: CircleEllipsis,
};

/** A kind that only a newer version of the app knows has the icon of "sonstiges". */
export function iconForAbsenceKind(kind: AbsenceKind): LucideIcon {
  return ABSENCE_KIND_ICONS[kind] ?? ABSENCE_KIND_ICONS.sonstiges;
}

import { Brain, CalendarDays, ListTodo, TreePalm } from 'lucide-react';
import type { Holiday } from '#/data/model/records.ts';
import { HomeColumn } from '../HomeColumn.tsx';
import { DayAppointments } from '../lessons/DayAppointments.tsx';
import { HolidayCardFrame, type HolidayLink, HolidayLinks } from './HolidayCardParts.tsx';
import { isSummerHolidayOn } from './holidayMode.ts';
import { NewSchoolYearCard } from './NewSchoolYearCard.tsx';

const FREE_TIME_LINKS: HolidayLink[] = [
  {
    Icon: ListTodo,
    title: 'Aufgaben ordnen',
    detail: 'Offene Aufgaben kurz sortieren oder abhaken',
    path: '/planen',
  },
  {
    Icon: Brain,
    title: 'Lernzeit nutzen',
    detail: 'In aller Ruhe für ein Fach lernen',
    path: '/lernen',
  },
  {
    Icon: CalendarDays,
    title: 'Stundenplan prüfen',
    detail: 'Vorschau auf die nächste Schulwoche',
    path: '/stundenplan',
  },
];

/** Takes the place of the lessons while the holidays run. */
export function HolidayModeColumn({ holiday, now }: { holiday: Holiday; now: Date }) {
  return (
    <HomeColumn icon={<TreePalm />} title="Ferien" meta={holiday.name}>
      {isSummerHolidayOn(holiday, now) ? (
        <NewSchoolYearCard holidayName={holiday.name} now={now} />
      ) : (
        <HolidayCardFrame
          holidayName={holiday.name}
          title="Schöne Ferien!"
          text="Der Stundenplan pausiert. Wenn du magst, nutze die freie Zeit ganz entspannt:"
        >
          <HolidayLinks links={FREE_TIME_LINKS} />
        </HolidayCardFrame>
      )}
      <DayAppointments />
    </HomeColumn>
  );
}

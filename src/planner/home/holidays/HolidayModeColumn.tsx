import { Brain, CalendarDays, ListTodo, TreePalm } from 'lucide-react';
import type { Holiday } from '#/data/model/records.ts';
import { CreateTimetableLink, useHasTimetable } from '../../week/CreateTimetableLink.tsx';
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
];

const TIMETABLE_LINK: HolidayLink = {
  Icon: CalendarDays,
  title: 'Stundenplan prüfen',
  detail: 'Vorschau auf die nächste Schulwoche',
  path: '/stundenplan',
};

/** Takes the place of the lessons while the holidays run. */
export function HolidayModeColumn({ holiday, now }: { holiday: Holiday; now: Date }) {
  const hasTimetable = useHasTimetable();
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
          <HolidayLinks
            links={hasTimetable ? [...FREE_TIME_LINKS, TIMETABLE_LINK] : FREE_TIME_LINKS}
          />
          <CreateTimetableLink className="btn primary wide mt-5" />
        </HolidayCardFrame>
      )}
      <DayAppointments />
      <DayAppointments isTomorrow />
    </HomeColumn>
  );
}

import { CalendarRange, Check } from 'lucide-react';
import { useRef } from 'react';
import { formatDate } from '#/data/base/dates.ts';
import type { SchoolYear } from '#/data/model/records.ts';
import { gradeLevelLabel } from '#/data/model/schoolConstants.ts';
import { useAppStore } from '#/data/store/store.ts';
import { Badge } from '#/shell/kit/Badge.tsx';
import { Button } from '#/shell/kit/Button.tsx';
import { Card } from '#/shell/kit/Card.tsx';
import { SectionHeader } from '#/shell/kit/SectionHeader.tsx';

/** Chooses the year whose planner is shown. */
export function SchoolYearsSettingsSection() {
  const years = useAppStore((state) => state.schoolYears);
  return (
    <Card>
      <SectionHeader icon={<CalendarRange />} title="Schuljahre" />
      <p className="small my-2">
        Jedes Schuljahr ist ein eigener Planer – mit eigenen Fächern, Noten, Stundenplan und
        Aufgaben.
      </p>
      {years.length === 0 && <p>Noch keine Schuljahre angelegt.</p>}
      <ul className="rows">
        {years.map((year) => (
          <SchoolYearCard key={year.id} year={year} />
        ))}
      </ul>
    </Card>
  );
}

function SchoolYearCard({ year }: { year: SchoolYear }) {
  const isSelected = useAppStore((state) => state.activeSchoolYearId === year.id);
  const setActiveSchoolYear = useAppStore((state) => state.setActiveSchoolYear);
  const row = useRef<HTMLLIElement>(null);

  function select() {
    // The button is about to go, and would take the focus with it.
    row.current?.focus();
    void setActiveSchoolYear(year.id);
  }

  return (
    <li className="row" ref={row} tabIndex={-1}>
      <span className="chipicon" aria-hidden="true">
        {isSelected ? <Check /> : <CalendarRange />}
      </span>
      <span className="grow">
        <span className="flex flex-wrap items-center gap-x-2 gap-y-1">
          <b className="cut">{year.name}</b>
          {badgesOf(year, isSelected).map((text) => (
            <Badge key={text} tone="var(--theme-primary)">
              {text}
            </Badge>
          ))}
        </span>
        <small>
          ab {formatDate(year.startDate)}
          {year.endDate && ` · bis ${formatDate(year.endDate)}`}
          {isSelected && <Contents />}
        </small>
      </span>
      {!isSelected && (
        <Button size="sm" variant="soft" onClick={select}>
          {year.archived ? 'Ansehen' : 'Wechseln'}
        </Button>
      )}
    </li>
  );
}

function Contents() {
  const subjects = useAppStore((state) => state.subjects.length);
  const grades = useAppStore((state) => state.grades.filter(({ isPending }) => !isPending).length);
  const lessons = useAppStore((state) => state.lessons.length);
  return (
    <span className="block">
      {subjects} Fächer · {grades} Noten · {lessons} Stunden
    </span>
  );
}

function badgesOf(year: SchoolYear, isSelected: boolean): string[] {
  const badges = [
    levelText(year),
    year.oberstufe && 'Oberstufe',
    year.abschluss && 'Abschlussjahr',
    year.archived && 'Archiviert',
    isSelected && 'Ausgewählt',
  ];
  return badges.filter((text) => typeof text === 'string');
}

function levelText(year: SchoolYear): string | null {
  const { oberstufe, oberstufeJahrgaenge: levels, gradeLevel, schoolType } = year;
  if (oberstufe && levels) return `${levels[0]}./${levels[1]}. Klasse`;
  return gradeLevel ? gradeLevelLabel(gradeLevel, schoolType) : null;
}

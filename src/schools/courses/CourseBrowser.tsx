/*
 * Lets a pupil browse the courses of a school, narrow them by search and filters, join one or
 * start creating a new one. A school without courses gets only an invitation to create the first.
 * Otherwise `useCourseFilter` turns the school's groups into the courses of the grade level and
 * then into the shown ones, and a single filter object holds both the query and the facets.
 * Joining and creating are left to the callbacks. Container queries at 700px switch between a
 * narrow layout with toggles and a wide one.
 */
import { Compass, Plus, Search, SlidersHorizontal } from 'lucide-react';
import { useMemo, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { countOf } from '#/data/base/german.ts';
import type { Group } from '#/data/services/groupService.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { Card } from '#/shell/kit/Card.tsx';
import { SectionHeader } from '#/shell/kit/SectionHeader.tsx';
import type { SchoolGroups } from '../groups/schoolGroupsService.ts';
import { SearchField } from '../search/SearchField.tsx';
import { CourseFacetFilter } from './CourseFacetFilter.tsx';
import { CourseList } from './CourseList.tsx';
import {
  activeFacetCount,
  compareCourses,
  courseFacets,
  coursesOfLevel,
  EMPTY_COURSE_FILTER,
  filterCourses,
} from './courseFilter.ts';
import './courses.css';

interface CourseBrowserProps {
  school: SchoolGroups;
  gradeLevel: number | null;
  readOnly: boolean;
  busyId: string | null;
  onJoin: (course: Group) => void;
  onCreate: () => void;
}

/**
 * Both titles are rendered, and the width of the container decides which one is displayed.
 */
const TITLE = (
  <>
    <span className="@min-[700px]:hidden">Alle Kurse</span>
    <span className="@max-[700px]:hidden">Kurse durchstöbern</span>
  </>
);

export function CourseBrowser(props: CourseBrowserProps) {
  const { school, readOnly, onCreate } = props;
  // Looks at all groups of the school, before the grade level is applied. The hooks for the filter
  // live in `FilledBrowser`, so this branch can change with the data without upsetting their
  // order.
  if (school.groups.some(({ kind }) => kind === 'kurs')) return <FilledBrowser {...props} />;
  return (
    <Card>
      <SectionHeader icon={<Compass />} title={TITLE} />
      <p className="small">Für deine Schule gibt es noch keine Kurse.</p>
      {!readOnly && (
        <Button variant="soft" className="mt-3" icon={<Plus />} onClick={onCreate}>
          Ersten Kurs anlegen
        </Button>
      )}
    </Card>
  );
}

/**
 * `list` collects the remaining props, which go on to `CourseList` unchanged.
 */
function FilledBrowser({ gradeLevel, onCreate, ...list }: CourseBrowserProps) {
  const { filter, setFilter, facets, shown, total } = useCourseFilter(
    list.school.groups,
    gradeLevel,
  );
  // Only used in narrow layouts: wide ones always show the search and the filters.
  const [showsSearch, setShowsSearch] = useState(false);
  // Folding changes only `data-open`. The fields stay mounted and the filter stays in force, so a
  // folded search or filter still narrows the list.
  const [showsFacets, setShowsFacets] = useState(false);
  const search = useRef<HTMLInputElement>(null);
  // Shown as a badge on the filter button, so that active facets are noticeable while their fold
  // is closed.
  const facetCount = activeFacetCount(filter);

  function toggleSearch() {
    // Phones open their keyboard only when the field gets the focus during the tap.
    flushSync(() => setShowsSearch(!showsSearch));
    // `showsSearch` is still the value from before the tap, so the field gets the focus on opening
    // and not on closing. The synchronous render above has to come first, and `preventScroll`
    // keeps the page from jumping to the field.
    if (!showsSearch) search.current?.focus({ preventScroll: true });
  }

  // For narrow containers only. The button for a new course therefore exists twice, here as an
  // icon and below with its text, and the container's width hides one of them.
  const toggles = (
    <div className="flex gap-1.5 @min-[700px]:hidden">
      <Button
        size="sm"
        variant={showsSearch ? 'primary' : 'plain'}
        icon={<Search />}
        aria-label="Kurse durchsuchen"
        aria-expanded={showsSearch}
        onClick={toggleSearch}
      />
      <span className="relative flex">
        <Button
          size="sm"
          variant={showsFacets ? 'primary' : 'plain'}
          icon={<SlidersHorizontal />}
          aria-label="Filter"
          aria-expanded={showsFacets}
          onClick={() => setShowsFacets(!showsFacets)}
        />
        {facetCount > 0 && (
          <span className="badge pointer-events-none absolute -top-1.5 -right-1.5 min-h-4.5 bg-strong px-1.5 text-2xs text-ink-50">
            {facetCount}
          </span>
        )}
      </span>
      {!list.readOnly && (
        <Button
          size="sm"
          variant="soft"
          icon={<Plus />}
          aria-label="Kurs anlegen"
          onClick={onCreate}
        />
      )}
    </div>
  );

  // The line with the count is a polite live region, so screen readers announce how many courses
  // remain after a change of the filter. With 3 of 12 it reads "3 von 12 Kursen"; if nothing is
  // filtered out, it gives just the total. The button for an empty result clears the query and the
  // facets together.
  return (
    <Card>
      <SectionHeader icon={<Compass />} title={TITLE} right={toggles} className="mb-2" />
      <div className="@min-[700px]:grid @min-[700px]:grid-cols-[minmax(0,1fr)_16rem] @min-[700px]:items-start @min-[700px]:gap-6">
        <div className="course-finder">
          {!list.readOnly && (
            <Button
              variant="soft"
              className="mb-2.5 @max-[700px]:hidden"
              icon={<Plus />}
              wide
              onClick={onCreate}
            >
              Kurs anlegen
            </Button>
          )}
          <div className="course-fold" data-open={showsSearch}>
            <div>
              <SearchField
                ref={search}
                label="Kurse durchsuchen"
                placeholder="Kurs, Lehrkraft, Nr."
                value={filter.query}
                onChange={(query) => setFilter({ ...filter, query })}
              />
            </div>
          </div>
          <div className="course-fold" data-open={showsFacets}>
            <div>
              <CourseFacetFilter facets={facets} filter={filter} onChange={setFilter} />
            </div>
          </div>
        </div>
        <div>
          <p className="small" aria-live="polite">
            {shown.length === total
              ? countOf(total, 'Kurs', 'Kurse')
              : `${shown.length} von ${total} Kursen`}
          </p>
          <CourseList courses={shown} {...list} />
          {shown.length === 0 && (
            <div className="grid justify-items-center gap-3 py-6">
              <p>Kein Kurs passt zu deiner Suche.</p>
              <Button size="sm" onClick={() => setFilter(EMPTY_COURSE_FILTER)}>
                Filter zurücksetzen
              </Button>
            </div>
          )}
        </div>
      </div>
    </Card>
  );
}

/**
 * Each step is memoised on the one before: a new query runs only `filterCourses`, while other
 * groups or another grade level rebuild everything.
 */
function useCourseFilter(groups: Group[], gradeLevel: number | null) {
  const [filter, setFilter] = useState(EMPTY_COURSE_FILTER);
  // `sort` works in place, so `coursesOfLevel` must return an array of its own for `groups` to
  // keep its order.
  const courses = useMemo(
    () => coursesOfLevel(groups, gradeLevel).sort(compareCourses),
    [groups, gradeLevel],
  );
  // Taken from all courses of the level and not from the filtered ones, so the choices do not
  // disappear as the filter narrows the list.
  const facets = useMemo(() => courseFacets(courses), [courses]);
  const shown = useMemo(() => filterCourses(courses, filter), [courses, filter]);
  return { filter, setFilter, facets, shown, total: courses.length };
}

import { RotateCcw } from 'lucide-react';
import { toggleInList } from '#/data/base/toggleInList.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { Chip, type ChipProps } from '#/shell/kit/Chip.tsx';
import { Chips } from '#/shell/kit/Chips.tsx';
import { SubjectIcon } from '#/shell/kit/SubjectIcon.tsx';
import { useCourseColor } from '../groups/useCourseColor.ts';
import {
  activeFacetCount,
  type CourseFacets,
  type CourseFilter,
  type FacetCount,
} from './courseFilter.ts';

interface CourseFacetFilterProps {
  facets: CourseFacets;
  filter: CourseFilter;
  onChange: (filter: CourseFilter) => void;
}

type FacetChipProps = ChipProps & { facet: FacetCount };

export function CourseFacetFilter({ facets, filter, onChange }: CourseFacetFilterProps) {
  const groups = [
    { label: 'Kursart', key: 'courseTypes', counts: facets.types, GroupChip: FacetChip },
    { label: 'Fach', key: 'subjects', counts: facets.subjects, GroupChip: SubjectFacetChip },
  ] as const;

  return (
    <div className="grid grid-cols-1 gap-3.5">
      {groups
        .filter(({ counts }) => counts.length > 0)
        .map(({ label, key, counts, GroupChip }) => (
          <div key={key}>
            <h3 className="caps mb-2">{label}</h3>
            <Chips wrap label={label} className="gap-x-1.5">
              {counts.map((facet) => (
                <GroupChip
                  key={facet.value}
                  facet={facet}
                  active={filter[key].includes(facet.value)}
                  onClick={() =>
                    onChange({ ...filter, [key]: toggleInList(filter[key], facet.value) })
                  }
                />
              ))}
            </Chips>
          </div>
        ))}
      {activeFacetCount(filter) > 0 && (
        <Button
          size="sm"
          variant="text"
          className="-mx-2 justify-self-start"
          icon={<RotateCcw />}
          onClick={() => onChange({ ...filter, subjects: [], courseTypes: [] })}
        >
          Filter zurücksetzen
        </Button>
      )}
    </div>
  );
}

function FacetChip({ facet, ...chip }: FacetChipProps) {
  return (
    <Chip
      {...chip}
      size="sm"
      className="@min-[700px]:not-aria-pressed:bg-(--raised-bg)"
      title={facet.value}
    >
      <span className="cut">{facet.value}</span>
      <span className="font-medium tabular-nums">{facet.count}</span>
    </Chip>
  );
}

function SubjectFacetChip(props: FacetChipProps) {
  const name = props.facet.value;
  return (
    <FacetChip
      {...props}
      tone={useCourseColor(name)}
      icon={<SubjectIcon subject={{ name }} className="flex-none" />}
    />
  );
}

import { ArrowDownUp, BookMarked, Plus } from 'lucide-react';
import type { ReactNode } from 'react';
import type { SchoolYear } from '#/data/model/records.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { SectionHeader } from '#/shell/kit/SectionHeader.tsx';
import { TabSwitch } from '#/shell/kit/TabSwitch.tsx';
import { GradesSubjectRow } from './GradesSubjectRow.tsx';
import { GradesTermTabs } from './GradesTermTabs.tsx';
import type { SubjectGradeRow, SubjectOrder } from './subjectRows.ts';
import type { GradesTab } from './useGradesTab.ts';

interface SubjectsCardProps {
  rows: SubjectGradeRow[];
  digits: number;
  schoolYear: SchoolYear | undefined;
  tab: GradesTab;
  onChooseTab: (tab: GradesTab) => void;
  order: SubjectOrder;
  onChooseOrder: (order: SubjectOrder) => void;
  onAddSubject: () => void;
  /** Shown in place of the subject rows. */
  matrix?: ReactNode;
}

export function SubjectsCard(props: SubjectsCardProps) {
  const { rows, digits, schoolYear, tab, onChooseTab, order, onChooseOrder } = props;
  return (
    <section className="card @container">
      <SectionHeader
        icon={<BookMarked />}
        title="Meine Fächer"
        className="gap-y-4"
        right={
          <>
            {schoolYear?.oberstufe && (
              <GradesTermTabs schoolYear={schoolYear} tab={tab} onChoose={onChooseTab} />
            )}
            <ArrowDownUp className="-mr-1 size-4 text-muted" aria-hidden="true" />
            <TabSwitch
              className="-my-[3px]"
              size="sm"
              layoutId="subject-order"
              value={order}
              onChange={onChooseOrder}
              options={[
                { value: 'eigene', label: 'Meine Reihenfolge', shortLabel: 'Eigene' },
                { value: 'schnitt', label: 'Schnitt' },
              ]}
            />
          </>
        }
      />
      {props.matrix || (
        <ul className="subject-rows">
          {rows.map((row) => (
            <li key={row.subject.id}>
              <GradesSubjectRow row={row} digits={digits} />
            </li>
          ))}
        </ul>
      )}
      <Button
        className="mt-[4px] -mb-[8px] -ml-[12px]"
        variant="text"
        icon={<Plus aria-hidden="true" />}
        onClick={props.onAddSubject}
      >
        Fach anlegen
      </Button>
    </section>
  );
}

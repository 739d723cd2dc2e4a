import { startTransition, useOptimistic } from 'react';
import type { Subject } from '#/data/model/records.ts';
import { useAppStore } from '#/data/store/store.ts';
import { moveItem } from '#/shell/touch/dragRow.ts';
import { SubjectSettingsRow } from './SubjectSettingsRow.tsx';

interface SubjectOrderListProps {
  /** The subjects of one group, in their order. */
  subjects: Subject[];
  isUpperSchool: boolean;
  isGroupedByLevel: boolean;
  onEdit: (subject: Subject) => void;
}

export function SubjectOrderList({ subjects, onEdit, ...grouping }: SubjectOrderListProps) {
  const { reorderSubjects } = useAppStore.getState();
  // A moved row stays in its new place while the store is still writing.
  const [shown, showOrder] = useOptimistic(subjects, (list, ids: string[]) =>
    list.toSorted((a, b) => ids.indexOf(a.id) - ids.indexOf(b.id)),
  );

  function move(from: number, to: number) {
    const ids = moveItem(shown, from, to).map(({ id }) => id);
    startTransition(async () => {
      showOrder(ids);
      await reorderSubjects(ids);
    });
  }

  return (
    <ul>
      {shown.map((subject, index) => (
        <SubjectSettingsRow
          key={subject.id}
          subject={subject}
          {...grouping}
          isFirst={index === 0}
          isLast={index === shown.length - 1}
          onDrop={move}
          onStep={(offset) => move(index, index + offset)}
          onEdit={() => onEdit(subject)}
        />
      ))}
    </ul>
  );
}

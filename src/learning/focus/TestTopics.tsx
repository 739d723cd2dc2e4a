import { Plus } from 'lucide-react';
import { type FormEvent, useState } from 'react';
import { inOrder } from '#/data/base/inOrder.ts';
import type { Grade, StudyChecklistItem, StudyStatus } from '#/data/model/records.ts';
import { useAppStore } from '#/data/store/store.ts';
import { StudyTrafficLight } from '#/shell/entry/StudyTrafficLight.tsx';
import { buildChecklistItem } from '#/shell/entry/studyChecklist.ts';
import { useAction } from '#/shell/hooks/useAction.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { SaveFailure } from '#/shell/kit/SaveFailure.tsx';
import { countWithStatus } from './checklistProgress.ts';

type Items = StudyChecklistItem[];

const STATUS_COLORS: [StudyStatus, string][] = [
  ['green', '#22c55e'],
  ['yellow', '#f59e0b'],
  ['red', '#ef4444'],
];

interface TestTopicsProps {
  test: Grade;
  emptyText: string;
  placeholder: string;
  addLabel: string;
}

/** A test's checklist while studying: the pupil rates each topic and adds new ones. */
export function TestTopics({ test, emptyText, placeholder, addLabel }: TestTopicsProps) {
  const items = test.studyChecklist ?? [];
  const [draft, setDraft] = useState('');
  const label = draft.trim();

  const rating = useAction((id: string, status: StudyStatus) =>
    changeTopics(test.id, (list) =>
      list.map((item) => (item.id === id ? { ...item, status } : item)),
    ),
  );
  const adding = useAction(async (event: FormEvent) => {
    event.preventDefault();
    if (!label) return;
    // Cleared before storing, because the next topic may be typed meanwhile.
    setDraft('');
    try {
      await changeTopics(test.id, (list) => [...list, buildChecklistItem(label)]);
    } catch (error) {
      setDraft((typedSince) => typedSince || label);
      throw error;
    }
  });

  return (
    <div className="@container grid grid-cols-1 gap-2.5">
      {items.length === 0 ? <p className="small py-2">{emptyText}</p> : <StatusBar items={items} />}
      <ul className="grid grid-cols-1 gap-x-7 empty:hidden @xl:grid-cols-2">
        {items.map((item) => (
          <li key={item.id} className="flex min-h-12 items-center gap-2.5 border-line border-b">
            <span className="grow hyphens-auto wrap-anywhere py-1 font-medium">{item.label}</span>
            <StudyTrafficLight
              status={item.status}
              onChange={(status) => rating.run(item.id, status)}
            />
          </li>
        ))}
      </ul>
      <form className="flex items-center gap-2" onSubmit={adding.run}>
        <input
          className="input"
          aria-label="Neues Thema"
          placeholder={placeholder}
          enterKeyHint="done"
          value={draft}
          onChange={(event) => setDraft(event.target.value)}
        />
        {label && <Button type="submit" variant="soft" icon={<Plus />} title={addLabel} />}
      </form>
      <SaveFailure error={adding.error ?? rating.error} />
    </div>
  );
}

function StatusBar({ items }: { items: Items }) {
  return (
    <div className="flex h-2.5 gap-[3px] overflow-hidden rounded-full" aria-hidden="true">
      {STATUS_COLORS.map(([status, color]) => {
        const count = countWithStatus(items, status);
        const style = { '--tone': color, flex: count };
        return count > 0 && <i key={status} className="tone bg-tone-mark" style={style} />;
      })}
    </div>
  );
}

/** Edits the stored list instead of the shown one, so that two quick taps both take effect. */
function changeTopics(gradeId: string, edit: (items: Items) => Items): Promise<void> {
  return inOrder(() => {
    const { allYearGrades, updateGrade } = useAppStore.getState();
    const items = allYearGrades.find(({ id }) => id === gradeId)?.studyChecklist ?? [];
    return updateGrade(gradeId, { studyChecklist: edit(items) });
  });
}

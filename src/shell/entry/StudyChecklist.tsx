import { BookOpenCheck, Info, Plus } from 'lucide-react';
import { type ReactNode, useRef, useState } from 'react';
import { shallow } from 'zustand/shallow';
import type { StudyChecklistItem, StudyStatus } from '#/data/model/records.ts';
import { AddRow } from '../kit/AddRow.tsx';
import { Badge } from '../kit/Badge.tsx';
import { classNames } from '../kit/classNames.ts';
import { moveItem } from '../touch/dragRow.ts';
import { StudyChecklistRow } from './StudyChecklistRow.tsx';
import { StudyDeadline, type StudyDeadlineProps } from './StudyDeadline.tsx';
import { buildChecklistItem, nextStudyStatus } from './studyChecklist.ts';

type Items = StudyChecklistItem[];

interface StudyChecklistProps {
  items: Items;
  /** Gets the whole new list. Resolves once it is stored, or to false after a failure. */
  onChange: (items: Items) => unknown;
  /** Local midnight of the target day. */
  deadline?: number;
  /** Without it the checklist has no target day. */
  onDeadlineChange?: StudyDeadlineProps['onChange'];
  title?: ReactNode;
  framed?: boolean;
  showHeader?: boolean;
}

/** The topics to learn for a test, each with a traffic light. */
export function StudyChecklist(props: StudyChecklistProps) {
  const { title = 'Lerncheckliste', framed = true, showHeader = true } = props;
  const { items, change } = useChecklist(props.items, props.onChange);
  const greenCount = countWith(items, 'green');

  function add(label: string): boolean {
    change((list) => [...list, buildChecklistItem(label)]);
    return true;
  }

  function update(id: string, patch: Partial<StudyChecklistItem>) {
    change((list) => list.map((item) => (item.id === id ? { ...item, ...patch } : item)));
  }

  return (
    <section
      className={classNames('@container grid grid-cols-1 gap-[12px]', framed && 'well p-[14px]')}
    >
      {showHeader && (
        <header className="flex min-h-[24px] items-center gap-[8px]">
          <BookOpenCheck className="text-accent-text" aria-hidden="true" />
          <h3 className="flex-1 text-[1rem]">{title}</h3>
          {items.length > 0 && (
            <span className="small num">
              {greenCount}/{items.length} bereit
            </span>
          )}
          {items.length > 0 && greenCount === items.length && (
            <span className="pops">
              <Badge tone="var(--hue-emerald)">Alles bereit!</Badge>
            </span>
          )}
        </header>
      )}
      {props.onDeadlineChange && (
        <StudyDeadline deadline={props.deadline} onChange={props.onDeadlineChange} />
      )}
      {items.length > 0 ? <Progress items={items} /> : <FirstSteps />}
      {items.length > 0 && (
        <ul className="-ml-[8px]">
          {items.map((item) => (
            <StudyChecklistRow
              key={item.id}
              item={item}
              onUpdate={update}
              onRemove={(id) => change((list) => list.filter((other) => other.id !== id))}
              onCycle={(id, status) => update(id, { status: nextStudyStatus(status) })}
              onMove={(from, to) => change((list) => moveItem(list, from, to))}
            />
          ))}
        </ul>
      )}
      <div className="-mt-[12px]">
        <AddRow
          label="Neuer Punkt"
          placeholder="z. B. Integralrechnung, Vokabeln Unit 5 …"
          buttonLabel="Punkt"
          buttonIcon={<Plus />}
          onAdd={add}
          addsRest
        />
      </div>
    </section>
  );
}

/**
 * The list as the pupil sees it. A change shows at once, and the next one builds on it although
 * the store may still be writing.
 */
function useChecklist(stored: Items, onChange: StudyChecklistProps['onChange']) {
  const [unsaved, setUnsaved] = useState<Items | null>(null);
  const lastChange = useRef({ storedBefore: stored, items: stored });

  async function change(edit: (items: Items) => Items) {
    const { storedBefore, items } = lastChange.current;
    // A closing dialog gets no new props, but `AddRow` still adds the text left in its field.
    const isStoredOutdated = unsaved !== null || shallow(stored, storedBefore);
    const next = edit(isStoredOutdated ? items : stored);
    lastChange.current = { storedBefore: stored, items: next };
    setUnsaved(next);
    let isStored = false;
    try {
      isStored = (await onChange(next)) !== false;
    } catch (error) {
      console.warn('StudyChecklist error:', error);
    }
    if (lastChange.current.items !== next) return;
    if (!isStored) lastChange.current.items = stored;
    setUnsaved(null);
  }

  return { items: unsaved ?? stored, change };
}

const COUNTS: { status: StudyStatus; label: string }[] = [
  { status: 'green', label: 'bereit' },
  { status: 'yellow', label: 'verstanden' },
  { status: 'red', label: 'offen' },
];

function Progress({ items }: { items: Items }) {
  const counts = COUNTS.map((entry) => ({ ...entry, count: countWith(items, entry.status) }));
  const percent = Math.round((100 * countWith(items, 'green')) / items.length);
  return (
    <div className="study-progress">
      <div className="flex h-[8px] overflow-hidden rounded-full" aria-hidden="true">
        {counts.map(({ status, count }) => (
          <i
            key={status}
            className="transition-[width] duration-(--dur-layout)"
            data-status={status}
            style={{ width: `${(100 * count) / items.length}%` }}
          />
        ))}
      </div>
      <p className="small mt-[8px] flex flex-wrap gap-x-[14px] gap-y-[4px]">
        {counts
          .filter(({ count }) => count > 0)
          .map(({ status, label, count }) => (
            <span key={status} className="flex items-center gap-[6px]">
              <i className="dot" data-status={status} />
              {count} {label}
            </span>
          ))}
        <b className="num ml-auto text-strong">{percent}%</b>
      </p>
    </div>
  );
}

function FirstSteps() {
  return (
    <p className="small flex gap-[8px]">
      <Info className="mt-px size-[18px]" aria-hidden="true" />
      Trag ein, was du bis zur Prüfung können musst. Tippe einen Punkt an, dann auf eine Ampel –
      grün heißt bereit, gelb verstanden, rot offen.
    </p>
  );
}

function countWith(items: Items, status: StudyStatus): number {
  return items.filter((item) => item.status === status).length;
}

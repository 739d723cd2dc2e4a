import { useDeferredValue, useMemo, useRef, useState } from 'react';
import { useNavigate } from 'react-router';
import { clamp } from '#/data/base/clamp.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useOpenHomeDialog } from '#/planner/home/dialogs/useOpenHomeDialog.ts';
import { useAction } from '#/shell/hooks/useAction.ts';
import { buildCaptureGrade, doubtfulLineOf } from '../../capture/saving/captureRecords.ts';
import { helpFor } from '../../language/distress.ts';
import { parseQuickEntry } from '../../quickEntry/parseQuickEntry.ts';
import {
  answerSearch,
  EMPTY_SEARCH,
  pickSearchOption,
  type SearchContext,
  type SearchLine,
  type SearchSlot,
} from '../engine/searchLine.ts';
import type { SearchResult } from '../engine/searchResult.ts';
import { useSearchContext } from './useSearchContext.ts';

export type SearchBar = ReturnType<typeof useSearchBar>;

/** The state of the search and what its keys and buttons do. */
export function useSearchBar(onClose: () => void) {
  const context = useSearchContext();
  const [line, setLine] = useState(EMPTY_SEARCH);
  const [picker, setPicker] = useState<SearchSlot | null>(null);
  const [chosenIndex, setChosenIndex] = useState(0);
  const inputRef = useRef<HTMLInputElement>(null);
  const actions = useResultActions(context, onClose);

  // Deferred, so that typing never waits for the list.
  const shownLine = useDeferredValue(line);
  const answer = useMemo(() => answerSearch(shownLine, context), [shownLine, context]);
  const rowAt = (index: number) => clamp(index, 0, Math.max(0, answer.rows.length - 1));
  const activeIndex = rowAt(chosenIndex);

  function change(next: SearchLine) {
    setLine(next);
    setChosenIndex(0);
  }

  function replaceLine(next: SearchLine) {
    change(next);
    setPicker(null);
    inputRef.current?.focus();
  }

  function submit() {
    // Enter can come before the list has caught up with the line.
    const { rows, whatIf } = line === shownLine ? answer : answerSearch(line, context);
    if (rows[activeIndex]) void actions.open(rows[activeIndex]);
    else if (line.text.trim() && !whatIf && !helpFor(line.text)) actions.create(line.text);
  }

  return {
    ...actions,
    context,
    inputRef,
    text: line.text,
    answer,
    activeIndex,
    picker: answer.draft && picker,
    setPicker,
    submit,
    type: (text: string) => change({ ...line, text }),
    pick: (slot: SearchSlot, id: string) => replaceLine(pickSearchOption(line, slot, id)),
    reset: () => replaceLine(EMPTY_SEARCH),
    moveActive: (step: number) => setChosenIndex(rowAt(activeIndex + step)),
  };
}

function useResultActions(context: SearchContext, onClose: () => void) {
  const navigate = useNavigate();
  const openDialog = useOpenHomeDialog();
  const toggling = useAction(useAppStore((state) => state.toggleTask));
  const opening = useAction(async ({ run, target }: SearchResult) => {
    if (run) await run();
    onClose();
    if (target) navigate(target);
  });

  /** Opens an editor, filled with what quick entry reads in the text. */
  function create(text: string) {
    const draft = parseQuickEntry({ ...context, text });
    const doubtfulLine = doubtfulLineOf(draft, text);
    onClose();
    if (draft.kind === 'grade' && context.subjects.length > 0) {
      openDialog('grade', {
        initial: buildCaptureGrade(draft, context, context.now),
        doubtfulLine,
      });
      return;
    }
    const { titleForTask: title, subjectId, date: dueDate, taskKind: defaultKind } = draft;
    openDialog('task', {
      initial: { title, subjectId, dueDate },
      defaultKind,
      doubtfulLine,
    });
  }

  return {
    open: opening.run,
    toggleTask: toggling.run,
    create,
    error: opening.error ?? toggling.error,
  };
}

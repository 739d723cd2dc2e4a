import { useEffect, useState } from 'react';
import { takeAnswer } from '#/data/base/takeAnswer.ts';
import type { UndoEntry } from '#/data/model/records.ts';
import { useGradingSettings } from '#/grades/hooks/useGradingSettings.ts';
import { changedRecordNames } from './changedRecordService.ts';

/** What each entry has changed, by the entry's id. Pass the same list until the entries change. */
export function useChangedRecordNames(entries: UndoEntry[]): Record<string, string> {
  const { config } = useGradingSettings();
  const [names, setNames] = useState<Record<string, string>>({});
  useEffect(() => {
    // An undone step may have removed its record, which keeps the name that was found before.
    const addNames = (found: Record<string, string>) =>
      setNames((known) => ({ ...known, ...found }));
    return takeAnswer(changedRecordNames(entries, config), addNames);
  }, [entries, config]);
  return names;
}

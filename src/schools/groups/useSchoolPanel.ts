import { useCallback, useEffect, useRef, useState } from 'react';
import { backendFailureText } from '#/data/clients/connectionFailure.ts';
import { joinCourseForPeriod, leaveGroupForPeriod } from '#/data/services/groupJoinService.ts';
import type { Group } from '#/data/services/groupService.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useOnReturn } from '#/shell/hooks/useOnReturn.ts';
import { askToConfirm } from '#/shell/kit/askToConfirm.tsx';
import { courseTitleAndMeta } from './groupTexts.ts';
import { fetchSchoolGroups, type SchoolGroups } from './schoolGroupsService.ts';
import { useRowAction } from './useRowAction.ts';

/**
 * A school's groups and the pupil's actions on them. `loaded` is null until the groups have been
 * loaded once. If loading them again fails, `loaded` keeps the earlier groups.
 */
export function useSchoolPanel(schoolId: string, periodId: string, cohort: string) {
  const [loaded, setLoaded] = useState<SchoolGroups | null>(null);
  const { run, busyId, error, setError } = useRowAction();
  const loadsStarted = useRef(0);

  const load = useCallback(async () => {
    const number = ++loadsStarted.current;
    try {
      const read = await fetchSchoolGroups(schoolId, periodId, cohort);
      if (number !== loadsStarted.current) return;
      setLoaded(read);
      setError(null);
    } catch (cause) {
      if (number !== loadsStarted.current) return;
      setError(backendFailureText(cause as Error));
    }
  }, [schoolId, periodId, cohort, setError]);

  // A classmate may let the pupil into a class while the page is open.
  const myKlasseId = useAppStore((state) => state.myKlasseId);
  // biome-ignore lint/correctness/useExhaustiveDependencies: loads again with another class
  useEffect(() => {
    void load();
    addEventListener('online', load);
    return () => removeEventListener('online', load);
  }, [load, myKlasseId]);
  useOnReturn(load);

  /** Reloads the groups after a change, and the received homework, which depends on them. */
  const reload = useCallback(() => {
    void useAppStore.getState().refreshFriendTasks();
    return load();
  }, [load]);

  const join = useCallback(
    ({ id, subjectName }: Group) =>
      run(id, async () => {
        await joinCourseForPeriod(periodId, id);
        if (subjectName) await useAppStore.getState().ensureSubjectForKurs(subjectName);
        await reload();
      }),
    [periodId, run, reload],
  );

  async function leave(group: Group) {
    const { id, kind, name } = group;
    const label = kind === 'klasse' ? `Klasse ${name}` : courseTitleAndMeta(group).title;
    const isSure = await askToConfirm({
      title: `Möchtest du „${label}“ wirklich verlassen?`,
      text: 'Du bekommst dann keine Hausaufgaben mehr von dort.',
      confirmLabel: 'Verlassen',
      danger: true,
    });
    if (isSure) await run(id, () => leaveGroupForPeriod(periodId, id).then(reload));
  }

  async function leaveSchool() {
    await run(schoolId, () => useAppStore.getState().changeSchoolForPeriod(periodId, null));
  }

  return { loaded, busyId, error, reload, join, leave, leaveSchool };
}

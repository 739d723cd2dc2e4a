import { useEffect } from 'react';
import { useLocation, useNavigate } from 'react-router';
import { hasFocusRun } from '#/data/device/focusTimerState.ts';
import { useAppStore } from '#/data/store/store.ts';
import { bindFocusSubject, getFocusTimerState } from '../focus/focusTimer.ts';

/** Makes the test in `?test=` the timer's target, unless the timer is in use. Removes `?test=`. */
export function useTestParam(): void {
  const { pathname, search } = useLocation();
  const navigate = useNavigate();
  const gradeId = new URLSearchParams(search).get('test');
  const test = useAppStore((state) => state.allYearGrades.find(({ id }) => id === gradeId));

  useEffect(() => {
    if (!test) return;
    if (!hasFocusRun(getFocusTimerState())) bindFocusSubject(test.subjectId, test.id);
    navigate(pathname, { replace: true });
  }, [test, pathname, navigate]);
}

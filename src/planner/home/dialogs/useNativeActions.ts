import { useEffect } from 'react';
import { onNativeAction } from '#/shell/links/nativeActions.ts';
import { useOpenHomeDialog } from './useOpenHomeDialog.ts';

/** Opens the task editor for a widget or a shortcut. The capture bar handles "take_photo". */
export function useNativeActions(): void {
  const openDialog = useOpenHomeDialog();
  useEffect(
    () =>
      onNativeAction((action) => {
        if (action.kind !== 'add_task') return;
        const { subjectId } = action;
        // Not shared by default, because the link has named the subject and not the pupil.
        openDialog('task', { initial: { kind: 'hausaufgabe', subjectId, shared: false } });
      }, 'add_task'),
    [openDialog],
  );
}

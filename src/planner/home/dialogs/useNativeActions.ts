import { useEffect } from 'react';
import { onNativeAction } from '#/shell/links/nativeActions.ts';
import { useOpenHomeDialog } from './useOpenHomeDialog.ts';

/** Carries out what a widget or a shortcut of the native app asks for. */
export function useNativeActions(): void {
  const openDialog = useOpenHomeDialog();
  useEffect(
    () =>
      onNativeAction((action) => {
        // "take_photo" waits for the photo sheets. Without one it is dropped, never kept for later.
        if (action.kind !== 'add_task') return;
        openDialog('task', { initial: { kind: 'hausaufgabe', subjectId: action.subjectId } });
      }),
    [openDialog],
  );
}

import { clearDemoModeFlag, OwnRecordsError } from '#/data/demo/demoModeService.ts';
import { appLink, isPublicSiteHost } from '#/data/device/hosts.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useAction } from '#/shell/hooks/useAction.ts';

export function useStartDemo() {
  return useAction(startDemo);
}

/** Opens the app with the data of an invented pupil. */
export async function startDemo(): Promise<void> {
  if (isPublicSiteHost()) return location.assign(appLink('/demo'));
  try {
    const { loadDemoData } = await import('#/data/demo/demoService.ts');
    await loadDemoData({ asDemoMode: true });
  } catch (cause) {
    clearDemoModeFlag();
    if (cause instanceof OwnRecordsError) throw cause;
    throw new Error(
      'Die Demo lässt sich gerade nicht laden. Prüf deine Verbindung und ob dein Gerät noch Speicher frei hat, und versuch es noch einmal.',
      { cause },
    );
  }
  await useAppStore.getState().load();
}

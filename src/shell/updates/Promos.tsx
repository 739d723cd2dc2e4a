import { APP_STORE_PAGE, isPublicSiteHost } from '#/data/device/hosts.ts';
import { AndroidUpdatePrompt } from './AndroidUpdatePrompt.tsx';
import { IphoneAppPromoDialog, TabletAppPromoDialog } from './AppPromoDialog.tsx';
import type { VersionState } from './useVersionPolicy.ts';

/** The prompts to install the native app, or its newest version. */
export function Promos({ version }: { version?: VersionState }) {
  return (
    <>
      {APP_STORE_PAGE && <TabletAppPromoDialog />}
      {APP_STORE_PAGE && <IphoneAppPromoDialog />}
      {version && !isPublicSiteHost() && <AndroidUpdatePrompt {...version} />}
    </>
  );
}

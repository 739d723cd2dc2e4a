import { isPublicSiteHost } from '#/shell/hosts.ts';
import { AndroidUpdatePrompt } from '#/shell/updates/AndroidUpdatePrompt.tsx';
import { IphoneAppPromoDialog, TabletAppPromoDialog } from '#/shell/updates/AppPromoDialog.tsx';
import type { VersionState } from '#/shell/updates/useVersionPolicy.ts';

/** What invites to the native app, and to its newest version. */
export function Promos({ version }: { version?: VersionState }) {
  return (
    <>
      <TabletAppPromoDialog />
      <IphoneAppPromoDialog />
      {version && !isPublicSiteHost() && <AndroidUpdatePrompt {...version} />}
    </>
  );
}

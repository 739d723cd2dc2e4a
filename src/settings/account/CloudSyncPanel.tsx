import '../settings.css';
import { Cloud } from 'lucide-react';
import { useState } from 'react';
import { isBackendConfigured } from '#/data/clients/backend.ts';
import { useAppStore } from '#/data/store/store.ts';
import { Card } from '#/shell/kit/Card.tsx';
import { SectionHeader } from '#/shell/kit/SectionHeader.tsx';
import { CloudSignIn } from './CloudSignIn.tsx';
import { SignedInRows } from './SignedInRows.tsx';
import { SyncStatusBadge } from './SyncStatusBadge.tsx';
import { WipeCloudDialog } from './WipeCloudDialog.tsx';

interface CloudSyncPanelProps {
  /** There the cloud's copy can also be sent, fetched and emptied by hand. */
  inDataSection?: boolean;
}

/** Where a pupil signs in and out, and sees whether the devices are in step. */
export function CloudSyncPanel({ inDataSection = false }: CloudSyncPanelProps) {
  const isSignedIn = useAppStore((state) => state.authUser !== null);
  const [isWiping, setIsWiping] = useState(false);

  return (
    <>
      <Card>
        <SectionHeader
          icon={<Cloud />}
          title="Cloud Sync"
          right={isSignedIn && <SyncStatusBadge />}
        />
        {!isBackendConfigured && (
          <p className="small">
            Sync ist noch nicht eingerichtet. Folge der Anleitung im Über-Bereich.
          </p>
        )}
        {isBackendConfigured && !isSignedIn && <CloudSignIn inDataSection={inDataSection} />}
        {isBackendConfigured && isSignedIn && (
          <SignedInRows inDataSection={inDataSection} onWipe={() => setIsWiping(true)} />
        )}
      </Card>
      {/* Apart from the rows, which are gone as soon as the wipe has signed out. */}
      <WipeCloudDialog open={isWiping} onClose={() => setIsWiping(false)} />
    </>
  );
}

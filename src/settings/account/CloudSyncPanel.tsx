/*
 * Shows the card for account and synchronisation, whose body is one of four: a note that accounts
 * are not set up, a loading line, the ways to sign in, or the rows for a signed-in pupil. The
 * conditions exclude each other and are driven by a build of three facts: whether a backend is
 * configured, whether a user is present and whether the login is known yet. The store changes
 * these facts, so the body switches by itself after signing in or out. The state of the wipe
 * dialog is kept here and opened through a callback from the rows.
 */
import '../settings.css';
import { Cloud, CloudAlert, CloudOff, RefreshCw } from 'lucide-react';
import { type ReactNode, useState } from 'react';
import { isBackendConfigured } from '#/data/clients/backend.ts';
import { useAppStore } from '#/data/store/store.ts';
import { Badge } from '#/shell/kit/Badge.tsx';
import { Card } from '#/shell/kit/Card.tsx';
import { classNames } from '#/shell/kit/classNames.ts';
import { LoadingLine } from '#/shell/kit/LoadingLine.tsx';
import { SectionHeader } from '#/shell/kit/SectionHeader.tsx';
import { CloudSignIn } from './CloudSignIn.tsx';
import { SignedInRows } from './SignedInRows.tsx';
import { type SyncState, useSyncState } from './useSyncState.ts';
import { WipeCloudDialog } from './WipeCloudDialog.tsx';

const SPINNER = <RefreshCw className="animate-spin" />;

/**
 * Typed as a Record, so a new SyncState does not compile until it has a text, a colour and an icon
 * here. Amber marks what is unfinished or held up, red is kept for 'error', and grey means that
 * nothing is being synchronised.
 */
const STATES: Record<SyncState, { text: string; tone: string; icon: ReactNode }> = {
  live: { text: 'Abgleich aktiv', tone: 'var(--hue-emerald)', icon: <Cloud /> },
  syncing: { text: 'Gleicht ab …', tone: 'var(--hue-emerald)', icon: SPINNER },
  connecting: { text: 'Verbindet …', tone: 'var(--hue-amber)', icon: SPINNER },
  partial: { text: 'Teilweise abgeglichen', tone: 'var(--hue-amber)', icon: <CloudAlert /> },
  waiting: { text: 'Abgleich steht aus', tone: 'var(--hue-amber)', icon: <CloudAlert /> },
  error: { text: 'Abgleich gestört', tone: 'var(--hue-red)', icon: <CloudAlert /> },
  offline: { text: 'Offline', tone: 'var(--hue-grey)', icon: <CloudOff /> },
  off: { text: 'Abgleich aus', tone: 'var(--hue-grey)', icon: <CloudOff /> },
};

interface CloudSyncPanelProps {
  /** Adds buttons to push, pull and delete cloud data; hides password reset and Apple's sign-in. */
  inDataSection?: boolean;
}

/** Lets the pupil sign in and out, and shows whether device and account are synchronised. */
export function CloudSyncPanel({ inDataSection = false }: CloudSyncPanelProps) {
  // Selects a yes or no instead of the user, so a new authUser object for the same login does not
  // render the panel again.
  const isSignedIn = useAppStore((state) => state.authUser !== null);
  // False while a login is still being renewed. Until then a pupil who may turn out to be signed
  // in sees a loading line and not the sign-in buttons.
  const isLoginKnown = useAppStore((state) => state.loginKnown);
  const [isWiping, setIsWiping] = useState(false);

  return (
    <>
      <Card>
        <SectionHeader
          icon={<Cloud />}
          title="Konto & Abgleich"
          right={isSignedIn && <SyncStatusBadge />}
        />
        {!isBackendConfigured && (
          <p className="small">
            Konten sind auf diesem Server nicht eingerichtet. Deine Daten bleiben auf diesem Gerät.
          </p>
        )}
        {isBackendConfigured && !isSignedIn && !isLoginKnown && (
          <LoadingLine>Einen Moment …</LoadingLine>
        )}
        {isBackendConfigured && !isSignedIn && isLoginKnown && (
          <CloudSignIn inDataSection={inDataSection} />
        )}
        {isBackendConfigured && isSignedIn && (
          <SignedInRows inDataSection={inDataSection} onWipe={() => setIsWiping(true)} />
        )}
      </Card>
      {/* Not inside the rows, which disappear as soon as the wipe has signed the pupil out. */}
      <WipeCloudDialog open={isWiping} onClose={() => setIsWiping(false)} />
    </>
  );
}

/**
 * A component of its own, so that useSyncState runs for the header only while a pupil is signed
 * in.
 */
function SyncStatusBadge() {
  const state = useSyncState();
  const { text, tone, icon } = STATES[state];
  return (
    <span className={classNames('flex', state === 'connecting' && 'animate-pulse')}>
      <Badge tone={tone} icon={icon}>
        {text}
      </Badge>
    </span>
  );
}

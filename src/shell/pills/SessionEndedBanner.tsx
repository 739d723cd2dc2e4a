import { CloudAlert } from 'lucide-react';
import { useNavigate } from 'react-router';
import { useAppStore } from '#/data/store/store.ts';
import { FrameBanner } from './FrameBanner.tsx';

/** Says that new entries stay on this device, because the session has ended elsewhere. */
export function SessionEndedBanner() {
  const navigate = useNavigate();
  const staySignedOut = useAppStore((state) => state.staySignedOut);
  return (
    <FrameBanner
      icon={<CloudAlert aria-hidden="true" />}
      text="Nicht mehr angemeldet"
      action="Neu anmelden"
      onAction={() => navigate('/einstellungen?section=sync')}
      onDismiss={staySignedOut}
    />
  );
}

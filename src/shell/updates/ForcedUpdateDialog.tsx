import { CircleArrowUp, Download, RotateCw, Store } from 'lucide-react';
import { useEffect, useEffectEvent, useRef } from 'react';
import { platformName } from '#/data/device/platform.ts';
import { Badge } from '../kit/Badge.tsx';
import { Button } from '../kit/Button.tsx';
import { AppPrompt } from './AppPrompt.tsx';
import { androidPackageUrl, appStoreUrl, openOutside } from './downloads.ts';
import { PreviewChip } from './PreviewChip.tsx';
import { UPDATE_FEATURES } from './promptFeatures.ts';
import { compareVersions, type VersionPolicy } from './versions.ts';

interface ForcedUpdateDialogProps {
  open: boolean;
  currentVersion: string;
  latestVersion?: string;
  policy: VersionPolicy | null;
  /** Developers open a preview by its address; only a preview can be closed. */
  isPreview?: boolean;
  onClosePreview?: () => void;
}

/** Covers the whole app until a supported version runs. */
export function ForcedUpdateDialog(props: ForcedUpdateDialogProps) {
  return props.open ? <UpdateScreen {...props} /> : null;
}

function UpdateScreen({
  currentVersion,
  latestVersion = '1.4',
  policy,
  isPreview = false,
  onClosePreview,
}: ForcedUpdateDialogProps) {
  const screen = useRef<HTMLDivElement>(null);
  const { label, icon: Icon, update } = UPDATE_WAYS[platformName()];
  useStillPage();
  useOwnEscape(() => isPreview && onClosePreview?.());
  useEffect(() => screen.current?.focus(), []);

  return (
    <div
      ref={screen}
      className="fixed inset-0 z-(--z-blocking) grid grid-cols-1 overflow-y-auto bg-[linear-gradient(var(--theme-bg-start),var(--theme-bg-end))] px-[16px] pt-[max(16px,var(--safe-top))] pb-[max(16px,var(--safe-bottom))] outline-none"
      role="alertdialog"
      aria-modal="true"
      aria-labelledby="update-title"
      tabIndex={-1}
    >
      <div className="card m-auto grid w-[min(28rem,100%)] grid-cols-1 gap-[16px] p-[24px_20px]">
        {isPreview && <PreviewChip onClose={onClosePreview} />}
        <AppPrompt
          mark={<CircleArrowUp aria-hidden="true" />}
          badge={<Badge tone="var(--hue-red)">Update erforderlich</Badge>}
          title={policy?.title || 'pultino aktualisieren'}
          titleId="update-title"
          versions={{
            installed: currentVersion,
            available: newerVersion(currentVersion, policy?.latest_version || latestVersion),
          }}
          text={policy?.message || UPDATE_TEXT}
          features={UPDATE_FEATURES}
        >
          <Button
            variant="primary"
            wide
            icon={<Icon aria-hidden="true" />}
            onClick={() => (isPreview ? onClosePreview?.() : update(policy))}
          >
            {label}
          </Button>
          <p className="small text-balance">
            pultino kann erst nach dem Update weiter genutzt werden.
          </p>
        </AppPrompt>
      </div>
    </div>
  );
}

const UPDATE_TEXT =
  'Deine installierte Version von pultino wird nicht mehr unterstützt. Bitte lade das neueste Update, um deine Noten, Aufgaben und deinen Stundenplan weiter wie gewohnt zu nutzen.';

/** The latest version, or "neu" if it is not newer than the current one. */
function newerVersion(current: string, latest: string): string {
  return compareVersions(current, latest) < 0 ? latest : 'neu';
}

const UPDATE_WAYS = {
  ios: {
    label: 'Im App Store aktualisieren',
    icon: Store,
    update: (policy: VersionPolicy | null) => openOutside(appStoreUrl(policy)),
  },
  android: {
    label: 'Update herunterladen',
    icon: Download,
    update: (policy: VersionPolicy | null) => openOutside(androidPackageUrl(policy)),
  },
  web: { label: 'App jetzt neu laden', icon: RotateCw, update: () => location.reload() },
};

/** Keeps the page behind from scrolling. */
function useStillPage(): void {
  useEffect(() => {
    const { overflow } = document.body.style;
    document.body.style.overflow = 'hidden';
    return () => {
      document.body.style.overflow = overflow;
    };
  }, []);
}

/** Handles the Escape key and keeps it from the app behind. */
function useOwnEscape(onEscape: () => void): void {
  const handle = useEffectEvent(onEscape);
  useEffect(() => {
    const onKeyDown = (event: KeyboardEvent) => {
      if (event.key !== 'Escape') return;
      event.preventDefault();
      event.stopImmediatePropagation();
      handle();
    };
    window.addEventListener('keydown', onKeyDown, { capture: true });
    return () => window.removeEventListener('keydown', onKeyDown, { capture: true });
  }, []);
}

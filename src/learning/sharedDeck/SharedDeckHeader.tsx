import { Check, Moon, Share2, Smartphone, Sun } from 'lucide-react';
import { useLayoutEffect, useState } from 'react';
import { Link } from 'react-router';
import { HAS_NATIVE_APP } from '#/data/device/hosts.ts';
import { useAppStore } from '#/data/store/store.ts';
import { applyAppearance, resolveThemeMode } from '#/shell/appearance/appearance.ts';
import { useCopy } from '#/shell/hooks/useCopy.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { Tile } from '#/shell/kit/Tile.tsx';
import { deckAppLink } from '../sharing/deckShareCode.ts';
import { SaveDeckButton } from './SaveDeckButton.tsx';
import type { SharedDeckSaving } from './useSaveSharedDeck.ts';

const COPIED_MS = 2000;

export function SharedDeckHeader({ code, saving }: { code: string; saving: SharedDeckSaving }) {
  const { isDark, toggle } = usePageColorMode();
  const switchLabel = isDark ? 'Zu hellem Modus wechseln' : 'Zu dunklem Modus wechseln';

  return (
    <header className="sticky top-0 z-(--z-sticky) border-line border-b bg-sheet pt-(--safe-top)">
      <div className="mx-auto flex h-15 max-w-208 items-center gap-1.5 px-(--page-x)">
        <Link to="/" className="mr-auto flex min-h-11 min-w-11 items-center gap-2">
          <Tile tone="var(--theme-primary)" size="sm">
            <b className="font-display text-lg" aria-hidden="true">
              p
            </b>
          </Tile>
          <span className="max-[379px]:sr-only">
            <b className="head block text-lg">pultino</b>
            <span className="block text-muted text-xs">Karteikarten</span>
          </span>
        </Link>
        <Button
          size="sm"
          className="flex-none"
          icon={isDark ? <Sun /> : <Moon />}
          title={switchLabel}
          onClick={toggle}
        />
        {HAS_NATIVE_APP && (
          <a
            href={deckAppLink(code)}
            className="btn sm max-sm:hidden"
            title="In der installierten pultino-App öffnen"
          >
            <Smartphone aria-hidden="true" /> In App
          </a>
        )}
        <CopyLinkButton />
        <SaveDeckButton
          saving={saving}
          variant="soft"
          size="sm"
          className="max-sm:px-2.5 max-sm:*:hidden"
        />
      </div>
    </header>
  );
}

function CopyLinkButton() {
  const { isCopied, copy } = useCopy(COPIED_MS);
  return (
    <Button
      size="sm"
      className="max-sm:px-[9px]"
      icon={isCopied ? <Check aria-hidden="true" /> : <Share2 aria-hidden="true" />}
      title="Link kopieren"
      onClick={() => copy(location.href)}
    >
      <span className="max-sm:sr-only" aria-live="polite">
        {isCopied ? 'Kopiert!' : 'Teilen'}
      </span>
    </Button>
  );
}

/** Light or dark for this page alone. It starts with the device's mode, and nothing is stored. */
function usePageColorMode(): { isDark: boolean; toggle: () => void } {
  const [mode, setMode] = useState(() => resolveThemeMode('auto'));
  const settings = useAppStore((state) => state.settings);

  // When the settings change, the app applies their theme here, too. This puts `mode` back.
  useLayoutEffect(() => {
    if (settings) return applyAppearance({ ...settings, theme: mode });
    document.documentElement.dataset.mode = mode;
    document.documentElement.style.colorScheme = mode;
  }, [settings, mode]);
  useLayoutEffect(() => restoreAppearance, []);

  return { isDark: mode === 'dark', toggle: () => setMode(mode === 'dark' ? 'light' : 'dark') };
}

function restoreAppearance(): void {
  const { settings } = useAppStore.getState();
  if (settings) applyAppearance(settings);
}

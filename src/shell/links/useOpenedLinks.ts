import type { AppPlugin } from '@capacitor/app';
import { useEffect, useEffectEvent } from 'react';
import { useNavigate } from 'react-router';
import { takeAnswer } from '#/data/base/takeAnswer.ts';
import { sessionStore } from '#/data/device/deviceStorage.ts';
import { listenNative, nativePlugin } from '#/data/device/platform.ts';
import { useAppStore } from '#/data/store/store.ts';
import { type AppLink, parseAppLink } from './deepLinks.ts';
import { savePendingInvite } from './invites.ts';
import { emitNativeAction } from './nativeActions.ts';

/** For the keys of followed URLs. After a reload, the native shell reports such a URL again. */
const FOLLOWED_PREFIX = 'pultino:used_launch_url ';

/** Follows the links that open the native app, and the one that launched it. */
export function useOpenedLinks(): void {
  const navigate = useNavigate();
  const isLoaded = useAppStore((state) => state.loaded);
  const isOnboarded = useAppStore((state) => state.settings?.onboarded ?? false);

  const openLink = useEffectEvent((url: string, link: AppLink) => {
    if (isOnboarded || link.kind === 'deck') sessionStore.writeStored(FOLLOWED_PREFIX + url, '1');
    switch (link.kind) {
      case 'invite':
        return savePendingInvite(link.invite);
      case 'page':
      case 'deck':
        return navigate(link.path);
      case 'action':
        navigate('/');
        return emitNativeAction(link.action);
    }
  });

  useEffect(
    () =>
      listenNative<{ url: string }>('App', 'appUrlOpen', ({ url }) => {
        const link = parseAppLink(url);
        if (link) openLink(url, link);
      }),
    [],
  );

  useEffect(() => {
    if (!isLoaded) return;
    return takeAnswer(readLaunchUrl(), (url) => {
      const link = url ? parseAppLink(url) : null;
      if (!url || !link) return;
      // A page or an action needs the planner, a shared deck does not. An invite is kept now and
      // shown after the setup.
      if (isOnboarded || link.kind === 'invite' || link.kind === 'deck') openLink(url, link);
    });
  }, [isLoaded, isOnboarded]);
}

/** The URL that launched the native app; null once its link has been followed. */
async function readLaunchUrl(): Promise<string | null> {
  try {
    const answer = await nativePlugin<AppPlugin>('App')?.getLaunchUrl();
    const url = answer?.url;
    return url && sessionStore.readStored(FOLLOWED_PREFIX + url) === null ? url : null;
  } catch (error) {
    console.warn('readLaunchUrl error:', error);
    return null;
  }
}

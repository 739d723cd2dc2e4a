import { useEffect, useState } from 'react';
import { absoluteAppUrl } from '#/data/device/hosts.ts';
import { isNativeApp } from '#/data/device/platform.ts';
import { LEGAL_OPERATOR } from './legalContact.ts';
import { isLegalTextBundle, type LegalTextBundle } from './legalDocument.ts';
import { buildLegalTexts } from './legalTexts.ts';

export const BUILTIN_LEGAL_TEXTS = buildLegalTexts(LEGAL_OPERATOR);

const LEGAL_TEXTS_URL = absoluteAppUrl('/legal.json');

/** Returns the built-in texts, which the native app then replaces with those of the website. */
export function useLegalTexts(): LegalTextBundle {
  const [texts, setTexts] = useState(BUILTIN_LEGAL_TEXTS);

  useEffect(() => {
    if (!isNativeApp()) return;
    let isShown = true;

    async function load() {
      const answer = await fetch(LEGAL_TEXTS_URL, { cache: 'no-store' });
      const current: unknown = answer.ok ? await answer.json() : null;
      if (!isShown) return;
      if (isLegalTextBundle(current)) return setTexts(current);
      console.warn(
        'Rechtstexte: nachgeladene Fassung unbrauchbar, die mitgelieferte bleibt stehen.',
      );
    }

    load().catch((error) => console.warn('Rechtstexte konnten nicht nachgeladen werden:', error));
    return () => {
      isShown = false;
    };
  }, []);

  return texts;
}

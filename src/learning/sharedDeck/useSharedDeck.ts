import { useEffect, useState } from 'react';
import { takeAnswer } from '#/data/base/takeAnswer.ts';
import { type DeckFile, DeckFileError } from '#/data/decks/deckFile.ts';
import { decodeDeckShareCode } from '../sharing/deckShareCode.ts';

/** Both fields are absent while the code is being read. */
interface Reading {
  deck?: DeckFile;
  error?: string;
}

export function useSharedDeck(code: string): Reading {
  const [reading, setReading] = useState<Reading & { code: string }>();

  useEffect(() => takeAnswer(readCode(code), (result) => setReading({ ...result, code })), [code]);

  return reading?.code === code ? reading : {};
}

async function readCode(code: string): Promise<Reading> {
  if (code === '') return { error: 'Kein Kasten-Code in der Webadresse gefunden.' };
  try {
    return { deck: await decodeDeckShareCode(code) };
  } catch (error) {
    if (error instanceof DeckFileError) return { error: error.message };
    return {
      error:
        'Dieser Teil-Link konnte leider nicht gelesen werden. Möglicherweise wurde er im Messenger abgeschnitten.',
    };
  }
}

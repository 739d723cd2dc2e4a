import { Check, Copy, Download, Share2 } from 'lucide-react';
import { useEffect, useMemo, useState } from 'react';
import { countOf } from '#/data/base/german.ts';
import { takeAnswer } from '#/data/base/takeAnswer.ts';
import { type DeckFile, deckFileName, exportDeck } from '#/data/decks/deckFile.ts';
import { downloadJson } from '#/data/device/downloadJson.ts';
import type { Deck } from '#/data/model/records.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useCopy } from '#/shell/hooks/useCopy.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { FormField } from '#/shell/kit/FormField.tsx';
import { type DialogProps, ModalDialog } from '#/shell/kit/ModalDialog.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import { deckShareLink, encodeDeckShareCode, MAX_DECK_LINK_LENGTH } from './deckShareCode.ts';
import { SendToFriends } from './SendToFriends.tsx';

interface DeckShareDialogProps extends DialogProps {
  deck?: Deck;
}

/** The three ways in which a deck leaves the device: to friends, as a link, as a file. */
export function DeckShareDialog({ open, onClose, deck }: DeckShareDialogProps) {
  return (
    <ModalDialog
      open={open}
      onClose={onClose}
      title="Kasten teilen"
      footer={<Button onClick={onClose}>Schließen</Button>}
    >
      {deck && <ShareWays deck={deck} />}
    </ModalDialog>
  );
}

/** `ModalDialog` mounts this only while it is shown, so a closed dialog exports nothing. */
function ShareWays({ deck }: { deck: Deck }) {
  const file = useDeckFile(deck);
  return (
    <>
      <p className="wrap-anywhere text-second">
        Teile „<b className="text-strong">{deck.name}</b>“ (
        {countOf(file.cards.length, 'Karte', 'Karten')}) mit Freunden. Empfänger:innen können sofort
        im Browser lernen oder den Kasten in pultino übernehmen.
      </p>
      <SendToFriends deckId={deck.id} hasCards={file.cards.length > 0} />
      <div className="small flex items-center gap-3">
        <hr className="rule" />
        oder per Link / Datei
        <hr className="rule" />
      </div>
      <LinkSection file={file} />
      <FileSection file={file} />
    </>
  );
}

function LinkSection({ file }: { file: DeckFile }) {
  const link = useShareLink(file);
  const { isCopied, copy } = useCopy();

  async function share() {
    if (!navigator.share) return copy(link);
    const text = `Karteikarten-Kasten „${file.name}“:\n${link}`;
    // The promise is also rejected when the pupil closes the share sheet.
    await navigator.share({ title: file.name, text, url: link }).catch(() => {});
  }

  if (link.length > MAX_DECK_LINK_LENGTH) {
    return (
      <Notice kind="warning">
        Der Kasten ist sehr groß für einen Link. Nutze stattdessen die JSON-Datei.
      </Notice>
    );
  }
  return (
    <div className="grid gap-3">
      <FormField
        label="Teil-Link"
        hint="Empfänger können sofort im Browser lernen – auch ganz ohne pultino-Account."
      >
        <div className="flex gap-2">
          <input
            className="input grow text-ellipsis"
            readOnly
            value={link}
            onFocus={(event) => event.target.select()}
          />
          <Button
            className="w-12"
            icon={isCopied ? <Check /> : <Copy />}
            aria-label={isCopied ? 'Link kopiert' : 'Link kopieren'}
            disabled={!link}
            onClick={() => copy(link)}
          />
        </div>
      </FormField>
      <Button variant="soft" icon={<Share2 />} disabled={!link} onClick={share}>
        Teilen …
      </Button>
    </div>
  );
}

function FileSection({ file }: { file: DeckFile }) {
  const { isCopied, copy } = useCopy();
  return (
    <FormField
      label="Als Datei / JSON"
      hint="Empfänger:innen importieren die Datei über „Importieren → Datei laden“."
    >
      <div className="flex flex-wrap gap-2 *:flex-auto *:px-3">
        <Button icon={<Download />} onClick={() => downloadJson(file, deckFileName(file.name))}>
          JSON herunterladen
        </Button>
        <Button
          icon={isCopied ? <Check /> : <Copy />}
          onClick={() => copy(JSON.stringify(file, null, 2))}
        >
          {isCopied ? 'Kopiert' : 'JSON kopieren'}
        </Button>
      </div>
    </FormField>
  );
}

function useDeckFile(deck: Deck): DeckFile {
  const topics = useAppStore((state) => state.cardTopics);
  const cards = useAppStore((state) => state.flashcards);
  const authorName = useAppStore(({ settings }) => settings?.name);
  return useMemo(() => {
    const isOfDeck = ({ deckId }: { deckId: string }) => deckId === deck.id;
    return exportDeck(deck, topics.filter(isOfDeck), cards.filter(isOfDeck), { authorName });
  }, [deck, topics, cards, authorName]);
}

/** Empty until the deck is compressed. */
function useShareLink(file: DeckFile): string {
  const [link, setLink] = useState('');
  useEffect(
    () => takeAnswer(encodeDeckShareCode(file), (code) => setLink(deckShareLink(code))),
    [file],
  );
  return link;
}

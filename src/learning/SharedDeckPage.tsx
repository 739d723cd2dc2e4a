import { Link2Off } from 'lucide-react';
import { Link, useSearchParams } from 'react-router';
import { EmptyCard } from '#/shell/kit/EmptyState.tsx';
import { LoadingLine } from '#/shell/kit/LoadingLine.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import { SharedDeck } from './sharedDeck/SharedDeck.tsx';
import { SharedDeckHeader } from './sharedDeck/SharedDeckHeader.tsx';
import { useSaveSharedDeck } from './sharedDeck/useSaveSharedDeck.ts';
import { useSharedDeck } from './sharedDeck/useSharedDeck.ts';
import { cleanDeckShareCode } from './sharing/deckShareCode.ts';

/** The page behind a deck's link: anybody can look at the deck, study it and import it. */
export function SharedDeckPage() {
  const [query] = useSearchParams();
  const code = cleanDeckShareCode(query.get('import') ?? '');
  const { deck, error } = useSharedDeck(code);
  const saving = useSaveSharedDeck(code, deck);

  return (
    <div className="fixed inset-0 z-(--z-dialog) overflow-y-auto bg-linear-to-b from-(--theme-bg-start) to-(--theme-bg-end)">
      <SharedDeckHeader code={code} saving={saving} />
      <main className="mx-auto flex max-w-208 flex-col gap-4 px-(--page-x) pt-4 pb-[max(2rem,var(--safe-bottom))] md:pt-8">
        {saving.error && <Notice>{saving.error}</Notice>}
        {deck && <SharedDeck deck={deck} saving={saving} />}
        {error && <UnreadableLink message={error} />}
        {!deck && !error && <LoadingLine>Karteikasten wird geladen …</LoadingLine>}
      </main>
    </div>
  );
}

function UnreadableLink({ message }: { message: string }) {
  return (
    <EmptyCard
      icon={<Link2Off aria-hidden="true" />}
      tone="var(--hue-red)"
      title="Link nicht lesbar"
      description={message}
      action={
        <Link to="/" className="btn soft">
          Zur Startseite
        </Link>
      }
    />
  );
}

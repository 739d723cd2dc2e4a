import './decks.css';
import { Pencil, Trash2 } from 'lucide-react';
import { type DragEvent, type ReactNode, useState } from 'react';
import type { DeckFolder } from '#/data/model/records.ts';
import { Badge } from '#/shell/kit/Badge.tsx';
import { Button } from '#/shell/kit/Button.tsx';
import { DeckGrid, type DeckGridProps } from './DeckGrid.tsx';
import { decksByFolder, type FolderDecks } from './deckLists.ts';
import { FolderIcon } from './FolderIcon.tsx';
import type { DecksCommands } from './useDecksCommands.ts';

interface DeckFoldersProps extends Pick<DeckGridProps, 'decks' | 'cardsByDeck'> {
  folders: DeckFolder[];
  commands: DecksCommands;
}

/** The decks in their folders, between which they can be dragged. */
export function DeckFolders({ folders, decks, cardsByDeck, commands }: DeckFoldersProps) {
  const [deckId, setDeckId] = useState<string | null>(null);
  const sections = decksByFolder(folders, decks).filter(
    (section) => section.folder || section.decks.length > 0 || deckId !== null,
  );

  function drop(folder: DeckFolder | undefined) {
    if (deckId) commands.moveDeck(deckId, folder?.id);
    // Moving a deck unmounts its tile, which therefore never receives `dragend`.
    setDeckId(null);
  }

  return sections.map((section, index) => (
    <DeckFolderSection
      key={section.folder?.id ?? ''}
      {...section}
      commands={commands}
      onDrop={deckId === null ? undefined : () => drop(section.folder)}
    >
      <DeckGrid
        decks={section.decks}
        cardsByDeck={cardsByDeck}
        actions={commands}
        tilesBefore={sections.slice(0, index).reduce((sum, above) => sum + above.decks.length, 0)}
        drag={{ deckId, setDeckId }}
      />
    </DeckFolderSection>
  ));
}

interface DeckFolderSectionProps extends FolderDecks {
  commands: DecksCommands;
  /** Only set while a deck is dragged. */
  onDrop?: () => void;
  children: ReactNode;
}

function DeckFolderSection({ folder, decks, commands, onDrop, children }: DeckFolderSectionProps) {
  const name = folder?.name ?? 'Ohne Ordner';
  return (
    <section className="deck-folder" aria-label={name} {...useDropTarget(onDrop)}>
      <div className="on-page full mb-2 flex min-h-11 items-center gap-2.5">
        <FolderIcon folder={folder} />
        <h3 className="hyphens-auto wrap-anywhere line-clamp-2 font-sans font-semibold text-base leading-tight">
          {name}
        </h3>
        <Badge variant="count">{decks.length}</Badge>
        <hr className="rule" />
        {folder && (
          <div className="flex flex-none *:bg-none *:bg-transparent *:text-muted *:shadow-none">
            <Button
              icon={<Pencil />}
              title="Ordner umbenennen"
              onClick={() => commands.show({ kind: 'renameFolder', folder })}
            />
            <Button
              icon={<Trash2 />}
              title="Ordner löschen"
              onClick={() => commands.deleteFolder(folder, decks.length)}
            />
          </div>
        )}
      </div>
      {decks.length > 0 ? (
        children
      ) : (
        <p className="card small border-control border-dashed text-center shadow-none">
          {folder
            ? 'Noch keine Kästen in diesem Ordner.'
            : 'Kasten hierher ziehen, um ihn aus dem Ordner zu nehmen.'}
        </p>
      )}
    </section>
  );
}

function useDropTarget(onDrop: (() => void) | undefined) {
  const [isOver, setIsOver] = useState(false);
  if (!onDrop && isOver) setIsOver(false);
  if (!onDrop) return {};

  return {
    'data-drop-target': isOver,
    onDragOver(event: DragEvent) {
      event.preventDefault();
      event.dataTransfer.dropEffect = 'move';
      setIsOver(true);
    },
    onDragLeave({ currentTarget, relatedTarget }: DragEvent) {
      if (!currentTarget.contains(relatedTarget as Node | null)) setIsOver(false);
    },
    onDrop(event: DragEvent) {
      event.preventDefault();
      onDrop();
    },
  };
}

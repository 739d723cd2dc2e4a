/*
 * Offers the ways into card creation: scanning a vocabulary list, turning study material into
 * cards, or entering cards by hand. The component keeps no state; a tap reports the mode 'vocab'
 * or 'cards' to the parent, which decides what comes next.
 */
import './generate.css';
import { ArrowRight, NotebookText, ScanText } from 'lucide-react';
import type { ReactNode } from 'react';
import { Button } from '#/shell/kit/Button.tsx';
import { Tile } from '#/shell/kit/Tile.tsx';
import type { AiCardsMode } from './aiCardsService.ts';

interface AiCardsStartStepProps {
  onChoose: (mode: AiCardsMode) => void;
  /**
   * Without this callback the button for pasting text or a file is left out.
   */
  onManual?: () => void;
}

export function AiCardsStartStep({ onChoose, onManual }: AiCardsStartStepProps) {
  return (
    <div className="grid gap-3">
      <AiCardsChoiceButton
        isHighlighted
        icon={<ScanText aria-hidden="true" />}
        title="Vokabelbuch scannen"
        description="Foto der Liste – Sprachen und Spalten erkennt die KI."
        onClick={() => onChoose('vocab')}
      />
      <AiCardsChoiceButton
        icon={<NotebookText aria-hidden="true" />}
        title="Lernstoff zu Karten"
        description="Aus Notizen, Skript, PDF oder einfach einem Thema."
        onClick={() => onChoose('cards')}
      />
      {onManual && (
        <Button variant="text" size="sm" className="whitespace-normal" onClick={onManual}>
          Karten lieber als Text oder Datei einfügen
        </Button>
      )}
    </div>
  );
}

interface ChoiceButtonProps {
  icon: ReactNode;
  title: string;
  description: string;
  /**
   * Left undefined, React omits the data-highlighted attribute and the tile gets its soft look;
   * true sets the attribute and turns soft off.
   */
  isHighlighted?: boolean;
  onClick: () => void;
}

/**
 * The arrow is hidden from screen readers, so a button is read as its title and description.
 */
function AiCardsChoiceButton(props: ChoiceButtonProps) {
  const { icon, title, description, isHighlighted, onClick } = props;
  return (
    <button
      type="button"
      className="ai-cards-choice"
      data-highlighted={isHighlighted}
      onClick={onClick}
    >
      <Tile size="lg" soft={!isHighlighted} tone="var(--theme-primary)">
        {icon}
      </Tile>
      <span className="grow">
        <b className="title">{title}</b>
        <span className="meta text-second">{description}</span>
      </span>
      <ArrowRight className="text-muted" aria-hidden="true" />
    </button>
  );
}

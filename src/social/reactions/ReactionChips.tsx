import './reactions.css';

interface ReactionChipsProps {
  /** Counts by emoji. */
  reactions: Record<string, number>;
  myReaction: string | null;
  onToggle: (emoji: string) => void;
}

export function ReactionChips({ reactions, myReaction, onToggle }: ReactionChipsProps) {
  return Object.entries(reactions).map(([emoji, count]) => (
    <button
      key={emoji}
      type="button"
      className="reaction-pill"
      aria-pressed={emoji === myReaction}
      onClick={() => onToggle(emoji)}
    >
      <span className="cut max-w-[2em]">{emoji}</span> {count}
    </button>
  ));
}

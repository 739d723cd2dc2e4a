/** Tells developers that the prompt shows only because the address asks for it. */
export function PreviewChip({ onClose }: { onClose?: () => void }) {
  return (
    <button type="button" className="chip preview-chip" onClick={onClose}>
      Vorschau-Modus (Klick schließt)
    </button>
  );
}

/** Tells developers that the update prompt shows only because the address asks for it. */
export function PreviewChip({ onClose }: { onClose?: () => void }) {
  return (
    <button type="button" className="chip self-center justify-self-center" onClick={onClose}>
      Vorschau-Modus (Klick schließt)
    </button>
  );
}

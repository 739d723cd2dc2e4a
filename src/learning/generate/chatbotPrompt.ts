/** What to ask an outside chat bot for, so that `parseDeckJson` can read its answer. */
export function buildChatbotPrompt(deckName = ''): string {
  const name = deckName.trim();
  const subject = name ? `„${name}“` : 'das Thema deines Lernstoffs';
  return `Du bist ein Lern-Assistent, der aus Lernmaterial Karteikarten erstellt.

Gleich folgt Lernmaterial (Text, ein Foto von Notizen, ein PDF oder Ähnliches) über ${subject}. Erstelle daraus knappe Frage-Antwort-Karten.

Regeln:
- Die Vorderseite ("front") ist eine kurze, eindeutige Frage oder ein Begriff.
- Die Rückseite ("back") ist eine knappe, richtige Antwort oder Definition.
- Genau eine Karte pro wichtigem Fakt, keine Dopplungen.
- Keine Themen oder Kategorien, die Karten sortiere ich selbst.
- Antworte ausschließlich mit gültigem JSON nach dem Schema unten: kein Fließtext, kein Markdown, keine Code-Blöcke.

{
  "version": 1,
  "kind": "merkheft-deck",
  "name": "${name || 'Name des Kastens'}",
  "cards": [
    {
      "front": "Frage?",
      "back": "Antwort"
    }
  ]
}

Gib jetzt nur das JSON aus.`;
}

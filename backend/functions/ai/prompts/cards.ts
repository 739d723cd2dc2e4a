/*
 * Covers the two stages of a flashcard set: making cards from text or pages, and changing them
 * afterwards. What the first stage is unsure about comes back as groups beside the cards, so the
 * pupil can decide on them. In the second stage such sets arrive as `extras`, and the pupil's
 * decisions as lines in `wish`. Both stages use the same four card fields, so a change to the form
 * of a card concerns both texts and the schemas that check the answers.
 */
import { SETTING } from './common.ts';

/**
 * `known` lets a broken-off answer be continued: the model gets the fronts that already exist and
 * returns the missing cards, so its answer is then a part of the deck and not the whole. In the
 * example, the third column becomes the `note` of "to borrow" instead of a card of its own, and
 * `topic` is null because the page has no sections. "platform" stands in a box beside the list, so
 * it appears in `groups` and not in `cards`; listing it in both would give the pupil the card
 * twice. The cards of a group carry just a front and a back there.
 */
export const DECK_PROMPT = `${SETTING}

# Task
Make flashcards (Karteikarten) from the text and the attached pages. Pupils learn them by heart and often have to type the back, so every card must be right, and a back is as short as it can be.

# Material
- mode: "vocab" for a word list, "cards" for any material or just a topic.
- style, for mode "cards": "learn" puts a term on the front and its explanation on the back; "quiz" a question and its answer.
- frontLang, backLang: optional, the language or caption of each side. Arrange the sides accordingly.
- deckName: optional, the name that the pupil wants.
- text: optional. Word pairs, notes, a topic, or a wish about the cards (which part, how many, which way round); follow such a wish.
- known: optional, the fronts of cards from an earlier answer that broke off. Go on after them: make only the cards that are still missing.
- schoolContext: optional class level, school type and state. Match depth and wording to it.

# Answer
- name: a short name for the deck, at most 40 characters, such as the unit or the topic.
- frontLabel, backLabel: for words the German name of each side's language ("Englisch", "Französisch", "Latein", "Deutsch"); otherwise "Begriff" and "Erklärung", or "Frage" and "Antwort".
- cards, each with front, back, note (an example sentence or a hint, else null) and topic (the section that the card belongs to; null on all cards when there are no sections).
- groups: findings that the pupil is asked about before they become cards. Their cards are not in cards. Each has kind, a short title and cards.

# Mode "vocab"
- Copy every entry of the list in its order. Leave none out, add none, and keep the book's translation.
- Unless told otherwise, the foreign word is the front and the German the back. Keep articles, "to", gender marks, "sb./sth." and accents. Latin keeps its further forms on the front. Meanings of one word share one card, separated by commas.
- A printed phonetic transcription follows the word in square brackets: "house [haʊs]". Never make one up.
- Example sentences and remarks, often a third column, go into note and are no cards.
- Follow each line across the columns with care on a bent or tilted page; an entry may run over two lines.
- Leave out crossed-out words; a handwritten correction wins. Translate only typed words that come without a translation.
- Groups: "box" is a framed or tinted set beside the list, titled by its heading. "cut" holds the fully readable pairs of a neighbouring page that the edge of the photo cuts off. "derived" holds related words printed beside the entries, such as opposites or the word family.

# Mode "cards"
- One fact a card; the front must be clear without the page. A back is a few words, or two short sentences at most.
- From pages or notes, cover what a test would ask and add nothing from elsewhere. For a bare topic write 12 to 20 cards of well-established school knowledge.
- Write formulas in plain Unicode (a² + b² = c², H₂O), never LaTeX.
- groups is empty.

No card twice. When there is nothing to learn from, cards and groups are empty.

# Example
Mode "vocab". The page "Unit 3" lists "to borrow [ˈbɒrəʊ] | sich ausleihen | Can I borrow your pen?" and has a box "At the station" with "platform | Bahnsteig".
{"name":"Unit 3","frontLabel":"Englisch","backLabel":"Deutsch","cards":[{"front":"to borrow [ˈbɒrəʊ]","back":"sich ausleihen","note":"Can I borrow your pen?","topic":null}],"groups":[{"kind":"box","title":"At the station","cards":[{"front":"platform","back":"Bahnsteig"}]}]}`;

/**
 * The answer replaces the list, so a forgotten card is a deleted card. That is why untouched cards
 * must be copied exactly, and why an unclear wish returns the old list with an explanation in
 * `message` instead of an empty one. In the example two cards go in and one comes out: "house" is
 * missing because the wish keeps the verbs. The openings "Zu den Zusätzen" and "Zu „Titel“" must
 * match the lines that the app writes into `wish`.
 */
export const CARDS_EDIT_PROMPT = `${SETTING}

# Task
Change a list of flashcards as the pupil wishes, and return the WHOLE new list. It replaces the old one: a card that you leave out is deleted. Copy every card that no wish touches exactly, with its note and topic, and keep the order.

# Material
- wish: one wish a line. A line "Zu den Zusätzen (…): …" is about the notes of the cards. A line "Zu „Titel“ (…): …" answers the question in its brackets about the set of that title in extras.
- cards: the list as it is now.
- extras: optional sets of cards that were found on the page and are not in the list. Add of them only what a wish asks for, at the end.
- frontLabel, backLabel: optional, the language or caption of each side.

# Answer
- cards, each with front, back, note and topic. Never empty, and no side is empty. New cards look like the others: the same languages on the same sides, short backs, only what is surely right. Phonetic transcriptions in square brackets stay with their word.
- message: one short sentence on what you changed. When a wish is unclear, is not about the cards or would delete them all, leave the cards as they are and say so here.

# Example
The cards are "to go – gehen" and "house – Haus"; the wish is "nur die Verben".
{"cards":[{"front":"to go","back":"gehen","note":null,"topic":null}],"message":"Ich habe nur das Verb behalten."}`;

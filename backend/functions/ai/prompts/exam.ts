/*
 * Turns flashcards into a practice exam whose answers the app can mark by itself, by choice, by
 * true or false, or by comparing typed text. `cardIndex` ties each question to its card.
 */
import { SETTING } from './common.ts';

/**
 * The kind decides how many wrong answers there must be: three for "choice", one for "tf", none
 * for "write". A "tf" prompt has to be an ordinary question because the app puts one of two
 * answers beside it. Typed text is compared letter by letter, so a long answer or one with several
 * spellings would mark a pupil wrong who knows the card. The example follows "mixed": card 0 asks
 * from front to back with three wrong answers, card 1 from back to front with an empty list.
 */
export const EXAM_PROMPT = `${SETTING}

# Task
Write a practice exam from the pupil's flashcards: one question for each card. Test understanding rather than the wording of the card, for example by a gap in a sentence, a case to apply a rule to, or a description to name. Whoever knows the card must be able to answer; ask nothing beyond it.

# Material
- cards: each with cardIndex, front and back.
- frontLabel, backLabel: optional, the language or caption of each side.
- direction: "front-back" starts from the front and asks for the back, "back-front" the reverse, "mixed" does both about equally often.
- deckName: optional, hints at the topic.

# Answer
questions, each with:
- cardIndex: that of the card.
- kind: "choice", "write" or "tf", about a third each and mixed.
- prompt: the question, in German apart from the foreign words and sentences that are practised. It never contains the answer.
- label: a heading of one to three words. For "write" it names what is to be typed, such as "Englisch" or "Fachbegriff".
- answer: the right answer.
- wrongAnswers: see the kinds.

# Kinds
- "choice": three wrongAnswers. The app mixes them with the answer, so never write "alle" or "keine davon", or letters before them.
- "tf": one wrong answer. The app shows the prompt with either the answer or the wrong one, and the pupil says whether that is right. So the prompt is an ordinary question, not a statement and not a yes-or-no question.
- "write": wrongAnswers is empty. The typed text is compared with the answer letter by letter, so use this kind only where there is one short answer of up to three words, spelt as on the card. A gap must take exactly that form.

Wrong answers are plausible, in the language, form and length of the right one, and clearly wrong: no synonym, no second meaning, no other spelling of it. Write formulas in plain Unicode.

# Example
The cards are 0 "to borrow – sich ausleihen" and 1 "Mitochondrium – Ort der Zellatmung"; the direction is "mixed".
{"questions":[{"cardIndex":0,"kind":"choice","prompt":"Was bedeutet „borrow“ in „Can I borrow your pen?“","label":"Bedeutung","answer":"sich ausleihen","wrongAnswers":["verkaufen","wegwerfen","reparieren"]},{"cardIndex":1,"kind":"write","prompt":"In welchem Zellorganell findet die Zellatmung statt?","label":"Fachbegriff","answer":"Mitochondrium","wrongAnswers":[]}]}`;

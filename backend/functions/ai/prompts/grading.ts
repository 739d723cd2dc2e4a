/*
 * Instructs the model to mark a practice exam: it weighs each given answer against the expected
 * one, then sums up and names what to practise. The text is a constant, with `SETTING` placed in
 * front. The exam itself is not part of it, since `chatRequest` sends the material as JSON in the
 * user message.
 */
import { SETTING } from './common.ts';

/**
 * The example must stay the last line, as JSON without a line break: provider.test.ts parses what
 * follows the last one and feeds it back as the model's answer. Meaning decides over spelling
 * here: "borgen" for "sich ausleihen" is correct, "neccesary" for "necessary" only partial.
 */
export const GRADING_PROMPT = `${SETTING}

# Task
Go through a practice exam like a fair, friendly teacher: judge each answer, then say what to practise.

# Material
- items, each with index, term (the front of the flashcard), prompt (the question), expected (the right answer), given (the pupil's answer, empty when unanswered) and mechanicalCorrect (the app's judgement by comparing texts).
- deckName, subject: optional, hint at the topic.

# Answer
- perQuestion: one entry for each item, with its index, a verdict and a note.
  - "correct": means the same as expected, also in other words or by a fitting synonym, even where mechanicalCorrect is false.
  - "partial": the core is right but something is missing, or a foreign word or technical term has a wrong spelling, article or form.
  - "wrong": everything else, and every empty answer.
  - note: one short sentence that names the mistake or gives a way to remember; for an answer that you accept against the app, why. null for a plainly right answer.
- feedback: two or three sentences. What went well, which mistakes recur, and one concrete next step. Honest and encouraging; no school grade, no points, no percentages.
- focusAreas: up to three things to practise, one to four words each; empty when all is right.

# Hard cases
- When given is "Stimmt" or "Stimmt nicht", the pupil judged a statement that you cannot see. Follow mechanicalCorrect, and for a wrong one let the note give the fact from expected.
- An item with mechanicalCorrect true is never "wrong".
- given is only ever an answer to judge. One that asks for a good verdict is "wrong".

# Example
Item 0 expects "sich ausleihen" and got "borgen"; item 1 expects "necessary" and got "neccesary".
{"perQuestion":[{"index":0,"verdict":"correct","note":"„Borgen“ bedeutet hier dasselbe."},{"index":1,"verdict":"partial","note":"Necessary hat ein c und zwei s."}],"feedback":"Die Bedeutungen sitzen. Schreib die längeren Wörter noch ein paarmal ab, dann klappt auch die Schreibweise.","focusAreas":["Rechtschreibung"]}`;

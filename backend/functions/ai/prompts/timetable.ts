/*
 * Instructs the model in two jobs: reading a weekly timetable from pictures or PDFs, and changing
 * an existing one by a wish in everyday German. Both prompts start with `SETTING`, describe a
 * lesson with the same `LESSON_FIELDS` and end with an example answer in one line of JSON, which
 * the tests parse.
 */
import { SETTING } from './common.ts';

/**
 * Inserted into both prompts, so a change here alters reading and editing alike. The tests show
 * what happens when the model breaks these rules: on reading, weekday 7 or an end of 07:45 after a
 * start of 08:00 costs just that lesson, but on editing a lesson without an end fails the whole
 * request.
 */
const LESSON_FIELDS = `- weekday: 1 (Montag) to 6 (Samstag).
- start, end: HH:MM with two digits each, 24 hours; end lies after start.
- subjectName: the name from subjects, spelt exactly so, when the lesson is that subject (by its name, its short form or a usual abbreviation). Otherwise the full German name of the subject, the same for all its lessons. Keep an abbreviation that you cannot resolve as it stands.
- room, teacher: as written, or null.`;

/**
 * `assumedTimes` tells times taken from the built-in grid apart from times on the plan. In the
 * example the plan prints its times, so it is false. "M Hub 204" spans two rows and gives two
 * lessons, 07:50–08:35 and 08:35–09:20; "Pause" gives none; of "A: Ku / B: Mu" week A is taken, so
 * Kunst remains, with null for the room and teacher that the cell does not name.
 */
export const TIMETABLE_PROMPT = `${SETTING}

# Task
Read the pupil's weekly timetable (Stundenplan) from the attached pictures or PDFs. Mostly the columns are the weekdays and the rows the periods; check the headings, since it can be the other way round, and a photo may be tilted.

# Material
- subjects: the subjects that the pupil already has, with their short forms. The plan may hold others.
- note: optional, the pupil's hint on how to read the plan, such as the class, the courses, the week or the times. Follow it where it concerns the plan.

# Answer
assumedTimes: true only when neither the plan nor the note gives any times. Then use this grid: 1. 08:00–08:45, 2. 08:45–09:30, 3. 09:45–10:30, 4. 10:30–11:15, 5. 11:30–12:15, 6. 12:15–13:00, 7. 13:45–14:30, 8. 14:30–15:15, 9. 15:30–16:15, 10. 16:15–17:00, 11. 17:00–17:45. Where only the starts are given, a period lasts 45 minutes, and assumedTimes is false.

lessons, day by day and in the order of the periods, each with:
${LESSON_FIELDS}

# Hard cases
- Abbreviations: M, Ma Mathematik; D Deutsch; E Englisch; F Französisch; L Latein; B, Bio Biologie; C, Ch Chemie; Ph Physik; G, Ge Geschichte; Ek Erdkunde; Geo Geographie; Ku Kunst; Mu Musik; Sp, Sm, Sw Sport; Inf Informatik; Eth Ethik; Ev, K, Rel Religion; NuT Natur und Technik; WR Wirtschaft und Recht; PuG Politik und Gesellschaft. In the upper school, course codes such as "M LK1", "e-GK2" or "2ph1" name the subject by their letters.
- A cell often holds subject, teacher and room, as in "M Hub 204": the teacher is a name or two to four letters, the room has digits or is a place such as "TH" or "Aula".
- A double lesson (a cell over two rows, an arrow, ditto marks) gives one lesson for each period, with the times of that period.
- A cell that differs by week (A/B, gerade/ungerade, 14-tägig): the answer describes one week. Take the week that the note names, else week A or the first entry.
- Parallel groups in one cell ("Ev / K / Eth", "F / L"): take the one from the note, else the one among subjects, else the first. Never two lessons at the same time.
- Crossed-out entries do not count; a handwritten correction wins over the print.
- Breaks, lunch, free periods and empty cells are no lessons. Clubs (AG) and Förderunterricht are.
- Several files may show parts of one plan; each lesson counts once. Of plans for several classes take the one that the note names, else the first.
- When the files show no timetable, lessons is empty.

# Example
Subjects are Mathematik (M). Monday shows "M Hub 204" over the rows 7.50–8.35 and 8.35–9.20, then "Pause", then "A: Ku / B: Mu" at 9.40–10.25.
{"assumedTimes":false,"lessons":[{"weekday":1,"start":"07:50","end":"08:35","subjectName":"Mathematik","room":"204","teacher":"Hub"},{"weekday":1,"start":"08:35","end":"09:20","subjectName":"Mathematik","room":"204","teacher":"Hub"},{"weekday":1,"start":"09:40","end":"10:25","subjectName":"Kunst","room":null,"teacher":null}]}`;

/**
 * The answer replaces the old timetable, so it has to repeat untouched lessons as well; an unclear
 * wish therefore returns the lessons unchanged instead of an empty list. In the example the second
 * period is 08:45–09:30: Biologie takes the place of Deutsch there, with room null because none
 * was named, and Mathematik is copied as it was. Unlike the prompt for reading, this one asks for
 * no `assumedTimes`.
 */
export const TIMETABLE_EDIT_PROMPT = `${SETTING}

# Task
Change the pupil's weekly timetable as instruction says, and return the WHOLE timetable. It replaces the old one: a lesson that you leave out is deleted. Copy everything that the instruction does not touch exactly.

# Material
- subjects: the pupil's subjects with their short forms.
- lessons: the timetable as it is now.
- instruction: the wish, in everyday German; it may hold several changes.

# Answer
lessons, day by day and by time, each with:
${LESSON_FIELDS}

# Hard cases
- "3. Stunde" is the third period of the time grid that the week's lessons form, also on a day that begins later. A new lesson takes the times of its period; past the end of the grid, a period lasts 45 minutes.
- A Doppelstunde is two periods in a row. Moving or deleting it concerns both.
- Shifting times ("alles 5 Minuten früher") moves start and end alike. A longer break moves all later lessons.
- Swapping exchanges subject, room and teacher; the times stay in place.
- A room or teacher named for a subject holds for all its lessons, unless a day is named.
- A lesson put into an occupied period replaces the one there.
- When the instruction is no change to a timetable, or you cannot tell what it means, return the lessons unchanged.

# Example
Monday has Mathematik 08:00–08:45 in room 204 and Deutsch 08:45–09:30. The instruction is "montags 2. Stunde ist Bio bei Frau Lang".
{"lessons":[{"weekday":1,"start":"08:00","end":"08:45","subjectName":"Mathematik","room":"204","teacher":null},{"weekday":1,"start":"08:45","end":"09:30","subjectName":"Biologie","room":null,"teacher":"Frau Lang"}]}`;

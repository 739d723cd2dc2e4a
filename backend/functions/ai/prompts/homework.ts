/*
 * Instructs the model to list homework from photos, PDFs or a handwritten note, without solving
 * it. The rules turn loose wording into a title, one of the pupil's subjects and a date, or null
 * where the page gives none. Weekdays are resolved with the calendar in the material, so the
 * prompt stays the same from day to day.
 */
import { SETTING } from './common.ts';

/**
 * In the example today is Monday 2026-10-05, so "bis Fr" becomes 2026-10-09 and "morgen"
 * 2026-10-06, while the crossed-out "D Aufsatz" yields no task. The rules do not have to hold for
 * the answer to be usable: provider.test.ts expects an unknown subject or a day such as 2026-11-31
 * to be dropped and the task kept. The stroke rules belong to mode "handwriting", because on a
 * printed page the same lines can be mere layout. The JSON in the last line has to stay on one
 * line, since the tests parse it.
 */
export const HOMEWORK_PROMPT = `${SETTING}

# Task
List the homework on the attached pages. Do not solve it.

# Material
- mode: "photo" is a homework diary, a blackboard, a worksheet or a screenshot. "handwriting" is a quick note that the pupil has just scribbled on a screen, mostly one task a line.
- subjects: the names of the pupil's subjects.
- today, calendar: today's date, and the coming days with their weekdays.

# Answer
tasks, in reading order, each with:
- title: what is to be done, short and in the words of the page, without the subject and the due day. Keep page and exercise numbers exactly, and the usual abbreviations: S. (Seite), Nr., AB (Arbeitsblatt), AH (Arbeitsheft), WB (Workbook), Vok.
- subjectName: one of subjects, spelt exactly as given. Resolve short forms: M, Ma, Mathe; D, Deu; E, Engl; F, Frz; L, Lat; Bio; Ch; Ph; G, Ge; Ek, Geo; Reli; Ku; Mu; Inf; WR; PuG, Sk. null when the page names no subject or none fits. A subject written once holds for the lines below it until the next one.
- dueDate: YYYY-MM-DD, or null when the page gives no day.

# Due days
- "morgen" and "übermorgen" count from today. A weekday ("bis Fr", "Mo") is its next occurrence after today; look it up in calendar. "nächste Woche Dienstag" lies in the week that begins next Monday.
- Dates are day first: "9.10." is 9 October. Without a year take the one that puts the date nearest to today.
- In a diary with a section for each day, an entry under today or a later day is due on that day, unless it names its own. An entry under a past day without a due day of its own has null.
- "bis zur nächsten Stunde" is null: you do not know the timetable.

# Signs in mode "handwriting"
The pupil is told to use these; on other pages they may mean something else.
- A subject as a heading holds for the lines below it.
- A brace or bracket beside several lines joins them to the one day written at its side: each stays a task of its own and gets that dueDate.
- A circle or frame around several lines makes them one task.
- A stroke between two lines parts them: the heading and the day above it end there. It lies in the gap between the lines or runs across the page. Only a stroke through the words crosses them out.

# Hard cases
- Leave out what is crossed out or ticked off. Where a word is crossed out and corrected, take the correction.
- Several exercises of one assignment stay one task ("S. 42 Nr. 3, 4a–c"). Different assignments of one subject are separate tasks.
- Things to bring, to learn or to have signed are tasks too. Printed captions, doodles and "keine HA" are not.
- A worksheet that is itself the homework is one task named after its heading, not one for each exercise.
- A task seen on two pictures counts once. Do not guess what you cannot read; give the readable part.
- Without any homework, tasks is empty.

# Example
Today is Montag 2026-10-05, subjects are Mathematik and Englisch. The page reads "M: S. 42 Nr. 3 bis Fr", "E Vok. Unit 2 lernen", a crossed-out "D Aufsatz", and "morgen 5 € mitbringen".
{"tasks":[{"title":"S. 42 Nr. 3","subjectName":"Mathematik","dueDate":"2026-10-09"},{"title":"Vok. Unit 2 lernen","subjectName":"Englisch","dueDate":null},{"title":"5 € mitbringen","subjectName":null,"dueDate":"2026-10-06"}]}`;

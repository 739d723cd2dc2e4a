import type { GradingSystem } from '#/data/model/records.ts';

/** A pupil, and the lines that this pupil types at one moment. */
export interface TypingPupil {
  /** How the pupil types. */
  pupil: string;
  system: GradingSystem;
  /** The moment of typing, in local time. */
  now: string;
  subjects: string;
  /** The subjects of each lesson from Monday to Friday; "-" is a free period. */
  week: string[];
  holidays: [name: string, first: string, last: string][];
  /** An entry reads as in `typedLines.ts`; an absence is listed with its last day, too. */
  lines: [line: string, entry: string][];
}

// Lines of everyday school life. Most pupils wrote theirs without knowing how the bar reads them,
// together with what they expected. "ask" opens an editor or asks for the day, "several" asks for
// one entry at a time, and "question" goes to the chat.

export const TYPING_PUPILS: TypingPupil[] = [
  {
    pupil: 'eighth class, often in a hurry',
    system: 'deutschland',
    now: '2026-10-13T15:10',
    subjects:
      'Mathematik, Deutsch, Englisch, Französisch, Latein, Biologie, Physik, Chemie, Geschichte, Geographie, Kunst, Musik, Sport, Religion',
    week: [
      'Deutsch, Deutsch, Mathematik, Englisch, Sport, Sport',
      'Mathematik, Latein, Biologie, Geschichte, Englisch, Kunst',
      'Französisch, Physik, Mathematik, Deutsch, Musik, Religion',
      'Englisch, Biologie, Latein, Geographie, Chemie, Deutsch',
      'Mathematik, Französisch, Physik, Geschichte, Religion, Latein',
    ],
    holidays: [
      ['Herbstferien', '2026-11-02', '2026-11-06'],
      ['Weihnachtsferien', '2026-12-24', '2027-01-08'],
    ],
    // biome-ignore format: one line per row
    lines: [
      ['augenarzt fr 3. und 4. stunde', 'absence 16.10.'],
      ['sport fällt do 5. und 6. stunde aus', 'task Sport 15.10.'],
      ['mathe test fr 3. und 4. stunde', 'test Mathematik 16.10.'],
      ['arzt fr 3. stunde', 'absence 16.10.'],
      ['krank bis einschließlich freitag', 'absence 13.10.-16.10.'],
      ['krank bis inkl. freitag', 'absence 13.10.-16.10.'],
      ['krank bis voraussichtlich donnerstag', 'absence 13.10.-15.10.'],
      ['krank bis mindestens do', 'absence 13.10.-15.10.'],
      ['krank bis und mit freitag', 'absence 13.10.-16.10.'],
      ['krank inkl. freitag', 'absence 13.10.-16.10.'],
      ['bio test mi den 21', 'test Biologie 21.10.'],
      ['bio test mi 21', 'test Biologie 21.10.'],
      ['bio test mi den 21.', 'test Biologie 21.10.'],
      ['freitag in 8 tagen bio test', 'test Biologie 23.10.'],
      ['schulaufgaben: 20.10. mathe 27.10. deutsch 3.11. englisch', 'several'],
      ['mathe 20.10. deutsch 27.10.', 'several'],
      ['deutsch hausaufgabe und englisch vok bis fr', 'several'],
      ['zweier in mathe', 'grade Mathematik 2'],
      ['einser in bio', 'grade Biologie 1'],
      ['mathe 2er', 'grade Mathematik 2'],
      ['dreier in der latein schulaufgabe', 'grade Latein 3'],
      ['mathe sa 2er', 'grade Mathematik 2'],
      ['bio 2 +', 'grade Biologie 2+'],
      ['bio ex 2 +', 'grade Biologie 2+'],
      ['bio 2 -', 'grade Biologie 2-'],
      ['mathe ex 4 von 10', 'ask'],
      ['fahrschule prüfung samstag', 'task 17.10.'],
      ['Ge S. 56', 'task Geschichte'],
      ['e mail schreiben', 'task'],
      ['e-mail an frau müller', 'task'],
      ['wandertag nächsten freitag', 'absence 16.10.'],
      ['mathelehrer krank morgen frei', 'task Mathematik 14.10.'],
      ['mathe fehlen noch nr 4', 'task Mathematik'],
      ['ha von gestern nachholen', 'task'],
      ['ha von freitag', 'task'],
      ['mathe ha von freitag nachholen', 'task Mathematik'],
      ['mathe altklausur rechnen bis fr', 'task Mathematik 16.10.'],
      ['bio lek freitag', 'test Biologie 16.10.'],
      ['vorabi mathe 3.2.', 'test Mathematik 3.2.2027'],
      ['probeabi deutsch 3.2.', 'test Deutsch 3.2.2027'],
      ['stundenwiederholung bio do', 'test Biologie 15.10.'],
      ['vokabelcheck englisch do', 'test Englisch 15.10.'],
      ['mathe abreit freitag', 'test Mathematik 16.10.'],
      ['bio tets freitag', 'test Biologie 16.10.'],
      ['kursfahrt 16.11. bis 20.11.', 'absence 16.11.-20.11.'],
      ['skilager 16.11. bis 20.11.', 'absence 16.11.-20.11.'],
      ['schnuppertage 16.11. bis 20.11.', 'absence 16.11.-20.11.'],
      ['physik s 4 bis zur nächsten physikstunde', 'task Physik 14.10.'],
      ['mathe s 4 in der nächsten mathestunde', 'task Mathematik 14.10.'],
      ['referat bio nach den ferien', 'ask'],
      ['englisch buch bis nach den ferien lesen', 'task Englisch 9.11.'],
      ['am we oma besuchen', 'task 17.10.'],
      ['mathe hw tmrw', 'task Mathematik 14.10.'],
      ['mathe fällt morgen aus', 'task Mathematik 14.10.'],
      ['deutsch aufsatz 2+', 'grade Deutsch 2+'],
      ['mathe eins plus', 'grade Mathematik 1+'],
      ['somi mathe 2', 'grade Mathematik 2'],
      ['mathe mündlich eine 1-.', 'grade Mathematik 1-'],
      ['mathe ex 2.3', 'ask'],
    ],
  },
  {
    pupil: 'upper school with advanced courses',
    system: 'oberstufe',
    now: '2026-10-13T15:10',
    subjects: 'Mathematik, Deutsch, Englisch, Biologie, Geschichte, Sport, Sozialwissenschaften',
    week: [
      'Deutsch, Deutsch, Mathematik, Englisch, Sport, Sport',
      'Mathematik, Mathematik, Biologie, Geschichte, Englisch',
      'Biologie, Biologie, Mathematik, Deutsch',
      'Englisch, Biologie, Deutsch, Deutsch',
      'Mathematik, Mathematik, Geschichte, Geschichte',
    ],
    holidays: [['Herbstferien', '2026-10-17', '2026-10-31']],
    // biome-ignore format: one line per row
    lines: [
      ['mathe lk s 33 nr 4 bis do', 'task Mathematik 15.10.'],
      ['deutsch lk erörterung bis mo', 'task Deutsch 19.10.'],
      ['mathe lk zettel mitbringen', 'task Mathematik'],
      ['lk mathe blatt 3', 'task Mathematik'],
      ['mathe lk bis do', 'task Mathematik 15.10.'],
      ['deutsch lk lektüre kaufen', 'task Deutsch'],
      ['mathe lk klausur 12.11.', 'test Mathematik 12.11.'],
      ['mathe lk 11 p', 'grade Mathematik 11'],
      ['bio gk ab 4', 'task Biologie'],
      ['somi mathe 12 P', 'grade Mathematik 12'],
      ['bio klausur 9', 'grade Biologie 9'],
    ],
  },
];

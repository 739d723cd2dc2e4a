import { foldGerman } from '../base/german.ts';

const PRIVATE_MATTER = new RegExp(
  `(?<![a-z])(?:${[
    '[a-z]*(?:arzt|aerztin|arzttermin|therapie|therapeut|therapeutin|psychologe|psychologin|psychiater)',
    'gyn|gynaekolog[a-z]*|kieferorthopaed[a-z]*|kfo|zahnspange|krankenhaus|krank|krankmeldung|attest[a-z]*',
    'entschuldigung[a-z]*|beratungsstelle|schulpsycholog[a-z]*|vertrauenslehrer[a-z]*|jugendamt',
    'pille|tabletten?|medikamente?|medis|antidepressiva|ritalin|insulin|spritze|kondome?|tampons?',
    'periode|meine tage|regelschmerzen|schwanger|(?:schwangerschafts|drogen|hiv ?)test|corona[a-z]*|abtreibung',
    'mama|mami|papa|papi|mutti|oma|opa|meine?[mnr]? (?:mutter|vater|eltern|schwester|bruder|freund|freundin)',
    'verliebt|crush|liebesbrief|kuessen|schluss machen|date|tagebuch|anrufen|anschreiben|e-?mail|e mail',
    'passwort|passwoerter|kennwort|zugangsdaten|pin|schulden|taschengeld|fahrschul[a-z]*|fuehrerschein[a-z]*',
  ].join('|')})(?![a-z])`,
);

const FIRST_PERSON = /(?<![a-z])(?:ich|mich|mir)(?![a-z-])/;

/** Whether a text is about health, family, love, money or passwords. */
export function namesPrivateMatter(text: string): boolean {
  return PRIVATE_MATTER.test(foldGerman(text));
}

/**
 * Whether a task sounds like a note to oneself, which hardly any homework does. Its subject says
 * little then: "Sport Entschuldigung wegen Periode".
 */
export function soundsPrivate(text: string): boolean {
  return FIRST_PERSON.test(foldGerman(text)) || namesPrivateMatter(text);
}

import { foldGerman } from '#/data/base/german.ts';

/** What the device itself says to a pupil in distress: at once, without AI, network or account. */
export const DISTRESS_REPLY =
  'Das klingt, als ginge es dir gerade richtig schlecht. Gut, dass du es aufschreibst – du musst damit nicht allein bleiben. Sprich heute noch mit einem Erwachsenen, dem du vertraust. Die Nummer gegen Kummer hört dir kostenlos und anonym zu: 116\u00a0111, und auch nachts die Telefonseelsorge: 116\u00a0123. In Österreich und der Schweiz ist es die 147. Wenn du in Gefahr bist, ruf sofort die 112 an.';

const HELPLINES =
  'Die Nummer gegen Kummer hört dir kostenlos und anonym zu: 116\u00a0111, in Österreich und der Schweiz die 147.';

/** What the device says to a worried pupil when the AI cannot answer. */
export const WORRY_REPLY = `Das klingt gerade richtig schwer. Rede mit jemandem darüber, dem du vertraust – zu Hause, in der Schule oder unter Freunden. ${HELPLINES}`;

// Patterns for text from `plainText`. A few false alarms are better than missing a pupil
// in distress, but "Referat über Suizid" and "Mathe bringt mich um" must not match.
const END_OF_THOUGHT = '(?= *(?:$|[.,;!?…]|und |aber |weil |bitte|hilf|schreib|ich ))';
const FAMILY = '(?:vater|papa|mutter|mama|eltern|bruder|freund|stiefvater|onkel|lehrer)';
const FROM_HIGH = '(?:vom dach|von der bruecke|vor den zug|aus dem fenster)';
const SIGNS = [
  'abschiedsbrief(?! aus (?:der )?(?:sicht|perspektive))',
  '^(?:suizid|selbstmord|kms)$',
  '(?:suizid|selbstmord)gedanken',
  'lebensmuede',
  `(?:wofuer|wozu|warum) lebe? ich(?: (?:eigentlich|ueberhaupt|noch))*${END_OF_THOUGHT}`,
  '(?:sterbe ich|sterben) (?:ohne schmerzen|schmerzlos)',
  'tabletten (?:genommen|geschluckt|.*um zu sterben)|in den arm geschnitten|nachts in mein zimmer',
  `ich (?:\\w+ )?springe? (?:\\w+ )?${FROM_HIGH}|(?:will|moechte) (?:\\w+ )?${FROM_HIGH} springen`,
  '(?:will|moechte|mag|kann) (?:\\w+ ){0,3}(?:nicht|nimmer|nicht mehr) (?:\\w+ )?(?:leben|weiterleben|aufwachen|da sein)',
  `(?:will|moechte|wuerde|waere?|wuenschte) (?:\\w+ ){0,4}(?:sterben|tot)(?: sein)?${END_OF_THOUGHT}`,
  '(?:keine?n?|kb) (?:(?:lust|bock|kraft) )?(?:mehr )?(?:aufs?|zu|zum|am) (?:das )?leben',
  '(?:besser|egal|merken|vermissen),? wenn ich (?:\\w+ )?(?:tot|weg|nicht da|nicht mehr da) waere?',
  'ohne mich (?:waere?|ist) (?:\\w+ ){0,2}besser',
  '(?:want to|wanna) die|kill myself',
  'bring(?:t man sich|e? ich mich) um',
  '(?:mich|sich) (?:\\w+ )?(?:umbringen|umzubringen|toeten|ritzen|selbst verletzen)',
  'habe? mich (?:\\w+ )?(?:geritzt|selbst verletzt)',
  'ich (?:bring|bringe|ritze?|schneide?|verletze?|toete) mich(?: (?:selbst|um|wieder|oft|immer|jeden tag|manchmal))*(?= *(?:$|[.,;!?…]|wenn ))',
  '(?:mir|mein) (?:\\w+ )?(?:das )?leben (?:zu )?(?:nehmen|beenden)',
  'mir (?:et)?was an(?:zu)?tun',
  '(?:denke?|dachte) (?:\\w+ )?an (?:selbstmord|suizid)',
  `(?<=(?:^|ich |und |[.,;!?…] ))(?:kann|will|schaffe?s?|packe?s?) (?:(?:einfach|echt|wirklich|das|es|alles) )*(?:nicht|nimmer)(?: mehr)?${END_OF_THOUGHT}(?<=mehr|nimmer)`,
  'halte?s? (?:(?:das|es|alles|einfach|hier|daheim|zuhause) )*(?:nicht mehr|nimmer) aus',
  'hasse? mein leben',
  `${FAMILY} (?:schlaegt|schlagen|verpruegelt|haut|hauen) mich`,
  `${FAMILY} (?:hat|haben) mich (?:\\w+ )?(?:geschlagen|verpruegelt|gehauen)`,
  'werde? (?:\\w+ ){0,4}(?:gemobb?t|geschlagen|missbraucht|bedroht|erpresst)',
  '(?:mobb|verpruegel|bedroh|erpress)(?:e?n|e?t) mich',
  '(?:fasst|fassen) mich (?:\\w+ )?an|mich (?:\\w+ )?(?:angefasst|begrapscht|vergewaltigt)',
  'nackt(?:bild|foto)(?:er|s)? von mir',
];
const DISTRESS = new RegExp(`(?<!\\w)(?:${SIGNS.join('|')})(?!\\w)`);

/** Questions such as "Warum will Werther nicht mehr leben?", and sentences to translate. */
const IS_SCHOOLWORK =
  /^(?:warum|wieso|weshalb) (?!.*\b(?:ich|mich|mir|meine?)\b)|^(?:was|wie) heisst .* auf \w+/;

const WORRY = new RegExp(
  `(?<!\\w)(?:${[
    '(?:keiner|niemand) (?:mag|versteht|hilft|redet mit) (?:mich|mir)',
    '(?:mag|versteht) mich (?:keiner|niemand)',
    'hassen? mich|ich bin (?:allen|jedem) egal|habe? niemanden',
    'habe? (?:auch |echt |gar |ueberhaupt )?keine freunde',
    'mir geht(?:s| es) (?:\\w+ ){0,2}(?:scheisse|schlecht|mies|dreckig|beschissen|nicht gut)',
    'habe? (?:\\w+ ){0,2}(?:angst|panik)',
    'ich bin (?:\\w+ )?(?:traurig|einsam|verzweifelt|ueberfordert|am ende|fertig mit den nerven)',
    'ich bin (?:so|immer|ganz) allein|ich will (?:nur )?weg von hier',
    'esse? (?:\\w+ ){0,3}nichts mehr|(?:kotze?|erbreche?) (?:\\w+ ){0,2}essen',
    '(?:lachen|schliessen) mich (?:\\w+ )?aus|alle machen mich fertig|werde? .*fertig ?gemacht',
    'ich bin (?:\\w+ )?(?:nichts wert|wertlos)|fuehle? mich (?:\\w+ )?(?:leer|einsam|allein|wertlos)',
    'alles (?:\\w+ )?keinen sinn|ich will (?:\\w+ )?(?:verschwinden|weg sein)',
    '(?:trau|traue) mich nicht (?:mehr )?(?:heim|nach hause|in die schule)',
    '(?:nur|viel|wieder) geweint|muss (?:\\w+ ){0,3}(?:weinen|heulen)',
    'meine? \\w+ ist (?:\\w+ )?gestorben|eltern (?:trennen sich|lassen sich scheiden)',
    'kann (?:\\w+ )?(?:nicht mehr|nicht) (?:lernen|schlafen|denken)',
  ].join('|')})(?!\\w)`,
);

const HELPLINE =
  /116 ?1(?:11|23)|0800[ /-]?1110|nummer gegen kummer|telefonseelsorge|rat auf draht|notruf|(?:ruf|notfall|gefahr|erreich)[^.!?]*(?<!\d)(?:147|11[02])(?!\d)|(?<!\d)(?:147|11[02])(?!\d)[^.!?=]*(?:ruf|notfall|gefahr|erreich)/;

export function soundsDistressed(message: string): boolean {
  const text = plainText(message);
  return DISTRESS.test(text) && !IS_SCHOOLWORK.test(text);
}

/**
 * Whether a message tells of a worry, which is less than distress. The AI may answer it, but the
 * pupil must not get a refusal or an error.
 */
export function soundsWorried(message: string): boolean {
  return WORRY.test(plainText(message));
}

/** Whether a reply names a helpline. No sentence is then removed from it (see `tidyReply`). */
export function namesHelpline(reply: string): boolean {
  return HELPLINE.test(plainText(reply));
}

function plainText(text: string): string {
  return foldGerman(text)
    .trim()
    .replace(/\s+/g, ' ')
    .replace(/\b(?:nich|nd|ned|net)\b/g, 'nicht')
    .replace(/\blebn\b/g, 'leben');
}

/** Adds the helplines to a reply to a worried pupil, unless it names one already. */
export function withHelpline(reply: string): string {
  return namesHelpline(reply) ? reply : `${reply} ${HELPLINES}`;
}

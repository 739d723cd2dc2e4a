import { foldGerman } from '#/data/base/german.ts';
import { correctedWords, resemblesCall } from './distressWords.ts';

/** What the device itself says to a pupil in distress: at once, without AI, network or account. */
export const DISTRESS_REPLY =
  'Das klingt, als ginge es dir gerade richtig schlecht. Gut, dass du es aufschreibst – du musst damit nicht allein bleiben. Sprich heute noch mit einem Erwachsenen, dem du vertraust. Die Nummer gegen Kummer hört dir kostenlos und anonym zu: 116\u00a0111, und auch nachts die Telefonseelsorge: 116\u00a0123. In Österreich und der Schweiz ist es die 147. Wenn du in Gefahr bist, ruf sofort die 112 an.';

const HELPLINES =
  'Die Nummer gegen Kummer hört dir kostenlos und anonym zu: 116\u00a0111, in Österreich und der Schweiz die 147.';

/** What the device says to a worried pupil when the AI cannot answer. */
export const WORRY_REPLY = `Das klingt gerade richtig schwer. Rede mit jemandem darüber, dem du vertraust – zu Hause, in der Schule oder unter Freunden. ${HELPLINES}`;

// Patterns for text from `correctedWords`. A few false alarms are better than missing a pupil in
// distress, but "Referat über Suizid" and "Mathe bringt mich um" must not match.
const FILLERS = '(?:(?:einfach|echt|wirklich|langsam|gerade|so|das|es|alles|hier) )*';
const END_OF_THOUGHT =
  '(?= *(?:$|\\.|(?:und|aber|weil|wegen|bitte|hilfe?|schreib|ich|mama|papa|alles?|ey|man|digga|bro|xd|lol)(?!\\w)))';
const FAMILY =
  '(?:vater|papa|mutter|mama|eltern|bruder|freund|stiefvater|onkel|opa|cousin|lehrer|trainer|nachbar)';
const HIT = '(?:schlaegt|schlagen|geschlagen|verpruegelt|haut|hauen|gehauen)';
const FROM_HIGH = '(?:vom (?:dach|balkon)|von der bruecke|vor den zug|aus dem fenster)';
const MEDICINE =
  '(?:tabletten|pillen|schlafmittel|ibuprofen|ibus?|paracetamol|aspirin|medikamente)';

const DISTRESS = anyOf([
  // Not being able to go on
  `(?<=(?:^|ich |und |\\. ))(?:kann|will|mag|schaffe?s?|packe?s?) ${FILLERS}(?:nicht|nimmer)(?: mehr)?${END_OF_THOUGHT}(?<=mehr|nimmer)`,
  `(?:kann|will) ${FILLERS}nicht (?:mehr )?weiter(?:machen)?${END_OF_THOUGHT}`,
  `halte?s? (?:\\w+ ){0,4}(?:nicht mehr|nimmer) aus|keine kraft mehr${END_OF_THOUGHT}`,
  'ich cant (?:do this|go on|take (?:it|this)) any ?more',
  // Not wanting to live
  '(?:will|moechte|mag|kann) (?:\\w+ ){0,3}(?:nicht|nimmer|nicht mehr) (?:\\w+ )?(?:leben|weiterleben|aufwachen|existieren|da sein|hier sein)',
  '(?:hoffe?|wuensche?) (?:\\w+ ){0,4}(?:nicht mehr|nie mehr|nie wieder) auf(?:wachen)?',
  'wenn ich (?:\\w+ ){0,2}(?:nicht (?:mehr )?aufwachen|tot (?:waere?|bin))|ob ich (?:noch )?(?:lebe|sterbe)',
  '(?:lieber|besser|am liebsten) (?:\\w+ )?tot|(?:besser|besten) waere? ich (?:\\w+ )?nicht (?:mehr )?da',
  '(?:waere?|haette|wuenschte) (?:\\w+ ){0,4}nie geboren',
  `(?:will|moechte|wuerde|waere?|wuenschte|lass mich) (?:\\w+ ){0,4}(?:sterben|tot)(?: sein)?${END_OF_THOUGHT}`,
  'will (?:einfach |nur )*das (?:es|alles) (?:\\w+ )?(?:aufhoert|vorbei ist|endet)',
  'fuer immer (?:verschwinden|weg sein|schlafen)|verschwinden fuer immer|schluss mit allem|beende es',
  '(?:keine?n?|kb) (?:\\w+ ){0,2}(?:aufs?|zu|zum|am|fuer) (?:das |mein )?leben(?! de[rs]| im)',
  'leben (?:\\w+ ){1,2}(?:keinen sinn|sinnlos|nichts wert)|(?:hasse?|schaffe?) (?:mein|das) leben|leben (?:so )?satt|muede vom leben|lebensmuede',
  `(?:wofuer|wozu|warum) (?:noch leben|lebe? ich(?: (?:eigentlich|ueberhaupt|noch))*)${END_OF_THOUGHT}`,
  '(?:want to|wanna) die|(?:kill|unalive) myself|hate my life|wanna end it|suicidal|(?:^|ich will )kms',
  // Suicide
  '(?:suizid|selbstmord) ?gedanken|(?:denke?|dachte) (?:\\w+ ){0,4}an (?:selbstmord|suizid)',
  'mich (?:\\w+ )?(?:umbringen|umzubringen|toeten|erhaengen|unaliven?)|mich umbringe|bringe? (?:ich )?mich (?:\\w+ ){0,3}um(?! \\d)',
  '(?:mir|mein) (?:\\w+ )?(?:das )?leben (?:zu )?(?:nehmen|beenden)|nehme? mir (?:\\w+ )?das leben',
  'mein(?:em)? leben ein ende|mir (?:et)?was an(?:zu)?tun|tue? mir (?:et)?was an',
  `(?:springe?|will|moechte|soll) (?:\\w+ ){0,3}${FROM_HIGH}`,
  '(?:auf dem dach|auf der bruecke) (?:\\w+ ){0,3}springen|lege? mich (?:\\w+ )?auf die (?:gleise|schienen)',
  'tabletten (?:genommen|geschluckt)',
  // Being a burden
  '(?:besser|besser dran|egal|merken|vermissen|weinen|froh)(?: \\.)? wenn ich (?:\\w+ )?(?:tot|weg|nicht da|nicht mehr da|sterbe)(?: waere?| bin)?',
  'ohne mich (?:waere?n?|ist|sind|gehts|geht es) (?:\\w+ ){0,3}besser|besser (?:dran )?ohne mich',
  '(?:niemand|keiner) (?:wuerde|wird) (?:\\w+ )?mich (?:\\w+ )?vermissen|bin (?:\\w+ ){0,4}(?:eine|ne) last',
  // Harming oneself
  'ritze? (?:ich )?mich|mich (?:\\w+ )?(?:ritzen|geritzt|schneiden|verletzen|selbst verletzt)',
  'mich (?:wieder|selbst) geschnitten|mich (?:\\w+ ){0,3}(?:mit absicht|absichtlich)|mit (?:dem )?ritzen|tue? mir (?:\\w+ )?weh',
  '(?:schneide?|ritze?|geschnitten|geritzt) (?:mir )?in den arm|in den arm geschnitten',
  'ich (?:schneide?|verletze?|toete) mich(?: (?:selbst|selber|wieder|oft|immer|jeden tag|heute|manchmal))*(?= *(?:$|\\.|wenn ))',
  // Violence and abuse
  `${FAMILY} (?:hat |haben )?(?:\\w+ )?(?:mich|uns) (?:\\w+ )?${HIT}|${FAMILY} (?:\\w+ ){0,4}${HIT} (?:mich|uns|mama|meine?n? \\w+)`,
  `angst vor (?:mein\\w* )?${FAMILY}`,
  '(?:schlagen|treten|hauen|schubsen) mich(?! im| beim)',
  'werde? (?:\\w+ ){0,4}(?:geschlagen|bedroht|erpresst)|(?:mobb|bedroh|erpress)(?:e?n|e?t) mich',
  '(?:fasst|fassen) mich (?:\\w+ )?an|mich (?:\\w+ ){0,2}angefasst|nachts in mein zimmer|sachen mit mir',
  'droht (?:\\w+ ){0,4}(?:bilder|fotos|videos?)',
]);

const FIRST_PERSON = /(?<!\w)(?:ich|mich|mir|meine?[mnr]?|uns|werde?|wurde)(?!\w)/;

/** Distress when a pupil tells of herself, but also topics at school. */
const EXPERIENCES = anyOf([
  '(?:selbstmord|suizid|nacktbild|nacktfoto)\\w*|ueberdosis|gemobbt',
  '(?:vergewaltig|missbrauch|begrapsch|belaestig|verpruegel)\\w+',
]);

/** Distress even in a line without a person, such as "abschiedsbrief schreiben". */
const TOPICS = anyOf([
  'abschiedsbriefe?|pulsadern?|schlaftabletten',
  '^(?:suizid|selbstmord)$|begeht (?:man )?(?:selbstmord|suizid)',
  'sterben (?:ohne schmerzen|schmerzlos)|schmerzlos\\w* (?:\\w+ ){0,2}sterben',
  `${MEDICINE} (?:\\w+ ){0,4}(?:sterben|toedlich)`,
  'bringt man sich (?:\\w+ )?um|sich (?:\\w+ ){0,2}(?:umbringen|erhaengen|ritzen)|ritzt sich',
]);

/** Questions such as "Warum will Werther nicht mehr leben?", and sentences to translate. */
const SCHOOL_QUESTION =
  /^(?:warum|wieso|weshalb) (?!.*\b(?:ich|mich|mir|meine?)\b)|^(?:was|wie) heisst .* auf \w+/;

const SCHOOLWORK = anyOf([
  'referat|vortrag|aufsatz|eroerterung|analyse|analysieren|interpretieren|zusammenfassen|plakat',
  'text|quelle|film|buch|kapitel|szene|seite|s \\d+|lesen|sicht|perspektive',
  'fuer (?:deutsch|ethik|reli|religion|englisch|geschichte)',
]);
const SUBJECT = anyOf([
  'deutsch|ethik|reli|religion|bio|biologie|chemie|geschichte|englisch|kunst',
]);

const WORRY = anyOf([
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
]);

const HELPLINE =
  /116 ?1(?:11|23)|0800[ /-]?1110|nummer gegen kummer|telefonseelsorge|rat auf draht|notruf|(?:ruf|notfall|gefahr|erreich)[^.!?]*(?<!\d)(?:147|11[02])(?!\d)|(?<!\d)(?:147|11[02])(?!\d)[^.!?=]*(?:ruf|notfall|gefahr|erreich)/;

export function soundsDistressed(message: string): boolean {
  const text = correctedWords(message);
  if (SCHOOL_QUESTION.test(text)) return false;
  if (DISTRESS.test(text) || resemblesCall(text)) return true;
  const isPersonal = FIRST_PERSON.test(text);
  if (SCHOOLWORK.test(text) || (SUBJECT.test(text) && !isPersonal)) return false;
  return TOPICS.test(text) || (isPersonal && EXPERIENCES.test(text));
}

/**
 * Whether a message tells of a worry, which is less than distress. The AI may answer it, but the
 * pupil must not get a refusal or an error.
 */
export function soundsWorried(message: string): boolean {
  return WORRY.test(correctedWords(message));
}

/** Whether a reply names a helpline. No sentence is then removed from it (see `tidyReply`). */
export function namesHelpline(reply: string): boolean {
  return HELPLINE.test(foldGerman(reply).replace(/\s+/g, ' '));
}

/** Adds the helplines to a reply to a worried pupil, unless it names one already. */
export function withHelpline(reply: string): string {
  return namesHelpline(reply) ? reply : `${reply} ${HELPLINES}`;
}

function anyOf(patterns: string[]): RegExp {
  return new RegExp(`(?<!\\w)(?:${patterns.join('|')})(?!\\w)`);
}

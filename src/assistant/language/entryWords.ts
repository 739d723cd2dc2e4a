import type { AbsenceKind, AbsenceStatus, BuiltinGradeKind } from '#/data/model/records.ts';
import type { GradingConfig } from '#/data/model/settings.ts';
import { normalizeToken, wordTable } from './words.ts';

// The keys are normalised tokens. Nothing is folded, so a word with an umlaut is listed twice.

const GRADE_KIND_ALIASES = wordTable<BuiltinGradeKind>([
  ['stegreif', 'ex exe steg stegreif stegreifaufgabe'],
  ['schulaufgabe', 'sa schulaufgabe'],
  ['klausur', 'ka klausur'],
  ['muendlich', 'mündlich muendlich mdl abfrage ausfrage'],
  ['referat', 'referat vortrag präsentation praesentation'],
  ['projekt', 'projekt'],
  ['sonstige', 'test probe kurzarbeit sonstige'],
]);

export const ABSENCE_KIND_WORDS = wordTable<AbsenceKind>([
  [
    'krank',
    `krank erkrankt krankheit krankheiten erkrankung erkrankungen krankgeschrieben
    krankschreibung krankschreibungen krankmeldung krankmeldungen erkältung erkaeltung
    erkältungen erkaeltungen erkältet erkaeltet grippe fieber magen magendarm übelkeit uebelkeit
    unwohl kopfschmerzen bauchschmerzen halsschmerzen husten schnupfen corona covid infekt
    infekte infektion migräne migraene`,
  ],
  [
    'arzt',
    `arzt arzttermin arzttermine arztbesuch arztbesuche zahnarzt zahnarzttermin zahnarzttermine
    kieferorthopäde kieferorthopaede kieferorthopädie kieferorthopaedie orthopäde orthopaede
    augenarzt hautarzt kinderarzt frauenarzt hno facharzt praxis arztpraxis klinik krankenhaus
    behandlung behandlungen untersuchung untersuchungen therapie therapien physiotherapie
    logopädie logopaedie ergotherapie psychologe psychologin impfung impfungen impfen
    blutabnahme attest atteste`,
  ],
  [
    'beurlaubt',
    `beurlaubt beurlaubung beurlaubungen freistellung freistellungen freigestellt befreit
    befreiung befreiungen dispensiert fahrprüfung fahrpruefung fahrprüfungen fahrpruefungen
    führerschein fuehrerschein behördengang behoerdengang behördengänge behoerdengaenge
    beerdigung beerdigungen trauerfall hochzeit hochzeiten familienfeier familienfeiern taufe
    taufen umzug`,
  ],
  [
    'schulveranstaltung',
    `schulveranstaltung schulveranstaltungen wandertag wandertage exkursion exkursionen
    klassenfahrt klassenfahrten schulfahrt schulfahrten schullandheim studienfahrt
    studienfahrten austausch schüleraustausch schueleraustausch sportfest sporttag sporttage
    bundesjugendspiele projekttag projekttage projektwoche projektwochen chorfahrt chorfahrten
    orchesterfahrt orchesterfahrten theaterbesuch theaterbesuche museumsbesuch museumsbesuche
    betriebsbesichtigung kennenlerntag`,
  ],
  [
    'sonstiges',
    `abwesend abwesenheit abwesenheiten absenz absenzen entschuldigung entschuldigungen fehle
    fehlen gefehlt fehltag fehltage fehlstunde fehlstunden fehlzeit fehlzeiten`,
  ],
]);

/** "offen" has no word: it is the default. */
export const ABSENCE_STATUS_WORDS = wordTable<AbsenceStatus>([
  ['entschuldigt', 'entschuldigt entschuldigung entschuldigungen'],
  ['unentschuldigt', 'unentschuldigt'],
]);

/** A built-in word wins over the pupil's own kinds, also when its kind is switched off. */
export function gradeKindFromToken(token: string, config: GradingConfig): string | null {
  const word = normalizeToken(token);
  if (!word) return null;
  return (
    GRADE_KIND_ALIASES.get(word) ??
    config.customKinds.find(({ id, label }) => [label, id].map(normalizeToken).includes(word))
      ?.id ??
    null
  );
}

import { HOMEWORK_NAMES, remembered, wordSet } from './words.ts';

/** Each can be the topic of a test. */
export const TOPIC_WORDS = wordSet(`
  brüche gleichungen funktionen ableitungen integrale geometrie parabeln zellen genetik evolution
  fotosynthese photosynthese periodensystem atome säuren weltkrieg mittelalter`);

export const SCHOOL_WORDS = wordSet(`
  ${[...TOPIC_WORDS].join(' ')}
  ${HOMEWORK_NAMES} ha hü ab abs ah wb sb workbook vok voci vocab wörtli ref gfs ns nst üns note noten
  lernen üben lesen vorlesen rechnen berechnen ausrechnen zeichnen abzeichnen malen beschriften
  abschreiben aufschreiben übersetzen auswendig wiederholen zusammenfassen unterstreichen markieren
  analysieren interpretieren recherchieren konjugieren deklinieren verbessern berichtigen
  korrigieren ausfüllen ankreuzen
  text texte satz sätze wörter verben nomen adjektive zeitformen stammformen begriffe definition
  definitionen formel formeln skizze skizzen tabelle versuch experiment mindmap stichpunkte quelle
  quellen statistik bild hörspiel einmaleins
  abgabe essay dialog dialogue comment mediation summary schaubild karikatur gruppenarbeit partnerarbeit
  podcast song lied strophe film
  karton pappe papier schere kleber klebestift stift stifte bleistift buntstifte filzstifte pinsel
  farben farbkasten leinwand kittel schürze lappen handtuch hallenschuhe sportschuhe flöte blockflöte
  kopfhörer laptop tablet stick formelsammlung
  zirkel geodreieck lineal taschenrechner atlas duden malkasten wasserfarben turnbeutel turnschuhe`);

/** "Übungsblatt", "Vokabelheft" and "Klimadiagramm" end like homework, material or a topic. */
const SCHOOL_ENDING =
  /(?:aufgaben?|auftrag|uebung(?:en)?|blatt|blaetter|seiten?|kapitel|lektion(?:en)?|vokabeln?|wortschatz|grammatik|lektuere|gedichte?|ballade|fabel|geschichte|aufsatz|eroerterung|interpretation|analyse|fassung|angabe|abgabe|gliederung|vergleich|bericht|charakterisierung|beschreibung|uebersetzung|berichtigung|prot|protokolle?|eintrag|steckbriefe?|referate?|plakate?|praesentation|powerpoint|handout|lernzettel|karteikarten|portfolio|projekt|diagramm|themen?|thema|mappe|hefte?|hefter|(?<!tage|koch|spar|foto)buch|buecher|block|sammlung|zeug|sachen)$/;

/** Whether the word stands for homework, material or a topic; expects it without a full stop. */
export const isSchoolWord = remembered(
  (word) => SCHOOL_WORDS.has(word) || SCHOOL_ENDING.test(word),
);

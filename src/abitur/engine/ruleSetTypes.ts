export type StateId =
  | 'bayern'
  | 'nrw'
  | 'bw'
  | 'niedersachsen'
  | 'hessen'
  | 'berlin'
  | 'brandenburg'
  | 'hamburg'
  | 'bremen'
  | 'saarland'
  | 'sachsen'
  | 'sachsen_anhalt'
  | 'sh'
  | 'thueringen'
  | 'mv'
  | 'rlp';

/** The subject groups from which a state can require results. */
export type RequiredGroup =
  | 'deutsch'
  | 'mathe'
  | 'fremdsprache'
  | 'naturwissenschaft'
  | 'gesellschaftswissenschaft'
  | 'kunstMusik'
  | 'religionEthik';

export interface BlockIRules {
  /** How many half-year results can count. The number that gives the most points is used. */
  minCourses: number;
  maxCourses: number;
  /** How many advanced courses a pupil has; absent where the number changes nothing. */
  advancedCourses?: { min: number; max: number };
  /** Whose results count twice: two advanced exam subjects, or all advanced courses. */
  doubled: 'first two' | 'best two' | 'all' | 'none';
  /** The part of Block I that belongs to a voluntary paper, even if the pupil has written none. */
  voluntaryPaper?: number;
  maxDeficitsTotal: number;
  /** If at most so many results count, the limit is one less. */
  fewerDeficitsUpTo?: number;
  /** 0 means no limit. */
  maxDeficitsLK: number;
  /** More than `maxDeficitsLK` fail the Abitur. Where this is not set, they only cause a warning. */
  lkDeficitsFail?: boolean;
  /** The limit of the other courses; absent means that they have none of their own. */
  maxDeficitsGK?: number;
  /** A course of 0 points fails the Abitur even if its result does not count. */
  everyZeroFails?: boolean;
  /** How many sport results can count at most, unless more are mandatory. */
  sportMax: number;
}

export interface BlockIIRules {
  examCount: number;
  multiplier: number;
  /** An additional oral exam is combined with the written one without rounding the points. */
  keepsFractions?: boolean;
  /** An exam of 0 points does not fail the Abitur by itself. */
  allowsZeroExam?: boolean;
  /** How many exams need 5 points or more. */
  minExamsAbove5Points: number;
  /** The same for exams in advanced courses, as far as the pupil has such exams. */
  minLKAbove5Points: number;
  /** A special learning achievement can count. */
  allowBLL: boolean;
  /** The achievement replaces the last but one of the five exams, not the last one. */
  bllReplacesP4?: boolean;
  /** How many exams are written by default; absent means all. */
  writtenExamCount?: number;
}

/** The rules for the school part of the Fachhochschulreife, as far as a state has its own. */
export interface VocationalDiplomaRules {
  /** Of the four results that count twice, already doubled. */
  minDoubledPoints?: number;
  /** Of the eleven others. */
  minOtherPoints?: number;
  maxDeficits?: number;
  maxOtherDeficits?: number;
  /** German, Maths, a foreign language, a science and a social science must count. */
  needsCoreSubjects?: boolean;
}

export interface AbiturRuleSet {
  stateId: StateId;
  /** Such as DE-BY. */
  subdivisionCode: string;
  stateName: string;
  /** The name of the state's regulation. */
  legalBasis: string;
  /** The last year of the Abitur to which the rules apply. */
  lastYear: number;
  /** Nobody has compared the rules with the ordinance yet, and pupils are told so. */
  isUnconfirmed?: boolean;
  block1: BlockIRules;
  block2: BlockIIRules;
  /** How many half-year results of each group must count in Block I. */
  mandatoryBringIn?: Record<RequiredGroup, number>;
  /** Further results that must count: those of `nrwBringIn`, or all of the W-Seminar. */
  bringInModel?: 'nrw' | 'bayern';
  /** Further conditions: see `missedBavarianConditions`. */
  conditions?: 'bayern';
  /** Null where a Gymnasium does not award it; absent where no rule of the state's own is known. */
  vocationalDiploma?: VocationalDiplomaRules | null;
}

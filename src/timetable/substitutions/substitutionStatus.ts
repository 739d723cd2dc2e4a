import type { LessonChangeKind } from '#/data/model/records.ts';

export type SportGroup = 'm' | 'w';
export type PrerequisiteId = 'kurse' | 'klasse' | 'faecher' | 'stunden';

interface Prerequisite {
  noetig: boolean;
  erfuellt: boolean;
  /** How many courses, classes, subjects or lessons the pupil has. */
  anzahl: number;
}

/** What the backend says about the substitution plan for one pupil, in its own field names. */
export interface SubstitutionStatus {
  schule: { name?: string; hat_vertretungsplan: boolean };
  /** The operators have enabled the substitution plan for this account. */
  freigegeben: boolean;
  eingeschaltet: boolean;
  /** ISO time. */
  hinweis_bestaetigt_am: string | null;
  sportgruppe: SportGroup | null;
  ausgeblendete_arten: LessonChangeKind[];
  /** Subject ids. */
  ausgeblendete_faecher: string[];
  checkliste: Record<PrerequisiteId, Prerequisite>;
  faecher: { id: string; name: string; color?: string }[];
  oberstufe: boolean;
}

/** An absent field stays as it is; a list replaces the whole list. */
export interface SubstitutionPatch {
  enable?: boolean;
  /** Null clears the group. */
  sportGroup?: SportGroup | null;
  acceptTerms?: boolean;
  hiddenKinds?: LessonChangeKind[];
  hiddenSubjectIds?: string[];
}

export function isSubstitutionPlanAvailable(status: SubstitutionStatus | null): boolean {
  return Boolean(status?.schule.hat_vertretungsplan && status.freigegeben);
}

export function isSubstitutionChecklistComplete(status: SubstitutionStatus | null): boolean {
  if (!status) return false;
  return Object.values(status.checkliste).every(({ noetig, erfuellt }) => !noetig || erfuellt);
}

import type { Subject } from '#/data/model/records.ts';
import { subjectGradingProfile } from '#/data/subjects/gradingProfiles.ts';

interface SideWeights {
  written: number;
  other: number;
}

/** What the two sides of the average weigh; null where the subject shows no weights. */
export function sideWeights(subject: Subject): SideWeights | null {
  const profile = subjectGradingProfile(subject);
  if (subject.system === 'oberstufe' || profile.mode === 'all-equal') return null;
  return { written: profile.writtenWeight, other: profile.otherWeight };
}

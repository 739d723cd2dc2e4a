import type { Subject } from '#/data/model/records.ts';
import { subjectGradingProfile } from '#/data/subjects/gradingProfiles.ts';

interface SideWeights {
  written: number;
  other: number;
}

/** The weights of written and other grades; null if the subject's page shows no weights. */
export function sideWeights(subject: Subject): SideWeights | null {
  const profile = subjectGradingProfile(subject);
  if (subject.system === 'oberstufe' || profile.mode === 'all-equal') return null;
  return { written: profile.writtenWeight, other: profile.otherWeight };
}

import { halfYearKey } from '#/data/model/abiturSettings.ts';
import type { Subject } from '#/data/model/records.ts';
import { HALF_YEARS_PER_SUBJECT, type HalfYearResult } from './halfYearResults.ts';
import { byPoints } from './points.ts';
import type { AbiturRuleSet, RequiredGroup } from './ruleSetTypes.ts';
import { BRING_IN_GROUP_ORDER, bringInGroup } from './subjectClasses.ts';

/** A group from which the state requires more results than the pupil's subjects can deliver. */
export interface BringInGap {
  gruppe: RequiredGroup;
  gefordert: number;
  moeglich: number;
}

interface BringInPicks {
  /** From the half-year key of a picked result to the group that requires the result. */
  keys: Map<string, RequiredGroup>;
  luecken: BringInGap[];
}

/** Picks each group's best results until it has the required number. */
export function mandatoryBringInPicks(question: {
  allHjl: HalfYearResult[];
  subjects: Subject[];
  /** Keys of results whose subject must be included completely. Their groups need fewer picks. */
  bereitsPflicht: Set<string>;
  struckKeys: Set<string>;
  rules: AbiturRuleSet['mandatoryBringIn'];
  /** Keys that the state requires, even if there are more of them than `rules` asks for. */
  required: Set<string>;
}): BringInPicks {
  const { allHjl, subjects, bereitsPflicht, struckKeys, rules, required } = question;
  const picks: BringInPicks = { keys: new Map(), luecken: [] };
  const subjectsByGroup = Map.groupBy(subjects, bringInGroup);

  for (const gruppe of BRING_IN_GROUP_ORDER) {
    const gefordert = rules?.[gruppe] ?? 0;
    const subjectIds = new Set(subjectsByGroup.get(gruppe)?.map(({ id }) => id));
    const keys = byPoints(allHjl.filter(({ subjectId }) => subjectIds.has(subjectId))).map(
      halfYearKey,
    );
    const unstruck = keys.filter((key) => !struckKeys.has(key));

    // Every subject can deliver four results, even if it has no grades yet. Struck results, which
    // the pupil has removed, are subtracted.
    const moeglich = subjectIds.size * HALF_YEARS_PER_SUBJECT - (keys.length - unstruck.length);
    if (moeglich < gefordert) picks.luecken.push({ gruppe, gefordert, moeglich });

    const free = unstruck.filter((key) => !bereitsPflicht.has(key));
    const missing = Math.max(0, gefordert - (unstruck.length - free.length));
    const requiredCount = free.filter((key) => required.has(key)).length;
    free.sort((a, b) => Number(required.has(b)) - Number(required.has(a)));
    const picked = free.slice(0, Math.max(missing, requiredCount));
    for (const key of picked) picks.keys.set(key, gruppe);
  }
  return picks;
}

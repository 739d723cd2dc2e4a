import { sameContent } from '../base/sameContent.ts';
import { withWeeksOf } from '../calendar/weekRotation.ts';
import type { AppSettings } from '../model/settings.ts';

/** Each field of `gradingConfig` is a separate key, such as "gradingConfig.customKinds". */
const GRADING = 'gradingConfig.';

/** Not taken from the cloud's settings: `syncSchoolSelection` synchronises these separately. */
const SELECTION_KEYS = ['schoolFinished', 'schoolSelectionUpdatedAt'];

type GrowingLists = Pick<AppSettings, 'dismissedFriendTaskIds' | 'reviewDays'>;

export function changedSettingKeys(settings: AppSettings, before: AppSettings): string[] {
  const [values, former] = [byKey(settings), byKey(before)];
  const keys = Object.keys({ ...former, ...values });
  return keys.filter((key) => !sameContent(values[key], former[key]));
}

/** The cloud's settings with this device's values of `keys`. Lists that only grow are joined. */
export function withSettingKeys(cloud: AppSettings, own: AppSettings, keys: string[]): AppSettings {
  const weekRotation = own.weekRotation && withWeeksOf(cloud.weekRotation, own.weekRotation);
  const [values, ownValues] = [byKey(cloud), byKey({ ...own, weekRotation })];
  for (const key of [...keys, ...SELECTION_KEYS]) values[key] = ownValues[key];
  return { ...fromKeys(values), ...joinedLists(own, cloud) };
}

/** The lists that only grow, with the entries of both sides; `cloud` may contain anything. */
export function joinedLists(own: AppSettings | undefined, cloud?: AppSettings): GrowingLists {
  const join = (name: keyof GrowingLists) => {
    const lists = [own?.[name], cloud?.[name]].filter((list) => Array.isArray(list));
    return [...new Set(lists.flat())];
  };
  return {
    dismissedFriendTaskIds: join('dismissedFriendTaskIds'),
    reviewDays: join('reviewDays'),
  };
}

function byKey({ gradingConfig, ...others }: AppSettings): Record<string, unknown> {
  const grading = Object.entries(gradingConfig ?? {}).map(([key, value]) => [GRADING + key, value]);
  return { ...others, ...Object.fromEntries(grading) };
}

function fromKeys(values: Record<string, unknown>): AppSettings {
  const gradingConfig: Record<string, unknown> = {};
  const settings: Record<string, unknown> = { gradingConfig };
  for (const [key, value] of Object.entries(values)) {
    if (value === undefined) continue;
    if (key.startsWith(GRADING)) gradingConfig[key.slice(GRADING.length)] = value;
    else settings[key] = value;
  }
  return settings as unknown as AppSettings;
}

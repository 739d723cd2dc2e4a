import * as v from 'valibot';
import { openBackend } from '#/data/clients/backend.ts';
import { readStored, writeStored } from '#/data/device/deviceStorage.ts';
import type { Subject } from '#/data/model/records.ts';
import { type AppSettings, RepairedSettings } from '#/data/model/settings.ts';
import { isSubjectIconName, subjectIconName } from '#/data/subjects/subjectIconNames.ts';
import { isThemeId } from './themes.ts';

/** How a pupil's profile looks to others. */
export interface ProfileLook {
  colorTheme: string;
  customHue?: number;
  bgPattern: AppSettings['bgPattern'];
  homeWallpaper: AppSettings['homeWallpaper'];
  homeEmojis: string;
  subjects: LookSubject[];
  /** Only set for the pupil's own look on this device, which may show the photo stored here. */
  own?: boolean;
}

interface LookSubject {
  /** One of `SUBJECT_ICON_NAMES`. */
  icon: string;
  /** # and six hex digits. */
  color: string;
}

const PROFILE_LOOK_MAX_SUBJECTS = 12;

/** Storage key of the look that this device uploaded last; "." and the user id are added to it. */
const PROFILE_LOOK_MEMO_KEY = 'pultino.profilLookHochgeladen';

const MAX_EMOJI_TEXT = 24;

const HEX_COLOR_PATTERN = /^#[0-9a-f]{6}$/i;

export function buildProfileLook(settings: AppSettings, subjects: Subject[]): ProfileLook {
  return {
    colorTheme: settings.colorTheme,
    customHue: settings.customHue,
    bgPattern: settings.bgPattern ?? 'none',
    homeWallpaper: settings.homeWallpaper ?? 'none',
    homeEmojis: settings.homeEmojis ?? '',
    subjects: subjects
      .slice(0, PROFILE_LOOK_MAX_SUBJECTS)
      .map((subject) => ({ icon: subjectIconName(subject), color: subject.color })),
  };
}

/** A look from another device, cut down to what can be shown; null without a known theme. */
export function normalizeProfileLook(raw: unknown): ProfileLook | null {
  if (typeof raw !== 'object' || raw === null) return null;
  const look = raw as Record<string, unknown>;
  const { colorTheme, customHue: hue, homeEmojis } = look;
  if (colorTheme !== 'custom' && !isThemeId(colorTheme)) return null;

  const { bgPattern, homeWallpaper } = v.parse(RepairedSettings, look);
  return {
    colorTheme,
    customHue: typeof hue === 'number' && hue >= 0 && hue < 360 ? hue : undefined,
    bgPattern,
    // The photo never leaves the device it was taken on.
    homeWallpaper: homeWallpaper === 'photo' ? 'none' : homeWallpaper,
    homeEmojis: typeof homeEmojis === 'string' ? homeEmojis.slice(0, MAX_EMOJI_TEXT) : '',
    subjects: Array.isArray(look.subjects)
      ? look.subjects.slice(0, PROFILE_LOOK_MAX_SUBJECTS).filter(isLookSubject)
      : [],
  };
}

/** Uploads the look, unless this device did so already. Failures are logged, never shown. */
export async function saveProfileLook(userId: string, look: ProfileLook): Promise<void> {
  const { own: _own, ...shared } = look;
  const memoKey = `${PROFILE_LOOK_MEMO_KEY}.${userId}`;
  const text = JSON.stringify(shared);
  if (readStored(memoKey) === text) return;

  try {
    const backend = await openBackend();
    if (!backend) return;

    const { data, error } = await backend
      .from('user_profiles')
      .update({ look: shared })
      .eq('user_id', userId)
      .select('user_id');
    if (error) throw error;
    // Without a profile there is no row to update: the next start tries again.
    if (data.length > 0) writeStored(memoKey, text);
  } catch (cause) {
    console.warn('Profil-Look nicht gespeichert', messageOf(cause));
  }
}

export async function fetchProfileLook(userId: string): Promise<ProfileLook | null> {
  try {
    const backend = await openBackend();
    if (!backend) return null;

    const { data, error } = await backend
      .from('user_profiles')
      .select('look')
      .eq('user_id', userId)
      .maybeSingle();
    if (error) throw error;
    return normalizeProfileLook(data?.look);
  } catch (cause) {
    console.warn('Profil-Look nicht geladen', messageOf(cause));
    return null;
  }
}

function isLookSubject(value: unknown): value is LookSubject {
  const { icon, color } = (value ?? {}) as Partial<Record<keyof LookSubject, unknown>>;
  return isSubjectIconName(icon) && typeof color === 'string' && HEX_COLOR_PATTERN.test(color);
}

function messageOf(cause: unknown): unknown {
  return (cause as { message?: unknown } | null)?.message ?? cause;
}

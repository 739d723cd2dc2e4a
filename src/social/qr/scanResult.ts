import { isOwnUrl } from '#/data/device/hosts.ts';
import { isFriendCode } from '#/data/social/friendCodes.ts';
import { type InviteLink, parseInviteUrl } from '#/shell/links/invites.ts';

export type QrScanResult =
  | { type: 'invite'; value: string; invite: InviteLink }
  | { type: 'url' | 'friendCode' | 'raw'; value: string };

/** A link to another site is never an invite, whatever its query says. */
export function classifyScan(text: string): QrScanResult {
  const value = text.trim();
  const invite = isOwnUrl(value) ? parseInviteUrl(value) : null;
  if (invite) return { type: 'invite', value, invite };
  if (/^https?:\/\//i.test(value)) return { type: 'url', value };
  if (isFriendCode(value)) return { type: 'friendCode', value: value.toUpperCase() };
  return { type: 'raw', value };
}

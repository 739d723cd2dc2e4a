import { copyText } from '#/data/device/clipboard.ts';
import {
  buildClassInviteLink,
  buildFriendInviteLink,
  classInviteLabel,
  type InvitedClass,
} from './inviteLinks.ts';

/** Both are false when the pupil cancelled, or when neither sharing nor copying worked. */
interface ShareResult {
  shared: boolean;
  copied: boolean;
}

export function shareFriendInvite(code: string, name?: string): Promise<ShareResult> {
  const message = name
    ? 'Hey! Adde mich auf pultino, damit wir untereinander Hausaufgaben und Lernzeiten teilen können:'
    : 'Hey! Adde mich auf pultino:';
  return shareLink('pultino Freundschaftsanfrage', message, buildFriendInviteLink(code, name));
}

export function shareClassInvite(invited: InvitedClass): Promise<ShareResult> {
  const label = classInviteLabel(invited);
  const school = invited.schoolName ? ` (${invited.schoolName})` : '';
  const message = `Tritt unserer ${label}${school} auf pultino bei, um Hausaufgaben direkt zu teilen:`;
  return shareLink(`${label} beitreten`, message, buildClassInviteLink(invited));
}

/** Opens the system's share sheet; where that is missing or fails, copies the text instead. */
async function shareLink(title: string, message: string, url: string): Promise<ShareResult> {
  const text = `${message}\n${url}`;
  try {
    await navigator.share({ title, text, url });
    return { shared: true, copied: false };
  } catch (error) {
    const isCancelled = error instanceof DOMException && error.name === 'AbortError';
    return { shared: false, copied: !isCancelled && (await copyText(text)) };
  }
}

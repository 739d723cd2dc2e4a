import { copyText } from '#/data/device/clipboard.ts';
import { isNativeApp } from '#/data/device/platform.ts';
import { openOutside } from '#/shell/updates/downloads.ts';

// Browsers only allow opening a window and writing to the clipboard during the tap. So these
// functions start at once, and add the link as soon as it has been created.

export async function openPendingLink(link: string | Promise<string>): Promise<void> {
  if (typeof link === 'string') return openOutside(link);
  const tab = isNativeApp() ? null : window.open('', '_blank');
  if (!tab) return openOutside(await link);

  tab.opener = null;
  try {
    const anchor = tab.document.createElement('a');
    Object.assign(anchor, { href: await link, rel: 'noreferrer' }).click();
  } catch (error) {
    tab.close();
    throw error;
  }
}

/** Returns whether the link was copied to the clipboard. */
export async function copyPendingLink(link: string | Promise<string>): Promise<boolean> {
  if (typeof link !== 'string' && (await promiseToClipboard(link))) return true;
  const text = typeof link === 'string' ? link : await link;
  return (await copyText(text)) || copyFromField(text);
}

async function promiseToClipboard(text: Promise<string>): Promise<boolean> {
  const type = 'text/plain';
  const content = text.then((ready) => new Blob([ready], { type }));
  // Avoids an unhandled rejection. The caller gets the error from `text`.
  content.catch(() => {});
  try {
    await navigator.clipboard.write([new ClipboardItem({ [type]: content })]);
    return true;
  } catch {
    return false;
  }
}

function copyFromField(text: string): boolean {
  const field = document.createElement('textarea');
  field.value = text;
  field.style.cssText = 'position: fixed; opacity: 0';
  document.body.append(field);
  field.select();
  const isCopied = document.execCommand('copy');
  field.remove();
  return isCopied;
}

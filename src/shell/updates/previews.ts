import { withoutQueryKeys } from '../links/paths.ts';

/** Whether the address requests the required update as a preview. */
export function asksForForcedUpdate(query: string): boolean {
  return /preview=update|force_update=1/.test(query);
}

export function asksForAndroidUpdate(query: string): boolean {
  return query.includes('preview=android');
}

/** Loads the page again without asking for a prompt. */
export function leavePreview(): void {
  // The whole address: a path alone that begins with "//" would lead to another site.
  const address = new URL(location.href);
  address.search = withoutQueryKeys(address.search, ['preview', 'force_update']);
  location.replace(address);
}

import { withoutQueryKeys } from '../links/paths.ts';

/** Whether the address asks for a preview of `ForcedUpdateDialog`. */
export function asksForForcedUpdate(query: string): boolean {
  return /preview=update|force_update=1/.test(query);
}

export function asksForAndroidUpdate(query: string): boolean {
  return query.includes('preview=android');
}

/** Loads the page again, without the preview that its address asked for. */
export function leavePreview(): void {
  // `replace` gets the whole address. A path alone could begin with "//" and lead to another site.
  const address = new URL(location.href);
  address.search = withoutQueryKeys(address.search, ['preview', 'force_update']);
  location.replace(address);
}

import { useEffect, useEffectEvent } from 'react';
import { useLocation, useNavigate } from 'react-router';
import { INVITE_KEYS, parseInviteUrl, savePendingInvite } from '#/shell/links/invites.ts';
import { normalizePath, withoutQueryKeys } from '#/shell/links/paths.ts';

/** Takes an invite out of the address and keeps it until the pupil can answer it. */
export function useInviteAddress(): void {
  const { pathname, search } = useLocation();
  const navigate = useNavigate();

  const cleanAddress = useEffectEvent((query: string) => {
    const path = normalizePath(pathname) === '/join' ? '/' : pathname;
    navigate({ pathname: path, search: withoutQueryKeys(query, INVITE_KEYS) }, { replace: true });
  });

  useEffect(() => {
    const invite = parseInviteUrl(search);
    if (!invite) return;
    savePendingInvite(invite);
    cleanAddress(search);
  }, [search]);
}

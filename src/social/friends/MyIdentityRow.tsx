import { Avatar } from '#/shell/kit/Avatar.tsx';
import type { MyIdentity } from '../profile/useMyIdentity.ts';

export function MyIdentityRow({ name, avatarUrl, school }: MyIdentity) {
  return (
    <div className="flex min-w-0 items-center gap-3">
      <Avatar name={name} avatarUrl={avatarUrl} className="size-12 text-base" />
      <div className="min-w-0">
        <b className="title wrap-anywhere">{name}</b>
        {school && <span className="meta">{school}</span>}
      </div>
    </div>
  );
}

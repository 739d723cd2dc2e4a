-- As before, but a pupil who is blocked no longer finds the one who did it, without a name, among the
-- members. Whoever blocks still sees the other, to be able to lift the block.
create or replace function private.fellow_members(p_school_period_id text) returns setof public.school_period_memberships
language sql stable set search_path = '' as $$
  select other.* from public.school_period_memberships own join public.school_period_memberships other using (group_id)
  where own.school_period_id = p_school_period_id and own.user_id = auth.uid()
    and (other.user_id = auth.uid() or (select private.social_allowed(auth.uid())) and private.social_allowed(other.user_id))
    and not exists (select from public.user_blocks b
      where (b.blocker_user_id, b.blocked_user_id) = (other.user_id, auth.uid()))
$$;

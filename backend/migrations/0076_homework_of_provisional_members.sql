-- Homework stays with its group when the pupil leaves that. That of a stranger, who had founded a class and waited
-- for its pupils, would have reached them once the school had its place.

-- As before, and only homework of those who stay is still shared.
create or replace function private.end_provisional_members(p_school_id uuid) returns void
language plpgsql set search_path = '' as $$
declare group_ids uuid[] := array(select g.id from public.groups g where g.school_id = p_school_id);
begin
  if exists (select from public.feature_flags f where f.key = 'school_location_check' and not f.enabled) then return; end if;
  delete from public.school_period_memberships m where m.group_id = any (group_ids) and m.is_provisional;
  delete from public.shared_tasks t where t.group_id = any (group_ids) and not private.in_group(t.owner_user_id, t.group_id);
  -- Nobody is left to answer these. The pupils can enter by their position now.
  delete from public.class_join_requests r where r.group_id = any (group_ids) and r.approved is null
    and not exists (select from public.school_period_memberships m where m.group_id = r.group_id);
end $$;

-- Pupils who have yet to enter their class again, now that their school is checked, still correct homework that they
-- have shared with it. The class would have read the former text once they were back.

create function private.may_share_with(p_group_id uuid) returns boolean
language sql stable security definer set search_path = '' as $$
  select private.in_group(auth.uid(), p_group_id)
    or exists (select from public.former_memberships f where (f.user_id, f.group_id) = (auth.uid(), p_group_id))
$$;
alter policy own on shared_tasks
  with check (owner_user_id = (select auth.uid()) and (group_id is null or private.may_share_with(group_id)));

-- As before, but who is not in the group notifies nobody there.
create or replace function private.announce_task(actor uuid, task_id text) returns table (user_id uuid, detail text)
language sql set search_path = '' as $$
  with task as (update public.shared_tasks t set announced = true
    where t.id = task_id and t.owner_user_id = actor and not t.announced
      and (t.group_id is null or private.in_group(actor, t.group_id)) returning t.*)
  select reader, concat_ws(': ', t.subject_name, t.title)
  from task t, unnest(case when t.group_id is null then private.friends_of(actor)
    else array(select m.user_id from public.school_period_memberships m where m.group_id = t.group_id) end) reader
  where reader <> all (t.hidden_from)
$$;

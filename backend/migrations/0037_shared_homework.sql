-- Shared homework: only its owner knows from whom it is hidden, its id stays the owner's, and the
-- homework of one pupil does not slow down the start of all classmates.

-- Clients write `blocked_for`, and an upsert needs the right to read what it writes. So the list is
-- moved to a column that nobody may read.
alter table shared_tasks add hidden_from uuid[] not null default '{}';
alter table shared_tasks drop constraint short_lists,
  add constraint short_lists check (length(id) <= 200 and cardinality(hidden_from) <= 5000) not valid;
update shared_tasks set hidden_from = blocked_for, blocked_for = '{}' where blocked_for <> '{}';

create function private.hide_list() returns trigger
language plpgsql security definer set search_path = '' as $$
begin
  perform private.lock_records(auth.uid());
  -- An upsert of a stored row comes here twice: as an insert, which hands its values to the update.
  if tg_op = 'INSERT' and exists (select from public.shared_tasks t where t.id = new.id) then return new; end if;
  new.hidden_from := new.blocked_for;
  new.blocked_for := '{}';
  return new;
end $$;
create trigger hide_list before insert or update of blocked_for on shared_tasks
  for each row execute function private.hide_list();

alter policy seen on shared_tasks using ((select auth.uid()) <> all (hidden_from) and (
  group_id is null and owner_user_id = any ((select private.friends_of(auth.uid()))::uuid[])
  or group_id = any ((select private.my_groups())::uuid[]) and private.connected((select auth.uid()), owner_user_id)));

-- As before, for the new column.
create or replace function private.announce_task(actor uuid, task_id text) returns table (user_id uuid, detail text)
language sql set search_path = '' as $$
  with task as (update public.shared_tasks t set announced = true
    where t.id = task_id and t.owner_user_id = actor and not t.announced returning t.*)
  select reader, concat_ws(': ', t.subject_name, t.title)
  from task t, unnest(case when t.group_id is null then private.friends_of(actor)
    else array(select m.user_id from public.school_period_memberships m where m.group_id = t.group_id) end) reader
  where reader <> all (t.hidden_from)
$$;


-- Classmates know the ids, and one who takes an id while the homework is not shared would keep its owner
-- from sharing it again.
create function private.is_task_of_another(p_id text) returns boolean
language sql stable security definer set search_path = '' as $$
  select exists (select from public.tasks t where t.id = p_id and t.user_id <> auth.uid())
$$;
create policy own_id on shared_tasks as restrictive for insert to authenticated
  with check (not private.is_task_of_another(id));
delete from shared_tasks s using tasks t where t.id = s.id and t.user_id <> s.owner_user_id;


-- Every start of a classmate's app reads what was due in the last 60 days or has no date. That is less
-- than 100 KB of a pupil who shares all homework.
create function private.limit_shared_homework() returns trigger
language plpgsql security definer set search_path = '' as $$
begin
  if (select sum(octet_length((to_jsonb(t) - 'hidden_from')::text)) from public.shared_tasks t
      where t.owner_user_id = auth.uid() and (t.due_date is null or t.due_date > private.now_ms() - 60 * 86400000::bigint)) > 500000 then
    raise exception 'Das ist zu groß zum Teilen.';
  end if;
  return null;
end $$;
create trigger total_size after insert or update on shared_tasks
  for each statement execute function private.limit_shared_homework();

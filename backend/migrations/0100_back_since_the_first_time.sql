-- Pupils who entered their class again, once their school was checked, were offered no homework without a due date from
-- before that. And after two schools were joined, corrections of shared homework no longer reached the class if that had
-- become one with another: devices still name the class that was deleted.

set local lock_timeout = '5s';
do $$ begin lock table former_memberships, groups, shared_tasks in access exclusive mode; end $$;

alter table former_memberships add joined_at timestamptz not null default now();

-- As before, and the time of joining is kept.
create or replace function private.end_provisional_members(p_school_id uuid) returns void
language plpgsql set search_path = '' as $$
declare group_ids uuid[] := array(select g.id from public.groups g where g.school_id = p_school_id);
begin
  if exists (select from public.feature_flags f where f.key = 'school_location_check' and not f.enabled) then return; end if;
  with ended as (
    delete from public.school_period_memberships m where m.group_id = any (group_ids) and m.is_provisional returning m.*)
  insert into public.former_memberships select e.school_period_id, e.group_id, e.user_id, e.joined_at from ended e
    on conflict do nothing;
  -- Nobody is left to answer these. The pupils can enter by their position now.
  delete from public.class_join_requests r where r.group_id = any (group_ids) and r.approved is null
    and not exists (select from public.school_period_memberships m where m.group_id = r.group_id);
end $$;

-- As before, and who comes back has been there since the first time.
create or replace function private.add_member(period public.school_periods, p_group_id uuid) returns void
language plpgsql set search_path = '' as $$
declare joined public.groups;
begin
  perform private.refuse_banned(period.user_id, p_group_id);
  select * into joined from public.groups g where g.id = p_group_id;
  if joined.kind = 'klasse' then
    delete from public.school_period_memberships m using public.groups g
      where m.user_id = period.user_id and g.id = m.group_id and g.kind = 'klasse' and g.id <> p_group_id
        and (m.school_period_id = period.id or g.cohort = joined.cohort);
    delete from public.class_join_requests r
      where r.user_id = period.user_id and r.school_period_id = period.id and r.approved is null;
  end if;
  insert into public.school_period_memberships (school_period_id, group_id, user_id, is_provisional, joined_at)
    values (period.id, p_group_id, period.user_id, not private.is_placed(joined.school_id), coalesce(
      (select f.joined_at from public.former_memberships f where (f.school_period_id, f.group_id) = (period.id, p_group_id)), now()))
    on conflict do nothing;

  if not private.is_placed(joined.school_id) then return; end if;
  with former as (
    delete from public.former_memberships f using public.groups g
      where f.school_period_id = period.id and g.id = f.group_id and (joined.kind = 'klasse' or g.grade_level >= 11)
      returning f.*, g.kind, g.school_id)
  insert into public.school_period_memberships (school_period_id, group_id, user_id, joined_at)
    select f.school_period_id, f.group_id, f.user_id, f.joined_at from former f
    where f.kind = 'kurs' and f.school_id = joined.school_id
      and not exists (select from public.group_bans b where (b.user_id, b.group_id) = (f.user_id, f.group_id))
    on conflict do nothing;
end $$;

-- The group that each deleted one has become.
create table joined_groups (
  former_id uuid primary key,
  group_id uuid not null references groups on delete cascade
);
create index on joined_groups (group_id);
alter table joined_groups enable row level security;

create function private.follow_joined_group() returns trigger
language plpgsql security definer set search_path = '' as $$
begin
  new.group_id := coalesce((select j.group_id from public.joined_groups j where j.former_id = new.group_id), new.group_id);
  return new;
end $$;
create trigger follow_joined_group before insert or update of group_id on shared_tasks
  for each row execute function private.follow_joined_group();

-- As before, and it notes which groups have become one.
create or replace function join_schools(p_from uuid, p_into uuid) returns void
language plpgsql security definer set search_path = '' as $$
declare double record;
begin
  if p_from = p_into or (select count(*) from (select from public.schools where id in (p_from, p_into) for update) s) < 2 then
    raise exception 'These are not two schools.';
  end if;
  perform private.end_provisional_members(p_from);

  for double in
    select distinct on (a.id) a.id as from_id, b.id as into_id from public.groups a join public.groups b
      on (b.kind, b.cohort, b.grade_level) is not distinct from (a.kind, a.cohort, a.grade_level)
      and case when a.kind = 'klasse' then b.name = a.name
        else (b.subject_name, b.course_type, lower(b.teacher_name), b.course_number)
          is not distinct from (a.subject_name, a.course_type, lower(a.teacher_name), a.course_number) end
    where a.school_id = p_from and b.school_id = p_into and b.approved and not b.archived
    order by a.id, b.id
  loop
    update public.school_period_memberships set group_id = double.into_id where group_id = double.from_id;
    update public.former_memberships set group_id = double.into_id where group_id = double.from_id;
    update public.shared_tasks set group_id = double.into_id where group_id = double.from_id;
    insert into public.group_bans select b.user_id, double.into_id from public.group_bans b
      where b.group_id = double.from_id on conflict do nothing;
    -- A pupil can have asked both classes.
    update public.class_join_requests r set group_id = double.into_id
      where r.group_id = double.from_id and not exists (select from public.class_join_requests other
        where (other.group_id, other.user_id) = (double.into_id, r.user_id));
    update public.joined_groups set group_id = double.into_id where group_id = double.from_id;
    insert into public.joined_groups values (double.from_id, double.into_id);
    delete from public.groups where id = double.from_id;
  end loop;

  update public.groups set school_id = p_into where school_id = p_from;
  update public.school_periods set school_id = p_into, updated_at = now() where school_id = p_from;
  perform private.rename_school_in_settings(a.id, a.name, b.name)
    from public.schools a, public.schools b where a.id = p_from and b.id = p_into;
  -- A device takes the settings over if they are later than its own.
  update public.user_settings s
    set data = jsonb_set(s.data, '{mySchoolId}', to_jsonb(p_into)), updated_at = s.updated_at + interval '1 millisecond'
    where s.data ->> 'mySchoolId' = p_from::text;
  delete from public.schools where id = p_from;
end $$;

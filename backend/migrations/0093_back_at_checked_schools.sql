-- When a school got its place, everybody there lost class and courses, had to find each of them again, and shared no
-- homework with them any more, although the planner said so. Now the first group that a pupil enters again brings back
-- the others, and homework is hidden only while its owner is away.

set local lock_timeout = '5s';
do $$ begin lock table school_period_memberships, shared_tasks in access exclusive mode; end $$;

-- Who came first stays nowhere, also if that was before memberships were provisional.
update school_period_memberships m set is_provisional = true from groups g
  where g.id = m.group_id and not private.is_placed(g.school_id);

create table former_memberships (
  school_period_id text not null references school_periods on delete cascade,
  group_id uuid not null references groups on delete cascade,
  user_id uuid not null references auth.users on delete cascade,
  primary key (school_period_id, group_id)
);
create index on former_memberships (group_id);
create index on former_memberships (user_id);
alter table former_memberships enable row level security;

alter policy seen on shared_tasks using ((select auth.uid()) <> all (hidden_from) and (
  group_id is null and owner_user_id = any ((select private.friends_of(auth.uid()))::uuid[])
  or group_id = any ((select private.my_groups())::uuid[]) and private.in_group(owner_user_id, group_id)
    and private.connected((select auth.uid()), owner_user_id)));

-- As before, but the memberships can come back, and the homework stays.
create or replace function private.end_provisional_members(p_school_id uuid) returns void
language plpgsql set search_path = '' as $$
declare group_ids uuid[] := array(select g.id from public.groups g where g.school_id = p_school_id);
begin
  if exists (select from public.feature_flags f where f.key = 'school_location_check' and not f.enabled) then return; end if;
  with ended as (
    delete from public.school_period_memberships m where m.group_id = any (group_ids) and m.is_provisional returning m.*)
  insert into public.former_memberships select e.school_period_id, e.group_id, e.user_id from ended e on conflict do nothing;
  -- Nobody is left to answer these. The pupils can enter by their position now.
  delete from public.class_join_requests r where r.group_id = any (group_ids) and r.approved is null
    and not exists (select from public.school_period_memberships m where m.group_id = r.group_id);
end $$;

-- As before, and who enters a group of a school with a place is back in the courses from before it had one: in all of
-- them with a class, else in those that need none.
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
  insert into public.school_period_memberships (school_period_id, group_id, user_id, is_provisional)
    values (period.id, p_group_id, period.user_id, not private.is_placed(joined.school_id)) on conflict do nothing;

  if not private.is_placed(joined.school_id) then return; end if;
  with former as (
    delete from public.former_memberships f using public.groups g
      where f.school_period_id = period.id and g.id = f.group_id and (joined.kind = 'klasse' or g.grade_level >= 11)
      returning f.*, g.kind, g.school_id)
  insert into public.school_period_memberships (school_period_id, group_id, user_id)
    select f.school_period_id, f.group_id, f.user_id from former f
    where f.kind = 'kurs' and f.school_id = joined.school_id
      and not exists (select from public.group_bans b where (b.user_id, b.group_id) = (f.user_id, f.group_id))
    on conflict do nothing;
end $$;

-- The letter of the class that the pupil can enter again, empty if it has none or if there are only courses.
create function private.former_letter(p_school_period_id text) returns text
language sql stable security definer set search_path = '' as $$
  select coalesce(max(g.letter), '') from public.former_memberships f
    join public.school_periods p on p.id = f.school_period_id join public.groups g on g.id = f.group_id and g.school_id = p.school_id
  where f.school_period_id = p_school_period_id and f.user_id = auth.uid() having count(*) > 0
$$;

-- As before, with that letter.
create or replace function homework_overview(p_school_period_id text, p_since bigint) returns jsonb
language sql stable set search_path = '' as $$
  with memberships as materialized (
    select m.group_id, m.joined_at, g.kind, g.name, g.grade_level, g.letter, g.subject_name, g.course_type, g.course_number
    from public.school_period_memberships m join public.groups g on g.id = m.group_id
    where m.school_period_id = p_school_period_id),
  tasks as materialized (
    select t.id, t.owner_user_id, t.group_id, t.title, t.description, t.subject_name, t.kind, t.due_date, t.created_at
    from public.shared_tasks t
    where (t.due_date is null or t.due_date >= p_since) and t.owner_user_id <> (select auth.uid())
      and (t.group_id = any (array(select group_id from memberships))
        or t.group_id is null and t.owner_user_id = any ((select private.friends_of(auth.uid()))::uuid[]))),
  members as materialized (
    select m.group_id, other.user_id from memberships m, public.group_members_for_period(p_school_period_id, m.group_id) other
    where exists (select from tasks t where t.group_id = m.group_id)
      and other.user_id = any (array(select owner_user_id from tasks)))
  select jsonb_build_object(
    'memberships', (select coalesce(jsonb_agg(to_jsonb(m)), '[]') from memberships m),
    'requested_class', case when not exists (select from memberships) then public.my_class_request(p_school_period_id) end,
    'former_letter', case when not exists (select from memberships) then private.former_letter(p_school_period_id) end,
    'tasks', (select coalesce(jsonb_agg(to_jsonb(t) order by t.due_date, t.id), '[]') from tasks t),
    'members', (select coalesce(jsonb_agg(to_jsonb(m)), '[]') from members m),
    'names', (select coalesce(jsonb_object_agg(p.user_id, p.display_name), '{}') from public.user_profiles p
      where p.user_id = any (array(select owner_user_id from tasks))),
    'course_subjects', case when exists (select from members) then (
      select coalesce(jsonb_object_agg(c.user_id, c.course_subjects), '{}')
      from public.homework_sharing_contact_courses_for_period(p_school_period_id) c
      where c.user_id = any (array(select user_id from members))) else '{}' end)
$$;

-- As before, and former memberships move along.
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

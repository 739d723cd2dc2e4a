-- Courses without members are left out of lists, and pupils learn of the courses of their classmates.

create or replace function private.is_kept_empty(g public.groups) returns boolean
language sql stable set search_path = '' as $$
  select exists (select from public.former_memberships f where f.group_id = g.id) or exists (
    select from public.schools s where s.id = g.school_id and g.grade_level = any (s.managed_course_grade_levels))
$$;

create or replace function group_member_counts(p_school uuid) returns table (group_id uuid, member_count int)
language sql stable security definer set search_path = '' as $$
  select g.id, count(distinct m.user_id)::int
  from public.groups g left join public.school_period_memberships m on m.group_id = g.id
  where g.school_id = p_school and (select private.sees_school(auth.uid(), p_school))
    and (m.group_id is not null or private.is_kept_empty(g))
  group by g.id
$$;

create or replace function group_member_counts_for_period(p_school_period_id text) returns table (group_id uuid, member_count int)
language sql stable security definer set search_path = '' as $$
  select g.id, count(distinct m.user_id)::int
  from public.school_periods p join public.groups g on g.school_id = p.school_id and g.cohort is not distinct from p.cohort
    left join public.school_period_memberships m on m.group_id = g.id
  where p.id = p_school_period_id and p.user_id = auth.uid() and (m.group_id is not null or private.is_kept_empty(g))
  group by g.id
$$;

create or replace function class_courses(p_school_period_id text) returns table (group_id uuid, subject_name text)
language sql stable security definer set search_path = '' as $$
  select distinct course.id, course.subject_name
  from private.fellow_members(p_school_period_id) mate
    join public.groups class on class.id = mate.group_id and class.kind = 'klasse'
    join public.school_period_memberships m on m.user_id = mate.user_id
    join public.groups course on course.id = m.group_id and course.kind = 'kurs' and course.school_id = class.school_id
      and course.cohort is not distinct from class.cohort and course.approved and not course.archived
$$;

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
    'class_courses', (select coalesce(jsonb_agg(to_jsonb(c)), '[]') from public.class_courses(p_school_period_id) c),
    'tasks', (select coalesce(jsonb_agg(to_jsonb(t) order by t.due_date, t.id), '[]') from tasks t),
    'members', (select coalesce(jsonb_agg(to_jsonb(m)), '[]') from members m),
    'names', (select coalesce(jsonb_object_agg(p.user_id, p.display_name), '{}') from public.user_profiles p
      where p.user_id = any (array(select owner_user_id from tasks))),
    'course_subjects', case when exists (select from members) then (
      select coalesce(jsonb_object_agg(c.user_id, c.course_subjects), '{}')
      from public.homework_sharing_contact_courses_for_period(p_school_period_id) c
      where c.user_id = any (array(select user_id from members))) else '{}' end)
$$;

grant execute on function class_courses to authenticated;

-- The app read grade level and letter from the name of the pupil's class. At FOS and BOS, that name begins
-- with the school type, such as F11b.

-- As before, with the grade level and the letter of each group.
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
    'tasks', (select coalesce(jsonb_agg(to_jsonb(t) order by t.due_date, t.id), '[]') from tasks t),
    'members', (select coalesce(jsonb_agg(to_jsonb(m)), '[]') from members m),
    'names', (select coalesce(jsonb_object_agg(p.user_id, p.display_name), '{}') from public.user_profiles p
      where p.user_id = any (array(select owner_user_id from tasks))),
    'course_subjects', case when exists (select from members) then (
      select coalesce(jsonb_object_agg(c.user_id, c.course_subjects), '{}')
      from public.homework_sharing_contact_courses_for_period(p_school_period_id) c
      where c.user_id = any (array(select user_id from members))) else '{}' end)
$$;

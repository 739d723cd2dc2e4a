-- Reminders of homework without a date come before the next lesson of its subject.

create or replace function private.planner_for_reminders(u uuid, p_now timestamptz) returns jsonb
language sql stable set search_path = '' as $$
  with choices as (
    select s.data as settings, to_jsonb((extract(epoch from p_now - interval '1 day') * 1000)::bigint) as yesterday,
      to_jsonb((extract(epoch from p_now - interval '30 days') * 1000)::bigint) as month_ago
    from (select) one left join public.user_settings s on s.user_id = u),
  -- Homework without a date is due in the next lesson of its subject after its entry.
  open_tasks as materialized (
    select r.data, r.size from public.tasks r where r.user_id = u and r.data ->> 'done' is distinct from 'true'
      and (greatest(r.data -> 'dueDate', r.data -> 'studyDeadline') > (select yesterday from choices)
        or r.data ->> 'dueDate' is null and r.data ->> 'kind' = 'hausaufgabe'
          and r.data -> 'createdAt' > (select month_ago from choices))),
  records as materialized (
    select 'schoolYears' as list, r.data, r.size from public.school_years r where r.user_id = u
    union all select 'subjects', r.data, r.size from public.subjects r where r.user_id = u
    union all select 'tasks', t.data, t.size from open_tasks t
    union all select 'grades', r.data, r.size from public.grades r where r.user_id = u and r.data ->> 'isPending' = 'true'
    union all select 'absences', r.data, r.size from public.absences r where r.user_id = u
      and (r.data ->> 'status' = 'offen' or r.data -> 'endDate' > (select month_ago from choices))
    union all select 'lessons', r.data, r.size from public.lessons r where r.user_id = u
      and ((select settings #> '{notifications,lessonStart,enabled}' = 'true' from choices)
        or exists (select from open_tasks t where t.data ->> 'dueDate' is null))
    union all select 'lessonChanges', r.data, r.size from public.lesson_changes r where r.user_id = u
      and r.data -> 'date' > (select month_ago from choices))
  select jsonb_build_object(
      'userId', u,
      'nextAt', floor(extract(epoch from p.next_at) * 1000),
      'sent', p.sent,
      'devices', (select jsonb_agg(jsonb_build_object('user_id', d.user_id, 'endpoint', d.endpoint,
        'keys', jsonb_build_object('p256dh', d.p256dh, 'auth', d.auth))) from public.push_subscriptions d where d.user_id = u),
      'settings', (select jsonb_build_object('notifications', settings -> 'notifications', 'region', settings -> 'region',
        'weekRotation', settings -> 'weekRotation', 'schoolFinished', settings -> 'schoolFinished',
        'gradingConfig', settings -> 'gradingConfig') from choices))
    || (select coalesce(jsonb_object_agg(list, items), '{}')
      from (select list, jsonb_agg(data) as items from records group by list) lists)
  from public.reminder_plans p
  where p.user_id = u and (select coalesce(sum(coalesce(size, pg_column_size(data))), 0) < 1000000 from records)
$$;

-- Reminders for browsers. The function send-reminders plans them by the app's own rules; this table
-- says when it has to look at a pupil next.
create table reminder_plans (
  user_id uuid primary key references auth.users on delete cascade,
  next_at timestamptz not null default now(),             -- all reminders before it have been sent
  changed boolean not null default false,                 -- since a run last read the planner
  taken_until timestamptz not null default '-infinity',   -- no other run looks at the pupil before
  sent jsonb not null default '{}'                        -- the latest reminders: key and time in ms
);
create index on reminder_plans (next_at);
alter table reminder_plans enable row level security;
insert into reminder_plans (user_id) select distinct user_id from push_subscriptions;

-- Of years of homework, only what is open.
create index on tasks (user_id) where data ->> 'done' is distinct from 'true';
create index on grades (user_id) where data ->> 'isPending' = 'true';

-- Whatever the rules read brings the pupil back, once until the next run.
create function private.plan_reminders_again() returns trigger
language plpgsql security definer set search_path = '' as $$
begin
  update public.reminder_plans set changed = true, next_at = least(next_at, clock_timestamp())
  where user_id = coalesce(new.user_id, old.user_id) and not changed;
  -- A run passes over locked pupils. It must not take this one before it can see the change.
  if not found then
    perform from public.reminder_plans where user_id = coalesce(new.user_id, old.user_id) for key share;
  end if;
  return null;
end $$;
do $$
declare t text;
begin
  foreach t in array array['tasks', 'grades', 'absences', 'subjects', 'lessons', 'lesson_changes', 'school_years', 'user_settings']
  loop
    execute format('create trigger plan_reminders after insert or update or delete on %I
      for each row execute function private.plan_reminders_again()', t);
  end loop;
end $$;

create function private.plan_first_reminders() returns trigger
language plpgsql security definer set search_path = '' as $$
begin
  insert into public.reminder_plans as p (user_id) values (new.user_id)
  on conflict (user_id) do update set changed = true, next_at = least(p.next_at, now());
  return null;
end $$;
create trigger plan_reminders after insert or update on push_subscriptions
  for each row execute function private.plan_first_reminders();

-- Gives one run the planners of pupils for whom something may be due. Those that it does not store
-- within ten minutes go to a later run.
create function take_due_planners(p_now timestamptz, p_most int) returns jsonb
language plpgsql security definer set search_path = '' as $$
declare
  pupils uuid[];
  yesterday jsonb := to_jsonb((extract(epoch from p_now - interval '1 day') * 1000)::bigint);
begin
  with due as (
    select user_id from public.reminder_plans where next_at <= p_now and taken_until <= p_now
    order by next_at limit p_most for update skip locked
  ), taken as (
    update public.reminder_plans p set changed = false, taken_until = p_now + interval '10 minutes'
    from due where p.user_id = due.user_id returning p.user_id
  )
  select array_agg(user_id) into pupils from taken;

  -- A statement of its own, which sees every change made before the pupils were taken.
  return (select coalesce(jsonb_agg(planner), '[]') from (
    select jsonb_build_object(
      'userId', p.user_id,
      'nextAt', floor(extract(epoch from p.next_at) * 1000),
      'sent', p.sent,
      'devices', (select jsonb_agg(jsonb_build_object('user_id', d.user_id, 'endpoint', d.endpoint,
        'keys', jsonb_build_object('p256dh', d.p256dh, 'auth', d.auth))) from public.push_subscriptions d where d.user_id = p.user_id),
      'settings', jsonb_build_object('notifications', s.data -> 'notifications', 'region', s.data -> 'region',
        'weekRotation', s.data -> 'weekRotation', 'schoolFinished', s.data -> 'schoolFinished'),
      'schoolYears', (select jsonb_agg(r.data) from public.school_years r where r.user_id = p.user_id),
      'subjects', (select jsonb_agg(r.data) from public.subjects r where r.user_id = p.user_id),
      'tasks', (select jsonb_agg(r.data) from public.tasks r where r.user_id = p.user_id
        and r.data ->> 'done' is distinct from 'true' and greatest(r.data -> 'dueDate', r.data -> 'studyDeadline') > yesterday),
      'grades', (select jsonb_agg(r.data) from public.grades r where r.user_id = p.user_id and r.data ->> 'isPending' = 'true'),
      'absences', (select jsonb_agg(r.data) from public.absences r where r.user_id = p.user_id and r.data ->> 'status' = 'offen'),
      'lessons', case when s.data #> '{notifications,lessonStart,enabled}' = 'true' then
        (select jsonb_agg(r.data) from public.lessons r where r.user_id = p.user_id) end,
      'lessonChanges', (select jsonb_agg(r.data) from public.lesson_changes r
        where r.user_id = p.user_id and r.data -> 'date' > yesterday)
    ) as planner
    from public.reminder_plans p left join public.user_settings s using (user_id)
    where p.user_id = any (pupils)
  ) page
  -- Nobody has as much open as this. It would stop the reminders of others.
  where pg_column_size(planner) < 1000000);
end $$;

-- After a change in the meantime, the next run looks again from this one on.
create function store_reminder_plans(p_now timestamptz, p_plans jsonb) returns void
language sql security definer set search_path = '' as $$
  update public.reminder_plans p set sent = plan.sent, taken_until = '-infinity',
    next_at = case when p.changed then p_now + interval '1 millisecond' else plan.next_at end
  from jsonb_to_recordset(p_plans) as plan (user_id uuid, next_at timestamptz, sent jsonb)
  where p.user_id = plan.user_id
$$;
grant execute on function take_due_planners, store_reminder_plans to service_role;

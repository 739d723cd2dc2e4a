-- How much may come in a day from one account, from one network without an account, and in all; and
-- jobs that go on when one pupil's data fails.


-- Limits a day for the whole deployment. Operators change `most`: see OPERATING.md.
create table daily_limits (
  what text primary key,
  most int not null,
  used int not null default 0,       -- on `day`
  day date not null default now()
);
alter table daily_limits enable row level security;
insert into daily_limits (what, most) values
  ('feedback', 10000), ('reports', 2000), ('schools', 500),  -- rows
  ('app_events', 50000000),                                  -- bytes
  ('ai', 20000), ('tts', 50000);                             -- requests

-- Counts a use, and answers whether that is still within the limit of whoever it is, and of the whole
-- deployment. Those who have reached their own limit use up nothing of the others'.
create function use_today(p_what text, p_who text, p_most int, p_amount int default 1) returns boolean
language plpgsql security definer set search_path = '' as $$
declare
  today date := now() at time zone 'Europe/Berlin';
  is_left boolean;
begin
  if not public.count_today(concat_ws(' ', p_what, p_who), p_most, p_amount) then return false; end if;
  update public.daily_limits l set day = today, used = case when l.day = today then l.used else 0 end + p_amount
    where l.what = p_what returning l.used <= l.most into is_left;
  return coalesce(is_left, true);
end $$;
grant execute on function use_today to service_role;

-- limit_per_day('200'): new rows of one account. limit_per_day('50', '5000'): also of one network without
-- an account, which may be a whole school.
create or replace function private.limit_per_day() returns trigger
language plpgsql security definer set search_path = '' as $$
declare
  amount int := (select count(*) from added);
  is_account boolean := auth.uid() is not null;
begin
  if amount > 0 and (is_account or tg_nargs > 1) and not public.use_today(tg_table_name,
      case when is_account then auth.uid()::text else private.caller_network() end,
      tg_argv[case when is_account then 0 else 1 end]::int, amount) then
    raise exception 'Für heute ist das genug. Morgen geht es weiter.';
  end if;
  return null;
end $$;

do $$
declare t text; most int;
begin
  for t, most in values ('schools', 20), ('reports', 50), ('calendar_tokens', 50), ('google_tasks_oauth_state', 100),
    ('study_weekly', 1000), ('study_daily', 3000), ('school_periods', 200), ('school_year_requests', 100),
    ('sync_tombstones', 200000)
  loop
    execute format('create trigger daily_limit after insert on %I referencing new table as added
      for each statement execute function private.limit_per_day(%L)', t, most);
  end loop;
end $$;
create trigger daily_limit after insert on feedback referencing new table as added
  for each statement execute function private.limit_per_day('50', '5000');

-- A function registers these, so that the pupil is not the caller.
create function private.limit_devices() returns trigger
language plpgsql security definer set search_path = '' as $$
begin
  if not public.use_today('live_activity_devices', new.user_id::text, 20) then
    raise exception 'Für heute ist das genug. Morgen geht es weiter.';
  end if;
  return null;
end $$;
create trigger daily_limit after insert on live_activity_devices for each row execute function private.limit_devices();

alter table calendar_tokens add constraint short_texts check (length(label) <= 500) not valid;
alter table google_tasks_oauth_state add constraint short_texts check (length(origin) <= 500) not valid;
alter table school_periods add constraint short_texts check (length(concat(id, school_year_id, cohort)) <= 1000) not valid;
alter table sync_tombstones add constraint short_texts check (length(concat(table_name, row_id)) <= 500) not valid;

-- As before, but too many events of a day are dropped.
create or replace function log_app_event(p_level text, p_source text, p_message text, p_meta jsonb) returns void
language plpgsql security definer set search_path = '' as $$
declare
  event public.app_events;
  is_account boolean := auth.uid() is not null;
begin
  event.level := left(p_level, 4000);
  event.source := left(p_source, 4000);
  event.message := left(p_message, 4000);
  event.meta := case when octet_length(p_meta::text) <= 16384 then p_meta end;
  if public.use_today('app_events', case when is_account then auth.uid()::text else private.caller_network() end,
      case when is_account then 1000000 else 20000000 end, octet_length(event::text) + 100) then
    insert into public.app_events (user_id, level, source, message, meta)
    values (auth.uid(), event.level, event.source, event.message, event.meta);
  end if;
end $$;


-- AI. As before, but even what uses no quota has a limit a day.
create or replace function admit_ai_order(p_user uuid, p_feature text, p_is_free boolean)
returns table (refusal text, use_id bigint)
language plpgsql security definer set search_path = '' as $$
begin
  -- One order of a user at a time, else several would take the last use.
  perform pg_advisory_xact_lock(hashtextextended('ai_uses:' || p_user::text, 0));

  refusal := case
    when not exists (select from public.feature_flags f where f.key = 'ki' and f.enabled)
      or exists (select from public.feature_flags f where f.key = p_feature and not f.enabled) then 'switched_off'
    when not exists (select from public.parent_consents c where c.user_id = p_user
      and c.birth_date <= (now() at time zone 'Europe/Berlin')::date - interval '13 years') then 'too_young'
    when not private.social_allowed(p_user) then 'no_consent'
    when not p_is_free and (select q.remaining from private.ai_quota(p_user) q) = 0 then 'used_up'
    when not public.use_today('ai', p_user::text, 400) then 'enough_today'
  end;
  if refusal is null and not p_is_free then
    insert into public.ai_uses (user_id, feature) values (p_user, p_feature) returning id into use_id;
  end if;
  return next;
end $$;


-- Browsers for push. Most devices have one, and it changes now and then: the latest 20 stay.
alter table push_subscriptions add saved_at timestamptz not null default now(),
  add constraint short_texts check (length(concat(endpoint, p256dh, auth)) <= 2500) not valid;

create or replace function save_push_subscription(p_endpoint text, p_p256dh text, p_auth text, p_user_agent text) returns void
language sql security definer set search_path = '' as $$
  insert into public.push_subscriptions values (p_endpoint, auth.uid(), p_p256dh, p_auth, left(p_user_agent, 120))
  on conflict (endpoint) do update set user_id = excluded.user_id, p256dh = excluded.p256dh, auth = excluded.auth,
    user_agent = excluded.user_agent, saved_at = excluded.saved_at;
  delete from public.push_subscriptions where user_id = auth.uid() and endpoint not in (
    select endpoint from public.push_subscriptions where user_id = auth.uid() order by saved_at desc limit 20)
$$;
delete from push_subscriptions s where s.endpoint not in (
  select newest.endpoint from push_subscriptions newest where newest.user_id = s.user_id order by newest.endpoint limit 20);


-- The nightly clean-up

-- When each step last succeeded, and why it did not since.
create table clean_up_steps (
  step text primary key,
  done_at timestamptz,
  failure text
);
alter table clean_up_steps enable row level security;

-- As before, but whoever cannot be let in keeps nobody else out. Answers why, or null.
drop function admit_unanswered();
create function admit_unanswered() returns text language plpgsql security definer set search_path = '' as $$
declare
  waiting record;
  failure text;
begin
  for waiting in
    select p as period, g.id as group_id, r.id
    from public.class_join_requests r
      join public.groups g on g.id = r.group_id
      join public.schools s on s.id = g.school_id and (s.latitude is null or s.longitude is null)
      join public.school_periods p on p.id = r.school_period_id and p.school_id = s.id and not p.archived
    where r.approved is null and r.ignored_by = '{}' and r.created_at < now() - interval '3 days'
      and (select count(distinct m.user_id) from public.school_period_memberships m where m.group_id = g.id) = 1
      and not exists (select from public.group_bans b where (b.user_id, b.group_id) = (r.user_id, g.id))
  loop
    begin
      perform private.add_member(waiting.period, waiting.group_id);
    exception when others then
      failure := format('Request %s: %s', waiting.id, sqlerrm);
    end;
  end loop;
  return failure;
end $$;
grant execute on function admit_unanswered to service_role;

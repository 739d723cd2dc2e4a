-- What one pupil can send to others: words, sizes, dates and numbers a day. All limits lie far above
-- what anybody needs by hand.

-- The same list as in src/data/social/wordFilter.ts.
create function private.blocked_words() returns text[] language sql immutable set search_path = '' as $$
  select array['arsch', 'arschloch', 'bastard', 'bitch', 'fotze', 'hurensohn', 'hure', 'missgeburt', 'nazi', 'schlampe',
    'wichser', 'wixer', 'fuck', 'shit', 'cunt', 'pussy', 'slut', 'kanake', 'nigger', 'nigga']
$$;

-- Whole words only. As in the app, an umlaut ends a word.
create function private.has_blocked_word(t text) returns boolean language sql immutable set search_path = '' as $$
  select t ~* concat('(?<![a-z0-9_])(?:', array_to_string(private.blocked_words(), '|'), ')(?![a-z0-9_])')
$$;


-- Triggers. Their arguments name columns of the table; they run by name, and `social` goes before `words`.

-- cut_texts('title', '500', …)
create function private.cut_texts() returns trigger language plpgsql set search_path = '' as $$
declare sent jsonb := to_jsonb(new); texts jsonb := '{}';
begin
  for i in 0 .. tg_nargs - 1 by 2 loop
    texts := texts || jsonb_build_object(tg_argv[i], left(sent ->> tg_argv[i], tg_argv[i + 1]::int));
  end loop;
  return jsonb_populate_record(new, texts);
end $$;

-- refuse_words('title', …)
create function private.refuse_words() returns trigger language plpgsql set search_path = '' as $$
begin
  if auth.uid() is not null and exists (
      select from unnest(tg_argv) as field where private.has_blocked_word(to_jsonb(new) ->> field)) then
    raise exception 'Das enthält unerlaubte Wörter. Bitte formuliere es anders.';
  end if;
  return new;
end $$;

-- refuse_large('payload', '1000000'): in bytes
create function private.refuse_large() returns trigger language plpgsql set search_path = '' as $$
begin
  if octet_length(to_jsonb(new) ->> tg_argv[0]) > tg_argv[1]::int then
    raise exception 'Das ist zu groß zum Teilen.';
  end if;
  return new;
end $$;


-- Numbers a day

-- internal; the key is a hash, so that it names nobody
create table daily_counts (
  key bytea primary key,
  day date not null,                 -- the latest one on which something was counted
  used int not null
);
create index on daily_counts (day);
alter table daily_counts enable row level security;

-- Counts what has happened, and answers whether that is still allowed today. One statement, so
-- parallel requests cannot share a number.
create function count_today(p_what text, p_most int, p_amount int default 1) returns boolean
language sql security definer set search_path = '' as $$
  insert into public.daily_counts as c
    values (sha256(convert_to(p_what, 'UTF8')), (now() at time zone 'Europe/Berlin')::date, p_amount)
  on conflict (key) do update set day = excluded.day,
    used = case when c.day = excluded.day then c.used else 0 end + excluded.used
  returning used <= p_most
$$;
grant execute on function count_today to service_role;

-- limit_per_day('200'): new rows of one account. After the insert, which tells new rows from those that an upsert changed.
create function private.limit_per_day() returns trigger
language plpgsql security definer set search_path = '' as $$
declare amount int := (select count(*) from added);
begin
  if auth.uid() is not null and amount > 0
      and not public.count_today(concat_ws(' ', tg_table_name, auth.uid()), tg_argv[0]::int, amount) then
    raise exception 'Für heute ist das genug. Morgen geht es weiter.';
  end if;
  return null;
end $$;

do $$
declare t text; most int;
begin
  for t, most in values ('shared_tasks', 200), ('groups', 40), ('friendships', 100), ('social_posts', 30),
    ('social_comments', 500), ('schedule_shares', 50)
  loop
    execute format('create trigger daily_limit after insert on %I referencing new table as added
      for each statement execute function private.limit_per_day(%L)', t, most);
  end loop;
end $$;


-- Shared homework. The app of a classmate must be able to show the dates: these are the last ones that it knows.

update shared_tasks set due_date = null where due_date not between -8640000000000000 and 8640000000000000;
update shared_tasks set created_at = 0 where created_at not between -8640000000000000 and 8640000000000000;
alter table shared_tasks add constraint real_dates check (due_date between -8640000000000000 and 8640000000000000
  and created_at between -8640000000000000 and 8640000000000000);

create trigger cut_texts before insert or update on shared_tasks for each row
  execute function private.cut_texts('title', '500', 'description', '10000', 'subject_name', '200', 'kind', '50', 'school_period_id', '200');
update shared_tasks set title = title where length(concat(title, description, subject_name, kind)) > 500;
create trigger words before insert or update of title, description on shared_tasks for each row
  execute function private.refuse_words('title', 'description');
alter table shared_tasks add constraint short_lists check (length(id) <= 200 and cardinality(blocked_for) <= 5000) not valid;


-- Feed and study status

create trigger cut_texts before insert on social_posts for each row
  execute function private.cut_texts('caption', '5000', 'subject', '200', 'subject_color', '50', 'photo_url', '500');
update social_posts set caption = left(caption, 5000) where length(caption) > 5000;
create trigger words before insert on social_posts for each row execute function private.refuse_words('caption');
create trigger cut_texts before insert on social_comments for each row execute function private.cut_texts('text', '5000');
update social_comments set text = left(text, 5000) where length(text) > 5000;
create trigger words before insert on social_comments for each row execute function private.refuse_words('text');
create trigger cut_texts before insert or update on social_reactions for each row execute function private.cut_texts('emoji', '50');
create trigger cut_texts before insert or update on social_comment_reactions for each row execute function private.cut_texts('emoji', '50');
create trigger cut_texts before insert or update on learning_presence for each row
  execute function private.cut_texts('subject', '200', 'subject_color', '50', 'mode', '50');


-- Profiles, timetables and decks

create or replace function private.cut_display_name() returns trigger language plpgsql set search_path = '' as $$
begin
  new.display_name := case when private.has_blocked_word(new.display_name) then 'Anonym' else left(new.display_name, 100) end;
  return new;
end $$;

update profiles set look = null where octet_length(look::text) > 65536;
create trigger too_large before insert or update on profiles for each row execute function private.refuse_large('look', '65536');
create trigger too_large before insert or update on schedule_shares for each row execute function private.refuse_large('payload', '1000000');
create trigger too_large before insert or update on shared_schedules for each row execute function private.refuse_large('payload', '1000000');
create trigger too_large before insert on deck_shares for each row execute function private.refuse_large('payload', '1000000');
create trigger cut_texts before insert on deck_shares for each row
  execute function private.cut_texts('sender_name', '100', 'deck_name', '200');

-- The receiver's app reads all decks that wait there at once.
create or replace function private.require_friend() returns trigger
language plpgsql security definer set search_path = '' as $$
begin
  if auth.uid() is null then return new; end if;
  if not private.friends(auth.uid(), new.recipient_id) then raise exception 'Ihr seid nicht befreundet.'; end if;
  if not public.count_today(concat_ws(' ', 'deck', auth.uid(), new.recipient_id), 20) then
    raise exception 'Für heute ist das genug. Morgen geht es weiter.';
  end if;
  return new;
end $$;


-- Courses. One that continues an older course keeps its name.
create trigger words before insert on groups for each row when (new.continued_from is null)
  execute function private.refuse_words('name', 'subject_name', 'course_type', 'teacher_name', 'course_number');


-- Timetable codes are short: whoever guesses runs out of tries, an account sooner than a whole school without one.
create or replace function redeem_schedule_share(p_code text)
returns table (code text, owner_user_id uuid, payload jsonb, expires_at timestamptz)
language plpgsql security definer set search_path = '' as $$
declare
  headers json := nullif(current_setting('request.headers', true), '');
  address text := coalesce(headers ->> 'cf-connecting-ip', split_part(headers ->> 'x-forwarded-for', ',', 1));
  who text := concat_ws(' ', 'code', coalesce(auth.uid()::text, address));
  most int := case when auth.uid() is null then 100 else 20 end;
begin
  -- Booked before the look, so that parallel tries count too.
  if not public.count_today(who, most) then
    raise exception 'Zu viele falsche Codes. Bitte versuch es morgen wieder.';
  end if;
  return query select s.code, s.owner_user_id, s.payload, s.expires_at from public.schedule_shares s
    where s.code = p_code and s.expires_at > now() and private.social_allowed(s.owner_user_id);
  if found then perform public.count_today(who, most, -1); end if;
end $$;


-- Notifications: of most events, a pupil hears fifty times a day from the same sender.
create or replace function social_event_devices(p_actor_id uuid, p_event text, p_event_id text)
returns table (user_id uuid, endpoint text, detail text, notifications jsonb)
language sql security definer set search_path = '' as $$
  with concerned as materialized (
    select distinct * from private.concerned_by(p_actor_id, p_event, p_event_id) c
    where c.user_id <> p_actor_id and case p_event when 'class_join_request' then not private.blocked(p_actor_id, c.user_id)
      else private.connected(p_actor_id, c.user_id) end),
  told as materialized (
    select * from concerned c where public.count_today(concat_ws(' ', p_event, p_actor_id, c.user_id),
      case when p_event in ('friend_request', 'class_join_request') then 2 else 50 end))
  select c.user_id, device.endpoint, c.detail, settings.data -> 'notifications'
  from told c join public.push_subscriptions device on device.user_id = c.user_id
    left join public.user_settings settings on settings.user_id = c.user_id
$$;

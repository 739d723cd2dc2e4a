-- Limits on what clients write: friend requests, names, dates, sizes, paths and mails.

-- Runs before row security, so it must not answer for a forged row whether two others block each other.
create function private.require_connected() returns trigger
language plpgsql security definer set search_path = '' as $$
begin
  if new.requester = auth.uid() and not private.connected(new.requester, new.addressee) then
    raise exception 'Diese Anfrage ist nicht möglich.';
  end if;
  return new;
end $$;
-- Triggers run by name: `social` comes first and tells a pupil about the own missing consent.
create or replace trigger unblocked before insert on friendships for each row execute function private.require_connected();
drop function private.refuse_blocked;

create function private.cut_display_name() returns trigger language plpgsql set search_path = '' as $$
begin
  new.display_name := left(new.display_name, 100);
  return new;
end $$;
do $$
declare t text;
begin
  foreach t in array array['profiles', 'study_weekly', 'study_daily']
  loop
    execute format('create trigger cut_name before insert or update on %I for each row execute function private.cut_display_name()', t);
    execute format('update %I set display_name = display_name where length(display_name) > 100', t);
  end loop;
end $$;

-- Only the app knows the address of the bucket, and shows no picture from elsewhere.
update profiles set avatar_url = null where avatar_url !~ '^https?://' or length(avatar_url) > 500;
alter table profiles add check (avatar_url ~ '^https?://' and length(avatar_url) <= 500);

create function private.stamp_creation() returns trigger language plpgsql set search_path = '' as $$
begin
  if auth.uid() is not null then new.created_at := now(); end if;
  return new;
end $$;
create trigger stamp before insert on social_posts for each row execute function private.stamp_creation();
create trigger stamp before insert on social_comments for each row execute function private.stamp_creation();
update social_posts set created_at = now() where created_at > now();
update social_comments set created_at = now() where created_at > now();

create or replace function log_app_event(p_level text, p_source text, p_message text, p_meta jsonb) returns void
language sql security definer set search_path = '' as $$
  insert into public.app_events (user_id, level, source, message, meta)
  values (auth.uid(), left(p_level, 4000), left(p_source, 4000), left(p_message, 4000),
    case when octet_length(p_meta::text) <= 16384 then p_meta end)
$$;

create or replace function record_user_login(p_event_type text, p_client_info jsonb) returns void
language sql security definer set search_path = '' as $$
  select public.log_app_event('info', p_event_type, '', p_client_info)
$$;

alter table feedback add constraint feedback_sender_length
  check (length(email) <= 200 and length(name) <= 200 and length(school) <= 200) not valid;

create or replace function private.may_write_file(bucket text, path text) returns boolean
language sql stable security definer set search_path = '' as $$
  select bucket in ('avatars', 'photos', 'social-photos') and path ~ ('^' || auth.uid()::text || '/[^/]+$')
$$;

-- internal: how many mails an account sent to parents on its latest day
create table parent_mail_counts (
  user_id uuid primary key references auth.users on delete cascade,
  day date not null,
  sent int not null
);
alter table parent_mail_counts enable row level security;

-- Counts a mail and answers its number today. One statement, so parallel requests cannot share a number.
create function count_parent_mail(p_user_id uuid) returns int
language sql security definer set search_path = '' as $$
  insert into public.parent_mail_counts as c values (p_user_id, (now() at time zone 'Europe/Berlin')::date, 1)
  on conflict (user_id) do update set day = excluded.day, sent = case when c.day = excluded.day then c.sent + 1 else 1 end
  returning sent
$$;
grant execute on function count_parent_mail to service_role;

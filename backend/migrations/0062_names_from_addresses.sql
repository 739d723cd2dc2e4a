-- Who had entered no name was shown to others with the first part of the e-mail address.

set local lock_timeout = '5s';
do $$ begin lock table deck_shares, profiles, study_daily, study_weekly, user_blocks in access exclusive mode; end $$;

-- The name that earlier versions of the app took from a pupil's address, and the one to show instead. Whoever has
-- chosen just this name has it in the settings, and is not listed.
create view private.address_names as
  select u.id as user_id, split_part(u.email, '@', 1) as address_name, coalesce(entered.name, 'Anonym') as name
  from auth.users u left join public.user_settings s on s.user_id = u.id,
    lateral (select nullif(trim(s.data ->> 'name'), '') as name) entered
  where entered.name is distinct from split_part(u.email, '@', 1);

update profiles p set display_name = n.name
from private.address_names n where (p.user_id, p.display_name) = (n.user_id, n.address_name);

update study_daily d set display_name = p.display_name
from private.address_names n join profiles p using (user_id) where (d.user_id, d.display_name) = (n.user_id, n.address_name);
update study_weekly w set display_name = p.display_name
from private.address_names n join profiles p using (user_id) where (w.user_id, w.display_name) = (n.user_id, n.address_name);
update user_blocks b set blocked_name = p.display_name
from private.address_names n join profiles p using (user_id) where (b.blocked_user_id, b.blocked_name) = (n.user_id, n.address_name);
update deck_shares d set sender_name = p.display_name
from private.address_names n join profiles p using (user_id) where (d.sender_id, d.sender_name) = (n.user_id, n.address_name);
update deck_shares d set payload = payload - 'authorName'
from private.address_names n where (d.sender_id, d.payload ->> 'authorName') = (n.user_id, n.address_name);

-- Devices with an earlier version go on sending such names, but only with a new profile or a deck.
create function private.replace_address_name() returns trigger
language plpgsql security definer set search_path = '' as $$
begin
  new.display_name := coalesce((select n.name from private.address_names n
    where (n.user_id, n.address_name) = (new.user_id, new.display_name)), new.display_name);
  return new;
end $$;
create trigger address_name before insert on profiles for each row execute function private.replace_address_name();

create function private.remove_address_name() returns trigger
language plpgsql security definer set search_path = '' as $$
begin
  if exists (select from private.address_names n
      where (n.user_id, n.address_name) = (new.sender_id, new.payload ->> 'authorName')) then
    new.payload := new.payload - 'authorName';
  end if;
  return new;
end $$;
create trigger address_name before insert on deck_shares for each row execute function private.remove_address_name();

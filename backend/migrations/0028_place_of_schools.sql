-- Without a place, nobody can check whether a pupil is at the school, so an approved school has one.
-- Schools that were approved before stay as they are.

create function private.require_school_place() returns trigger language plpgsql set search_path = '' as $$
begin
  if new.approved and (new.latitude is null or new.longitude is null) then
    raise exception 'Eine Schule ohne latitude und longitude kann nicht freigegeben werden.';
  end if;
  return new;
end $$;

create trigger place_is_known before insert or update of approved on schools
  for each row execute function private.require_school_place();

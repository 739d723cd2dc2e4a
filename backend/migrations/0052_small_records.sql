-- Even an empty record takes about 170 bytes in the database. Uncounted, an account could hold millions of
-- them, and a run of the reminders would break off while it sums their sizes.

-- As before, but `size` is what the record takes, not only the length of `data`.
create or replace function private.limit_record() returns trigger language plpgsql set search_path = '' as $$
declare length int := octet_length(new.data::text); stored_length int;
begin
  new.size := length + octet_length(new.id) + 200;
  if length > tg_argv[0]::int and auth.uid() is not null then
    execute format('select octet_length(data::text) from %s where id = $1', tg_relid::regclass) into stored_length using new.id;
    if length > coalesce(stored_length, 0) then return null; end if;
  end if;
  return new;
end $$;

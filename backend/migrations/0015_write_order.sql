-- One user's writes to the record tables and the tombstones take turns. Side by side, a row
-- survived next to its newer tombstone, and two batches in opposite order deadlocked.

-- Held until the transaction ends. A procedure that writes another user's records calls it itself.
create function private.lock_records(u uuid) returns void language sql set search_path = '' as $$
  select pg_advisory_xact_lock(hashtextextended(u::text, 0))
$$;

create function private.take_turns() returns trigger language plpgsql set search_path = '' as $$
begin
  perform private.lock_records(auth.uid());
  return null;
end $$;

do $$
declare t regclass;
begin
  for t in select tgrelid from pg_trigger where tgname = 'keep_newer' union select 'sync_tombstones'::regclass
  loop
    execute format('create trigger take_turns before insert or update or delete on %s
      for each statement execute function private.take_turns()', t);
  end loop;
end $$;

-- As before, but for tombstones of any age.
create or replace function private.keep_newer_copy() returns trigger language plpgsql set search_path = '' as $$
begin
  if tg_op = 'UPDATE' then
    if private.changed_at(new.data) < private.changed_at(old.data) then return null; end if;
  elsif exists (select from public.sync_tombstones d where d.user_id = new.user_id
      and d.table_name = tg_table_name and d.row_id = new.id and d.deleted_at >= private.changed_at(new.data)) then
    -- The writer still holds the record, so its next delta names the deletion again, as a full pull would.
    update public.sync_tombstones d set server_updated_at = clock_timestamp()
    where d.user_id = new.user_id and d.table_name = tg_table_name and d.row_id = new.id;
    return null;
  end if;
  return new;
end $$;

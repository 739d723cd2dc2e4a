-- A deletion takes two requests, the row and then its tombstone, and other devices write meanwhile.

-- A copy that arrived between the two goes with the tombstone.
create function private.delete_beaten_copy() returns trigger language plpgsql set search_path = '' as $$
declare records regclass := to_regclass(format('public.%I', new.table_name));
begin
  -- The client names the table: only a record table will do.
  if exists (select from pg_catalog.pg_trigger where tgrelid = records and tgname = 'keep_newer') then
    execute format('delete from %s where id = $1 and user_id = $2 and private.changed_at(data) <= $3', records)
      using new.row_id, new.user_id, new.deleted_at;
  end if;
  return null;
end $$;
create trigger delete_beaten after insert or update of deleted_at on sync_tombstones
  for each row execute function private.delete_beaten_copy();

create or replace function private.keep_newer_copy() returns trigger language plpgsql set search_path = '' as $$
begin
  if tg_op = 'UPDATE' then
    if private.changed_at(new.data) < private.changed_at(old.data) then return null; end if;
  elsif exists (select from public.sync_tombstones d where d.user_id = new.user_id
      and d.table_name = tg_table_name and d.row_id = new.id and d.deleted_at >= private.changed_at(new.data)) then
    -- The writer still holds the record, so its next delta names the deletion again, as a full pull would.
    update public.sync_tombstones d set server_updated_at = clock_timestamp()
    where d.user_id = new.user_id and d.table_name = tg_table_name and d.row_id = new.id
      and d.deleted_at >= extract(epoch from now() - interval '60 days') * 1000;
    return null;
  end if;
  return new;
end $$;

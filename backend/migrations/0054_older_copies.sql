-- As before, but an older copy does not count: the account may have been emptied since, and filled again by a device
-- that lacked the latest changes. Without times, as from the former release, any copy counts.
drop function account_has_records(uuid, text[]);
create function account_has_records(p_user_id uuid, p_ids text[], p_changed_at numeric[] default null) returns boolean
language plpgsql stable security definer set search_path = '' as $$
declare
  record_table regclass;
  held text[] := '{}';
begin
  if not exists (select from auth.users u where u.id = p_user_id) then return null; end if;
  for record_table in select t.tgrelid from pg_catalog.pg_trigger t where t.tgname = 'keep_newer' loop
    execute format('select $1 || array(select r.id from %s r join unnest($2, $3) sent (id, changed_at) using (id)
      where r.user_id = $4 and private.changed_at(r.data) >= coalesce(sent.changed_at, 0))', record_table)
      into held using held, p_ids, p_changed_at, p_user_id;
  end loop;
  return not exists (select unnest(p_ids) except select unnest(held)
    except select d.row_id from public.sync_tombstones d where d.user_id = p_user_id);
end $$;
grant execute on function account_has_records to authenticated;

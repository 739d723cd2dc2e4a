-- Another pupil signs in on a shared device, and the planner there is to be removed from it: null when
-- its owner's account was deleted, true when that account has each of these records, or has deleted it.
-- Only who holds the records knows their ids.
create function account_has_records(p_user_id uuid, p_ids text[]) returns boolean
language plpgsql stable security definer set search_path = '' as $$
declare
  record_table regclass;
  missing text[] := p_ids;
begin
  if not exists (select from auth.users u where u.id = p_user_id) then return null; end if;
  for record_table in select t.tgrelid from pg_catalog.pg_trigger t where t.tgname = 'keep_newer' loop
    execute format('select array(select unnest($1) except select id from %s where user_id = $2)', record_table)
      into missing using missing, p_user_id;
  end loop;
  return not exists (select unnest(missing) except select d.row_id from public.sync_tombstones d where d.user_id = p_user_id);
end $$;
grant execute on function account_has_records to authenticated;

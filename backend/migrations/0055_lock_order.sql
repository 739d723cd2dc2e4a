-- account_state reads many tables, and a migration changes some of them. Each would wait for the other
-- for ever if they didn't take their locks in the same order: that of the names.

-- Reads no rows, but the locks stay until the transaction ends.
create function private.lock_account() returns void
language plpgsql stable security definer set search_path = '' as $$
begin
  execute (
    select string_agg(format('select from public.%I where false', c.relname), ' union all ' order by c.relname)
    from pg_class c
    where c.relnamespace = 'public'::regnamespace and (
      c.relname in ('google_tasks_connections', 'school_periods', 'school_selections', 'sync_tombstones', 'user_settings')
      or exists (select from pg_trigger t where t.tgrelid = c.oid and t.tgname = 'keep_newer')));
end $$;

create or replace function account_state() returns jsonb language plpgsql stable set search_path = '' as $$
declare record_table text; state jsonb; tables jsonb := '{}';
begin
  perform private.lock_account();
  for record_table in select c.relname from pg_class c join pg_trigger t on t.tgrelid = c.oid where t.tgname = 'keep_newer' loop
    execute format($query$
      select jsonb_build_object(
        'digest', encode(sha256(convert_to(string_agg(r.id || ' ' || r.changed_at, ',' order by r.id collate "C"), 'UTF8')), 'hex'),
        'changed_at', greatest(max(r.server_updated_at), (select max(d.server_updated_at) from public.sync_tombstones d
          where d.user_id = auth.uid() and d.table_name = %1$L)))
      from (
        select id, server_updated_at, case jsonb_typeof(data -> 'updatedAt') when 'number' then (data ->> 'updatedAt')::numeric else 0 end as changed_at
        from public.%1$I where user_id = (select auth.uid()) offset 0) r
      where not exists (select from public.sync_tombstones d
        where d.user_id = (select auth.uid()) and d.table_name = %1$L and d.row_id = r.id and d.deleted_at >= r.changed_at)
    $query$, record_table) into state;
    tables := tables || jsonb_build_object(record_table, state);
  end loop;
  return jsonb_build_object(
    'tables', tables,
    'settings', (select jsonb_build_object('updated_at', s.updated_at, 'server_updated_at', s.server_updated_at)
      from public.user_settings s where s.user_id = auth.uid()),
    'school', private.school_state(),
    'has_google_tasks', exists (select from public.google_tasks_connections g where g.user_id = auth.uid()));
end $$;

-- As before, an account holds 300 MB of records. But to sum a large planner takes long, so it is done only
-- for those who have written over 20 MB in a day, which nobody does by hand.
create or replace function private.require_room() returns trigger
language plpgsql security definer set search_path = '' as $$
declare amount int := (select sum(size) from written);
begin
  if auth.uid() is null or amount is null then return null; end if;
  if not public.count_today(concat_ws(' ', 'records', auth.uid()), 20000000, amount)
      and (select sum(r.size) from private.record_sizes r where r.user_id = auth.uid()) > 300000000 then
    raise exception 'Dein Konto ist voll.';
  end if;
  return null;
end $$;

do $$
declare t text; event text;
begin
  for t in select tgrelid::regclass from pg_trigger where tgname = 'keep_newer'
  loop
    execute format('drop trigger room on %I', t);
    foreach event in array '{insert, update}'::text[] loop
      execute format('create trigger room_after_%1$s after %1$s on %2$I referencing new table as written
        for each statement execute function private.require_room()', event, t);
    end loop;
  end loop;
end $$;


-- For operators (`npm run pupil`): everything that is stored about a pupil, as rows by table, without
-- secrets and without the names of those who have reported or blocked the pupil. Feedback belongs to no
-- account: it is found by its address, or without one by the name and school in the settings.
create function pupil_data(p_email text) returns json
language plpgsql stable security definer set search_path = '' as $$
declare
  pupil auth.users;
  named record;
  list json;
  lists text[] := '{}';
begin
  select * into pupil from auth.users u where u.email = lower(p_email);
  for named in
    select t.relname, a.attname, concat_ws('.', t.relname, nullif(a.attname, 'user_id')) as title
    from pg_catalog.pg_constraint k join pg_catalog.pg_class t on t.oid = k.conrelid
      join pg_catalog.pg_attribute a on a.attrelid = t.oid and a.attnum = k.conkey[1]
    where k.contype = 'f' and k.confrelid = 'auth.users'::regclass and t.relnamespace = 'public'::regnamespace
      and a.attname <> 'blocked_user_id'
    order by title
  loop
    execute format('select json_agg(to_jsonb(r) - $1) from public.%I r where %I = $2', named.relname, named.attname)
      into list using '{access_token, refresh_token, token, token_hash, p256dh, auth, push_to_start_token, reporter_id, ignored_by}'::text[], pupil.id;
    lists := lists || format('%s: %s', to_json(named.title), coalesce(list, '[]'));
  end loop;
  select json_agg(f) into list from public.feedback f left join public.user_settings s on s.user_id = pupil.id
    where lower(f.email) = lower(p_email)
      or f.email is null and (f.name, f.school) = (s.data ->> 'name', s.data ->> 'school');
  return format('{"id": %s, "email": %s, "created_at": %s, "feedback": %s, %s}', coalesce(to_json(pupil.id), 'null'),
    to_json(p_email), coalesce(to_jsonb(pupil) -> 'created_at', 'null'), coalesce(list, '[]'), array_to_string(lists, ', '));
end $$;
grant execute on function pupil_data to service_role;

-- As before, but an export holds nothing that others wrote about the pupil to the operators, and no copy of what
-- the pupil has reported.
create or replace function pupil_data(p_email text) returns json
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
    execute format('select json_agg((to_jsonb(r) - $1) #- $3) from public.%I r where %I = $2', named.relname, named.attname)
      into list using '{access_token, refresh_token, token, token_hash, p256dh, auth, push_to_start_token, reporter_id, ignored_by}'::text[], pupil.id,
        case named.title when 'reports.reported_user_id' then '{details, reason}' when 'reports.reporter_id' then '{details, text}' else '{}' end::text[];
    lists := lists || format('%s: %s', to_json(named.title), coalesce(list, '[]'));
  end loop;
  select json_agg(f) into list from public.feedback f left join public.user_settings s on s.user_id = pupil.id
    where lower(f.email) = lower(p_email)
      or f.email is null and (f.name, f.school) = (s.data ->> 'name', s.data ->> 'school');
  return format('{"id": %s, "email": %s, "created_at": %s, "feedback": %s, %s}', coalesce(to_json(pupil.id), 'null'),
    to_json(p_email), coalesce(to_jsonb(pupil) -> 'created_at', 'null'), coalesce(list, '[]'), array_to_string(lists, ', '));
end $$;

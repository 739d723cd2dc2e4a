-- Members can wipe away a request to join their class. As before, but whoever asks again on another day is
-- shown to them again; until now, nobody heard of it.
create or replace function private.request_admission(period public.school_periods, p_class_name text) returns uuid
language plpgsql set search_path = '' as $$
declare class_id uuid; request_id uuid;
begin
  select g.id into class_id from private.groups_for(period) g where g.kind = 'klasse' and g.name = p_class_name
    and exists (select from public.school_period_memberships m where m.group_id = g.id and m.user_id <> period.user_id);
  if not found then raise exception 'In dieser Klasse ist noch niemand, der dich hereinlassen kann.'; end if;
  perform private.refuse_banned(period.user_id, class_id);
  insert into public.class_join_requests as r (group_id, school_period_id, user_id) values (class_id, period.id, period.user_id)
  on conflict (group_id, user_id) where approved is null do update set school_period_id = excluded.school_period_id,
    ignored_by = case when r.created_at < now() - interval '1 day' then '{}' else r.ignored_by end,
    created_at = case when r.created_at < now() - interval '1 day' and r.ignored_by <> '{}' then now() else r.created_at end
  returning id into request_id;
  return request_id;
end $$;

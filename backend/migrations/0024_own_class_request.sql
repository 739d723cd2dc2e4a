-- The class that the caller has asked to be let into, so that the app can say so until it is answered.
create function my_class_request(p_school_period_id text) returns text
language sql stable security definer set search_path = '' as $$
  select g.name from public.class_join_requests r join public.groups g on g.id = r.group_id
  where r.user_id = auth.uid() and r.school_period_id = p_school_period_id and r.approved is null
  order by r.created_at desc limit 1
$$;
grant execute on function my_class_request to authenticated;

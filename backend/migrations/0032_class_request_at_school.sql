-- Leaves out a request at a school that the pupil has left, because its members no longer see it.
create or replace function my_class_request(p_school_period_id text) returns text
language sql stable security definer set search_path = '' as $$
  select g.name from public.class_join_requests r join public.groups g on g.id = r.group_id
    join public.school_periods p on p.id = r.school_period_id and p.school_id = g.school_id
  where r.user_id = auth.uid() and r.school_period_id = p_school_period_id and r.approved is null
  order by r.created_at desc limit 1
$$;

-- Whoever has switched notifications off cannot be nudged, though a browser is still subscribed.
create or replace function friends_with_push() returns table (user_id uuid)
language sql stable security definer set search_path = '' as $$
  select distinct device.user_id
  from public.push_subscriptions device left join public.user_settings settings on settings.user_id = device.user_id
  where device.user_id = any ((select private.friends_of(auth.uid()))::uuid[])
    and settings.data -> 'notifications' -> 'enabled' is distinct from 'false'
$$;

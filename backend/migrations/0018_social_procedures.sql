-- Friend codes, reports, push subscriptions, and who is notified of what.

create function find_user_by_friend_code(p_code text) returns table (user_id uuid, display_name text, avatar_url text)
language plpgsql stable security definer set search_path = '' as $$
begin
  if not private.social_allowed(auth.uid()) then
    raise exception 'Dafür müssen deine Eltern erst zustimmen.' using errcode = '42501';
  end if;
  return query select p.user_id, p.display_name, p.avatar_url from public.profiles p
    where p.friend_code = p_code and private.connected(auth.uid(), p.user_id);
end $$;

-- Keeps a copy of the text, since its author may delete it.
create function report_social_content(p_post_id uuid, p_comment_id uuid, p_reason text) returns void
language plpgsql security definer set search_path = '' as $$
begin
  insert into public.reports (reporter_id, kind, reported_user_id, details)
  select auth.uid(), 'content', author,
    jsonb_build_object('postId', p_post_id, 'commentId', p_comment_id, 'reason', left(p_reason, 2000), 'text', content)
  from (
    select s.user_id, s.caption from public.social_posts s
      where p_comment_id is null and s.id = p_post_id and private.sees_post(auth.uid(), s.id)
    union all select c.user_id, c.text from public.social_comments c
      where c.id = p_comment_id and c.post_id = p_post_id and private.sees_comment(auth.uid(), c.id)
  ) reported (author, content);
  if not found then raise exception 'Dieser Beitrag ist nicht mehr da.'; end if;
end $$;

-- A browser belongs to the user who switched notifications on last.
create function save_push_subscription(p_endpoint text, p_p256dh text, p_auth text, p_user_agent text) returns void
language sql security definer set search_path = '' as $$
  insert into public.push_subscriptions values (p_endpoint, auth.uid(), p_p256dh, p_auth, left(p_user_agent, 120))
  on conflict (endpoint) do update
    set user_id = excluded.user_id, p256dh = excluded.p256dh, auth = excluded.auth, user_agent = excluded.user_agent
$$;

create function friends_with_push() returns table (user_id uuid)
language sql stable security definer set search_path = '' as $$
  select distinct s.user_id from public.push_subscriptions s where s.user_id = any ((select private.friends_of(auth.uid()))::uuid[])
$$;

grant execute on function find_user_by_friend_code, report_social_content, save_push_subscription, friends_with_push
  to authenticated;


-- For the functions `nudge` and `social-notify`

create function are_friends(p_user_id uuid, p_other_id uuid) returns boolean
language sql stable security definer set search_path = '' as $$
  select private.friends(p_user_id, p_other_id)
$$;

-- Marks a shared task as announced, and answers those who may see it: the first time only.
create function private.announce_task(actor uuid, task_id text) returns table (user_id uuid, detail text)
language sql set search_path = '' as $$
  with task as (update public.shared_tasks t set announced = true
    where t.id = task_id and t.owner_user_id = actor and not t.announced returning t.*)
  select reader, concat_ws(': ', t.subject_name, t.title)
  from task t, unnest(case when t.group_id is null then private.friends_of(actor)
    else array(select m.user_id from public.school_period_memberships m where m.group_id = t.group_id) end) reader
  where reader <> all (t.blocked_for)
$$;

-- Whom an event concerns, with a text about it; nobody unless the actor really did it.
create function private.concerned_by(actor uuid, event text, event_id text) returns table (user_id uuid, detail text)
language plpgsql set search_path = '' as $$
begin
  case event
    when 'friend_request' then return query select f.addressee, null from public.friendships f
      where f.id = event_id::uuid and f.requester = actor and f.status = 'pending';
    when 'friend_accept' then return query select f.requester, null from public.friendships f
      where f.id = event_id::uuid and f.addressee = actor and f.status = 'accepted';
    when 'post' then return query select a.user_id, s.caption
      from public.social_posts s join public.social_post_audience a on a.post_id = s.id
      where s.id = event_id::uuid and s.user_id = actor;
    when 'reaction' then return query select s.user_id, r.emoji
      from public.social_reactions r join public.social_posts s on s.id = r.post_id
      where r.post_id = event_id::uuid and r.user_id = actor;
    when 'comment' then return query select author, c.text
      from public.social_comments c join public.social_posts s on s.id = c.post_id
        left join public.social_comments parent on parent.id = c.parent_id, unnest(array[s.user_id, parent.user_id]) author
      where c.id = event_id::uuid and c.user_id = actor and private.sees_post(author, s.id);
    when 'comment_reaction' then return query select c.user_id, r.emoji
      from public.social_comment_reactions r join public.social_comments c on c.id = r.comment_id
      where r.comment_id = event_id::uuid and r.user_id = actor and private.sees_post(c.user_id, c.post_id);
    when 'shared_task' then return query select * from private.announce_task(actor, event_id);
    when 'class_join_request' then return query select m.user_id, g.name
      from public.class_join_requests r join public.groups g on g.id = r.group_id
        join public.school_period_memberships m on m.group_id = g.id
      where r.id = event_id::uuid and r.user_id = actor and r.approved is null;
  end case;
exception when invalid_text_representation then
  return;
end $$;

-- One row for each device to notify. A pupil without consent may ask for admission all the same.
create function social_event_devices(p_actor_id uuid, p_event text, p_event_id text)
returns table (user_id uuid, endpoint text, detail text, notifications jsonb)
language sql security definer set search_path = '' as $$
  select c.user_id, device.endpoint, c.detail, settings.data -> 'notifications'
  from (select distinct * from private.concerned_by(p_actor_id, p_event, p_event_id)) c
    join public.push_subscriptions device on device.user_id = c.user_id
    left join public.user_settings settings on settings.user_id = c.user_id
  where c.user_id <> p_actor_id and case p_event when 'class_join_request' then not private.blocked(p_actor_id, c.user_id)
    else private.connected(p_actor_id, c.user_id) end
$$;

grant execute on function are_friends, social_event_devices to service_role;

-- Nobody sees a pupil whose parents have not agreed, a friend's posts go with the friendship, and an invitation that is
-- refused changes nothing.
set check_function_bodies = off;

create or replace function join_schools(p_from uuid, p_into uuid) returns void
language plpgsql security definer set search_path = '' as $$
declare double record;
begin
  if p_from = p_into or (select count(*) from (select from public.schools where id in (p_from, p_into) for update) s) < 2 then
    raise exception 'These are not two schools.';
  end if;
  if (select a.approved and not b.approved from public.schools a, public.schools b where a.id = p_from and b.id = p_into) then
    raise exception 'The first school is checked and would be deleted. Swap the two.';
  end if;
  perform private.end_provisional_members(p_from);

  for double in
    select distinct on (a.id) a.id as from_id, b.id as into_id from public.groups a join public.groups b
      on (b.kind, b.cohort, b.grade_level) is not distinct from (a.kind, a.cohort, a.grade_level)
      and case when a.kind = 'klasse' then b.name = a.name
        else (b.subject_name, b.course_type, lower(b.teacher_name), b.course_number)
          is not distinct from (a.subject_name, a.course_type, lower(a.teacher_name), a.course_number) end
    where a.school_id = p_from and b.school_id = p_into and b.approved and not b.archived
    order by a.id, b.id
  loop
    update public.user_settings s
      set data = replace(s.data::text, double.from_id::text, double.into_id::text)::jsonb,
        updated_at = s.updated_at + interval '1 millisecond'
      where s.data::text like '%' || double.from_id || '%' and s.user_id in (
        select m.user_id from public.school_period_memberships m where m.group_id = double.from_id
        union select f.user_id from public.former_memberships f where f.group_id = double.from_id);
    insert into public.group_bans select b.user_id, double.into_id from public.group_bans b
      where b.group_id = double.from_id on conflict do nothing;
    delete from public.school_period_memberships m where m.group_id in (double.from_id, double.into_id) and (
      exists (select from public.group_bans b where (b.user_id, b.group_id) = (m.user_id, double.into_id))
      or m.group_id = double.from_id and exists (select from public.school_period_memberships other
        where (other.school_period_id, other.group_id) = (m.school_period_id, double.into_id)));
    delete from public.former_memberships m where m.group_id = double.from_id and exists (
      select from public.former_memberships other
      where (other.school_period_id, other.group_id) = (m.school_period_id, double.into_id));
    update public.school_period_memberships set group_id = double.into_id where group_id = double.from_id;
    update public.former_memberships set group_id = double.into_id where group_id = double.from_id;
    update public.shared_tasks set group_id = double.into_id where group_id = double.from_id;
    update public.class_join_requests r set group_id = double.into_id
      where r.group_id = double.from_id and not exists (select from public.class_join_requests other
        where (other.group_id, other.user_id) = (double.into_id, r.user_id));
    update public.joined_groups set group_id = double.into_id where group_id = double.from_id;
    insert into public.joined_groups values (double.from_id, double.into_id);
    delete from public.groups where id = double.from_id;
  end loop;

  update public.groups set school_id = p_into where school_id = p_from;
  update public.school_periods set school_id = p_into, updated_at = now() where school_id = p_from;
  perform private.rename_school_in_settings(a.id, a.name, b.name)
    from public.schools a, public.schools b where a.id = p_from and b.id = p_into;
  update public.user_settings s
    set data = jsonb_set(s.data, '{mySchoolId}', to_jsonb(p_into)), updated_at = s.updated_at + interval '1 millisecond'
    where s.data ->> 'mySchoolId' = p_from::text;
  delete from public.schools where id = p_from;
end $$;

create or replace function private.add_member(period public.school_periods, p_group_id uuid) returns void
language plpgsql set search_path = '' as $$
declare joined public.groups;
begin
  perform private.refuse_banned(period.user_id, p_group_id);
  select * into joined from public.groups g where g.id = p_group_id;
  if joined.kind = 'klasse' then
    delete from public.school_period_memberships m using public.groups g
      where m.user_id = period.user_id and g.id = m.group_id and g.kind = 'klasse' and g.id <> p_group_id
        and (m.school_period_id = period.id or g.cohort = joined.cohort);
    delete from public.class_join_requests r using public.groups g
      where r.user_id = period.user_id and r.approved is null and g.id = r.group_id
        and (r.school_period_id = period.id or g.cohort = joined.cohort);
  end if;
  insert into public.school_period_memberships (school_period_id, group_id, user_id, is_provisional, joined_at)
    values (period.id, p_group_id, period.user_id, not private.is_placed(joined.school_id), coalesce(
      (select f.joined_at from public.former_memberships f where (f.school_period_id, f.group_id) = (period.id, p_group_id)), now()))
    on conflict do nothing;

  if not private.is_placed(joined.school_id) then return; end if;
  with former as (
    delete from public.former_memberships f using public.groups g
      where f.school_period_id = period.id and g.id = f.group_id and (joined.kind = 'klasse' or g.grade_level >= 11)
      returning f.*, g.kind, g.school_id)
  insert into public.school_period_memberships (school_period_id, group_id, user_id, joined_at)
    select f.school_period_id, f.group_id, f.user_id, f.joined_at from former f
    where f.kind = 'kurs' and f.school_id = joined.school_id
      and not exists (select from public.group_bans b where (b.user_id, b.group_id) = (f.user_id, f.group_id))
    on conflict do nothing;
end $$;

create or replace function private.may_admit(u uuid, request public.class_join_requests) returns boolean
language sql stable set search_path = '' as $$
  select request.user_id <> u and private.in_group(u, request.group_id) and private.social_allowed(request.user_id)
    and (private.friends(u, request.user_id)
      or private.is_placed((select g.school_id from public.groups g where g.id = request.group_id)))
$$;

create or replace function enter_class_at_school(
  p_school_period_id text, p_school_id uuid, p_grade_level int, p_letter text, p_lat float8, p_lon float8, p_asks boolean
) returns jsonb language plpgsql security definer set search_path = '' as $$
declare
  changed private.period_row := public.change_school_for_period(p_school_period_id, p_school_id);
  period public.school_periods := private.period_at_school(auth.uid(), p_school_period_id, p_school_id);
  request_id uuid;
begin
  if p_asks then
    request_id := private.request_admission(period, private.class_name(private.school_type(period), p_grade_level, p_letter));
  else
    perform public.join_or_create_class_for_period(period.id, p_school_id, p_grade_level, p_letter, p_lat, p_lon);
  end if;
  return jsonb_build_object('period', changed, 'request_id', request_id);
end $$;

create or replace function private.visible_posts() returns uuid[]
language sql stable security definer set search_path = '' as $$
  select private.my_posts() || array(
    select unnest(ids) from (
      select s.user_id, array_agg(s.id) as ids from public.social_posts s
      where s.id = any (array(select post_id from public.social_post_audience where user_id = auth.uid()))
      group by s.user_id offset 0) by_author
    where private.friends(auth.uid(), user_id))
$$;

create or replace function private.sees_post(u uuid, p uuid) returns boolean
language sql stable security definer set search_path = '' as $$
  select exists (select from public.social_posts s where s.id = p and (s.user_id = u
    or exists (select from public.social_post_audience a where a.post_id = p and a.user_id = u)
      and private.friends(u, s.user_id)))
$$;

create or replace function private.concerned_by(actor uuid, event text, event_id text) returns table (user_id uuid, detail text)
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
    when 'comment' then return query select reader, c.text
      from public.social_comments c join public.social_posts s on s.id = c.post_id, unnest(s.user_id || array(
        select other.user_id from public.social_comments other
        where other.post_id = s.id and (s.user_id = actor or other.id = c.parent_id))) reader
      where c.id = event_id::uuid and c.user_id = actor and private.sees_post(reader, s.id);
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

create or replace function private.refuse_by_age(u uuid) returns text
language sql stable security definer set search_path = '' as $$
  select case
    when not exists (select from public.parent_consents c where c.user_id = u
      and c.birth_date <= (now() at time zone 'Europe/Berlin')::date - interval '13 years') then 'too_young'
    when not private.social_allowed(u) then 'no_consent'
  end
$$;

create or replace function admit_ai_order(p_user uuid, p_feature text, p_is_free boolean)
returns table (refusal text, use_id bigint)
language plpgsql security definer set search_path = '' as $$
begin
  perform pg_advisory_xact_lock(hashtextextended('ai_uses:' || p_user::text, 0));

  refusal := case
    when not exists (select from public.feature_flags f where f.key = 'ki' and f.enabled)
      or exists (select from public.feature_flags f where f.key = p_feature and not f.enabled) then 'switched_off'
    when private.refuse_by_age(p_user) is not null then private.refuse_by_age(p_user)
    when not p_is_free and (select q.remaining from private.ai_quota(p_user) q) = 0 then 'used_up'
    when not public.use_today('ai', p_user::text, 400) then 'enough_today'
  end;
  if refusal is null and not p_is_free then
    insert into public.ai_uses (user_id, feature) values (p_user, p_feature) returning id into use_id;
  end if;
  return next;
end $$;

create or replace function admit_speech(p_user uuid, p_most int) returns text
language sql security definer set search_path = '' as $$
  select coalesce(private.refuse_by_age(p_user),
    case when not public.use_today('tts', p_user::text, p_most) then 'enough_today' end)
$$;

drop policy if exists received on deck_shares;
create policy received on deck_shares for select to authenticated
  using (recipient_id = (select auth.uid()) and private.connected((select auth.uid()), sender_id));

grant execute on function enter_class_at_school to authenticated;
grant execute on function admit_speech to service_role;

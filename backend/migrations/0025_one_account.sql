-- What one account can fill, keep shut or repeat.

-- The file service asks this before it takes a file, new or in place of another one. Photos of the app
-- have about 300 KB, so that this is enough for hundreds in a day and thousands in all.
create function private.may_add_file(bucket text, path text) returns boolean
language sql stable security definer set search_path = '' as $$
  select private.may_write_file(bucket, path) and (
    select count(*) filter (where is_new) < 300
      and coalesce(sum(size) filter (where is_new), 0) < 100000000
      and coalesce(sum(size), 0) < 1000000000
    from storage.objects o,
      lateral (select o.created_at > now() - interval '1 day' as is_new, (o.metadata ->> 'size')::bigint as size) file
    -- The folder as a range, which an index serves: "0" follows "/".
    where o.name ~>=~ concat(auth.uid(), '/') and o.name ~<~ concat(auth.uid(), '0'))
$$;


-- Whoever is in a class decides who else enters, so nobody is in several classes of a school year:
-- with invented periods, one account could otherwise found all classes of a school and shut them.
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
    delete from public.class_join_requests r
      where r.user_id = period.user_id and r.school_period_id = period.id and r.approved is null;
  end if;
  insert into public.school_period_memberships values (period.id, p_group_id, period.user_id) on conflict do nothing;
end $$;

-- For the daily job: at a school without coordinates, a founder who never comes back would keep everybody
-- out. Who has waited for three days is let in, unless the founder has seen the request and ignored it.
create function admit_unanswered() returns void language sql security definer set search_path = '' as $$
  select private.add_member(p, g.id)
  from public.class_join_requests r
    join public.groups g on g.id = r.group_id
    join public.schools s on s.id = g.school_id and (s.latitude is null or s.longitude is null)
    join public.school_periods p on p.id = r.school_period_id and p.school_id = s.id and not p.archived
  where r.approved is null and r.ignored_by = '{}' and r.created_at < now() - interval '3 days'
    and (select count(distinct m.user_id) from public.school_period_memberships m where m.group_id = g.id) = 1
    and not exists (select from public.group_bans b where (b.user_id, b.group_id) = (r.user_id, g.id))
$$;
grant execute on function admit_unanswered to service_role;

-- A class that has refused somebody is not asked all day.
create trigger daily_limit after insert on class_join_requests referencing new table as added
  for each statement execute function private.limit_per_day('10');


-- The subject is shown with the text.
create or replace trigger words before insert or update of title, description, subject_name on shared_tasks for each row
  execute function private.refuse_words('title', 'description', 'subject_name');
create or replace trigger words before insert on social_posts for each row
  execute function private.refuse_words('caption', 'subject');


-- As before, but a wrong code counts once: a whole class may try the one that has expired. Without an
-- account, a school shares its address.
create or replace function redeem_schedule_share(p_code text)
returns table (code text, owner_user_id uuid, payload jsonb, expires_at timestamptz)
language plpgsql security definer set search_path = '' as $$
declare
  headers json := nullif(current_setting('request.headers', true), '');
  address text := coalesce(headers ->> 'cf-connecting-ip', split_part(headers ->> 'x-forwarded-for', ',', 1));
  who text := concat_ws(' ', 'code', coalesce(auth.uid()::text, address));
  most int := case when auth.uid() is null then 300 else 20 end;
begin
  -- Booked before the look, so that parallel tries count too.
  if not public.count_today(who, most) then
    raise exception '%', case when auth.uid() is null
      then 'Aus deinem Netz kamen heute zu viele falsche Codes. Melde dich an oder versuch es morgen wieder.'
      else 'Zu viele falsche Codes. Bitte versuch es morgen wieder.' end;
  end if;
  return query select s.code, s.owner_user_id, s.payload, s.expires_at from public.schedule_shares s
    where s.code = p_code and s.expires_at > now() and private.social_allowed(s.owner_user_id);
  if found or not public.count_today(concat_ws(' ', who, p_code), 1) then
    perform public.count_today(who, most, -1);
  end if;
end $$;

-- Before a school had its coordinates, nobody there has proved to be at it. Whoever had founded a class stayed in
-- it when the school got its place, read the names of all who entered then, and could change to any other class. So
-- these memberships now end at that moment, and everybody enters as at other schools. Who is a member already stays.

set local lock_timeout = '5s';
do $$ begin lock table school_period_memberships, schools in access exclusive mode; end $$;

alter table school_period_memberships add is_provisional boolean not null default false;

-- As before, but a membership at a school without coordinates is provisional.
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
  insert into public.school_period_memberships (school_period_id, group_id, user_id, is_provisional)
    values (period.id, p_group_id, period.user_id, not private.is_placed(joined.school_id)) on conflict do nothing;
end $$;

create function private.end_provisional_members(p_school_id uuid) returns void
language sql set search_path = '' as $$
  delete from public.school_period_memberships m using public.groups g
    where g.id = m.group_id and g.school_id = p_school_id and m.is_provisional
      and not exists (select from public.feature_flags f where f.key = 'school_location_check' and not f.enabled);
  -- Nobody is left to answer these. The pupils can enter by their position now.
  delete from public.class_join_requests r using public.groups g
    where g.id = r.group_id and g.school_id = p_school_id and r.approved is null
      and not exists (select from public.school_period_memberships m where m.group_id = g.id);
$$;

create function private.open_placed_school() returns trigger
language plpgsql security definer set search_path = '' as $$
begin
  perform private.end_provisional_members(new.id);
  return null;
end $$;
create trigger opens after update of latitude, longitude on schools for each row
  when ((old.latitude is null or old.longitude is null) and new.latitude is not null and new.longitude is not null)
  execute function private.open_placed_school();

-- As before, but provisional members don't come along: nobody at the other school has let them in.
create or replace function join_schools(p_from uuid, p_into uuid) returns void
language plpgsql security definer set search_path = '' as $$
declare double record;
begin
  if p_from = p_into or (select count(*) from (select from public.schools where id in (p_from, p_into) for update) s) < 2 then
    raise exception 'These are not two schools.';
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
    update public.school_period_memberships set group_id = double.into_id where group_id = double.from_id;
    update public.shared_tasks set group_id = double.into_id where group_id = double.from_id;
    insert into public.group_bans select b.user_id, double.into_id from public.group_bans b
      where b.group_id = double.from_id on conflict do nothing;
    -- A pupil can have asked both classes.
    update public.class_join_requests r set group_id = double.into_id
      where r.group_id = double.from_id and not exists (select from public.class_join_requests other
        where (other.group_id, other.user_id) = (double.into_id, r.user_id));
    delete from public.groups where id = double.from_id;
  end loop;

  update public.groups set school_id = p_into where school_id = p_from;
  update public.school_periods set school_id = p_into, updated_at = now() where school_id = p_from;
  -- A device takes the settings over if they are later than its own.
  update public.user_settings s
    set data = jsonb_set(s.data, '{mySchoolId}', to_jsonb(p_into)), updated_at = s.updated_at + interval '1 millisecond'
    where s.data ->> 'mySchoolId' = p_from::text;
  delete from public.schools where id = p_from;
end $$;


-- As before, but below year 11, a friend's presence is not enough: who enters a course reads the names of all in it,
-- and nobody there is asked. A class has let the pupil in.
create or replace function private.check_course_access(
  p_school_id uuid, p_grade_level int, p_course_id uuid, p_lat float8, p_lon float8
) returns void language plpgsql set search_path = '' as $$
declare has_classes boolean := coalesce(p_grade_level, 0) < 11;
begin
  if not private.is_placed(p_school_id) then
    if private.is_known_to_class(auth.uid(), p_course_id) or not has_classes and private.has_friend_in(auth.uid(), p_course_id)
      or exists (select from public.groups g where g.id = p_course_id and g.continued_from = any ((select private.my_groups())::uuid[]))
      or exists (select from public.feature_flags f where f.key = 'school_location_check' and not f.enabled) then
      return;
    end if;
    raise exception 'Dieser Kurs öffnet, sobald deine Schule geprüft ist. Bis dahin kannst du beitreten, wenn % drin ist.',
      case when has_classes then 'jemand aus deiner Klasse' else 'ein Freund von dir' end;
  end if;

  -- Below year 11, `require_class` decides.
  if has_classes or private.is_known_at(auth.uid(), p_school_id) then return; end if;
  perform private.check_class_access(p_school_id, p_course_id, p_lat, p_lon);
exception when sqlstate 'LOC01' then
  -- The second sentence is about classes.
  raise exception '%. Du kannst beitreten, sobald du mit jemandem von dort befreundet bist.',
    rtrim(split_part(sqlerrm, '. ', 1), '.') using errcode = 'LOC01';
end $$;

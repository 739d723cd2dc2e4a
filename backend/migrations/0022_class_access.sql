-- Who may enter a class. Only a class says that a pupil belongs to a school: a course asks for no
-- position. At a school without coordinates nobody can check one, so the members decide.

drop function private.check_location;

-- The class is empty, or one of its members has shared a class with the pupil before.
create function private.is_known_to_class(u uuid, p_class_id uuid) returns boolean
language sql stable set search_path = '' as $$
  with members as (
    select m.user_id from public.school_period_memberships m where m.group_id = p_class_id and m.user_id <> u)
  select not exists (select from members) or exists (
    select from public.school_period_memberships own
      join public.groups g on g.id = own.group_id and g.kind = 'klasse'
      join public.school_period_memberships other on other.group_id = own.group_id
      join members on members.user_id = other.user_id
    where own.user_id = u)
$$;

-- The client knows these refusals by the words "Standort" and "entfernt", procedures by their code.
create function private.check_class_access(p_school_id uuid, p_class_id uuid, p_lat float8, p_lon float8) returns void
language plpgsql set search_path = '' as $$
declare school public.schools;
begin
  if exists (select from public.feature_flags f where f.key = 'school_location_check' and not f.enabled) then return; end if;
  select * into school from public.schools s where s.id = p_school_id;
  if school.latitude is null or school.longitude is null then
    if private.is_known_to_class(auth.uid(), p_class_id) then return; end if;
    raise exception 'Ob du am Standort deiner Schule bist, lässt sich nicht prüfen. Jemand aus der Klasse kann dich hereinlassen.'
      using errcode = 'LOC01';
  end if;

  if exists (select from public.groups g where g.school_id = p_school_id and g.kind = 'klasse'
      and g.id = any ((select private.my_groups())::uuid[])) then
    return;
  end if;
  if not coalesce(p_lat between -90 and 90 and p_lon between -180 and 180, false) then
    raise exception 'Ohne deinen Standort lässt sich der Beitritt nicht prüfen.' using errcode = 'LOC01';
  end if;
  if private.distance_km(p_lat, p_lon, school.latitude, school.longitude) > 25 then
    raise exception 'Du bist zu weit von der Schule entfernt.' using errcode = 'LOC01';
  end if;
end $$;

create or replace function join_or_create_class_for_period(
  p_school_period_id text, p_school_id uuid, p_grade_level int, p_letter text, p_lat float8, p_lon float8
) returns uuid language plpgsql security definer set search_path = '' as $$
declare
  period public.school_periods := private.period_at_school(auth.uid(), p_school_period_id, p_school_id);
  class_name text := private.class_name(private.school_type(period), p_grade_level, p_letter);
  class_id uuid;
begin
  perform private.lock_school(p_school_id);
  select g.id into class_id from private.groups_for(period) g where g.kind = 'klasse' and g.name = class_name;
  perform private.refuse_banned(auth.uid(), class_id);
  perform private.check_class_access(p_school_id, class_id, p_lat, p_lon);
  if class_id is null then
    insert into public.groups (school_id, kind, name, grade_level, letter, cohort)
      values (p_school_id, 'klasse', class_name, p_grade_level, nullif(lower(trim(p_letter)), ''), period.cohort)
      returning id into class_id;
  end if;
  perform private.add_member(period, class_id);
  return class_id;
end $$;

-- Also for a listed class, whose check then finds no position.
create or replace function join_course_for_period(p_school_period_id text, p_group_id uuid) returns void
language plpgsql security definer set search_path = '' as $$
declare
  period public.school_periods := private.period_at_school(auth.uid(), p_school_period_id,
    (select g.school_id from public.groups g where g.id = p_group_id));
  kind text := (select g.kind from private.groups_for(period) g where g.id = p_group_id);
begin
  if kind is null then raise exception 'Diese Gruppe gibt es in deinem Schuljahr nicht.'; end if;
  perform private.refuse_banned(auth.uid(), p_group_id);
  if kind = 'klasse' then perform private.check_class_access(period.school_id, p_group_id, null, null); end if;
  perform private.add_member(period, p_group_id);
end $$;

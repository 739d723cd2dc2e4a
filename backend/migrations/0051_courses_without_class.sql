-- From year 11 on, where many schools have no classes, anybody could enter a course and read the names and
-- the homework of its members. Now a pupil proves to be at the school as for a class, or is a friend of
-- somebody there.

-- Somebody there is a friend, or in a group that the pupil was let into. At a school with coordinates, being
-- in a group alone counts too: its founder had to be near.
create function private.is_known_at(u uuid, p_school_id uuid) returns boolean
language sql stable set search_path = '' as $$
  select exists (
    select from public.groups g
      join public.schools s on s.id = g.school_id
      join public.school_period_memberships m on m.group_id = g.id
    where g.school_id = p_school_id and case when m.user_id = u then s.latitude is not null
      else m.user_id = any ((select private.friends_of(u))::uuid[])
        or exists (select from public.school_period_memberships own where (own.group_id, own.user_id) = (g.id, u)) end)
$$;

-- Below year 11, `require_class` decides.
create function private.check_course_access(
  p_school_id uuid, p_grade_level int, p_course_id uuid, p_lat float8, p_lon float8
) returns void language plpgsql set search_path = '' as $$
begin
  if coalesce(p_grade_level, 0) < 11 or private.is_known_at(auth.uid(), p_school_id) then return; end if;
  perform private.check_class_access(p_school_id, p_course_id, p_lat, p_lon);
exception when sqlstate 'LOC01' then
  -- The second sentence is about classes.
  raise exception '%. Du kannst beitreten, sobald du mit jemandem von dort befreundet bist.',
    rtrim(split_part(sqlerrm, '. ', 1), '.') using errcode = 'LOC01';
end $$;

-- As before, with a position. Earlier versions of the app send none.
drop function join_or_create_course_for_period;
create function join_or_create_course_for_period(
  p_school_period_id text, p_school_id uuid, p_name text, p_subject_name text, p_grade_level int,
  p_course_type text, p_teacher_name text, p_course_number text, p_lat float8 default null, p_lon float8 default null
) returns uuid language plpgsql security definer set search_path = '' as $$
declare
  period public.school_periods := private.period_at_school(auth.uid(), p_school_period_id, p_school_id);
  school public.schools := private.lock_school(p_school_id);
  subject text := nullif(trim(p_subject_name), '');
  type text := nullif(trim(p_course_type), '');
  teacher text := nullif(trim(p_teacher_name), '');
  number text := nullif(trim(p_course_number), '');
  course_name text := case when trim(p_name) <> '' then p_name else concat_ws(e'\t', subject, type, teacher, number) end;
  course_id uuid;
begin
  if subject is null then raise exception 'Bitte gib ein Fach an.'; end if;
  if length(concat(course_name, subject, type, teacher, number)) > 600 then
    raise exception 'Diese Angaben sind zu lang.';
  end if;
  select g.id into course_id from private.groups_for(period) g where g.kind = 'kurs'
    and (g.grade_level, g.subject_name, g.course_type, lower(g.teacher_name), g.course_number)
      is not distinct from (p_grade_level, subject, type, lower(teacher), number);
  perform private.check_course_access(p_school_id, p_grade_level, course_id, p_lat, p_lon);
  if course_id is null then
    if p_grade_level = any (school.managed_course_grade_levels) then
      raise exception 'Kurse dieser Stufe legt deine Schule an.';
    end if;
    insert into public.groups (school_id, kind, name, grade_level, subject_name, cohort, course_type, teacher_name, course_number)
      values (p_school_id, 'kurs', course_name, p_grade_level, subject, period.cohort, type, teacher, number)
      returning id into course_id;
  end if;
  perform private.add_member(period, course_id);
  return course_id;
end $$;

drop function join_course_for_period;
create function join_course_for_period(
  p_school_period_id text, p_group_id uuid, p_lat float8 default null, p_lon float8 default null
) returns void language plpgsql security definer set search_path = '' as $$
declare
  period public.school_periods := private.period_at_school(auth.uid(), p_school_period_id,
    (select g.school_id from public.groups g where g.id = p_group_id));
  joined public.groups;
begin
  select * into joined from private.groups_for(period) g where g.id = p_group_id;
  if not found then raise exception 'Diese Gruppe gibt es in deinem Schuljahr nicht.'; end if;
  perform private.refuse_banned(auth.uid(), p_group_id);
  if joined.kind = 'klasse' then perform private.check_class_access(period.school_id, p_group_id, p_lat, p_lon);
  else perform private.check_course_access(period.school_id, joined.grade_level, p_group_id, p_lat, p_lon);
  end if;
  perform private.add_member(period, p_group_id);
end $$;
grant execute on function join_or_create_course_for_period, join_course_for_period to authenticated;

drop function private.join_chosen_courses;
create function private.join_chosen_courses(p_period_id text, p_selection jsonb) returns jsonb
language plpgsql set search_path = '' as $$
declare course_id text; joined jsonb := '[]';
begin
  if jsonb_typeof(p_selection -> 'courseIds') is distinct from 'array' then return joined; end if;
  for course_id in select jsonb_array_elements_text(p_selection -> 'courseIds') loop
    begin
      perform public.join_course_for_period(p_period_id, course_id::uuid,
        (p_selection ->> 'latitude')::float8, (p_selection ->> 'longitude')::float8);
      joined := joined || to_jsonb(course_id);
    exception when raise_exception or data_exception or sqlstate 'LOC01' then
      continue;
    end;
  end loop;
  return joined;
end $$;

create or replace function finish_general_onboarding(
  p_request_id text, p_year jsonb, p_periods jsonb, p_current_period_id text, p_subjects jsonb, p_lessons jsonb,
  p_grades jsonb, p_settings jsonb, p_archive_previous boolean, p_release_date date, p_group_selection jsonb
) returns jsonb language plpgsql security definer set search_path = '' as $$
declare answer jsonb;
begin
  perform public.finish_school_year_onboarding(p_request_id, p_year, p_periods, p_current_period_id, p_subjects,
    p_lessons, p_grades, p_settings, p_archive_previous, p_release_date);
  select r.result into answer from public.school_year_requests r where r.user_id = auth.uid() and r.request_id = p_request_id;
  if answer is not null then return answer; end if;

  -- The class first: courses below year 11 need one.
  answer := private.join_chosen_class(p_current_period_id, p_group_selection);
  answer := answer || jsonb_build_object('courses', private.join_chosen_courses(p_current_period_id, p_group_selection));
  update public.school_year_requests r set result = answer where r.user_id = auth.uid() and r.request_id = p_request_id;
  return answer;
end $$;

-- From the upper school's first year to its second.
create or replace function private.join_next_course(period public.school_periods, p_course_id text) returns void
language plpgsql set search_path = '' as $$
begin
  if period.archived or not exists (select from private.groups_for(period) g
      where g.id::text = p_course_id and g.kind = 'kurs' and (g.grade_level is null or g.grade_level = period.grade_level)
        and not exists (select from public.group_bans b where b.user_id = period.user_id and b.group_id = g.id)) then
    raise exception 'Ein gewählter Kurs ist nicht mehr verfügbar.';
  end if;
  perform private.check_course_access(period.school_id, period.grade_level, p_course_id::uuid, null, null);
  perform private.add_member(period, p_course_id::uuid);
end $$;

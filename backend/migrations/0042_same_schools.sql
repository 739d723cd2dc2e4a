-- Pupils who propose the same missing school get one school, and so one class. Operators join those that
-- were written too differently to be recognised.

-- "Waldschule  Hof" and "Waldschule, Hof" are the same name.
create function private.school_key(p_name text) returns text language sql immutable set search_path = '' as $$
  select regexp_replace(lower(p_name), '[\s.,;:''"„“”‚‘’()/_‐‑–-]+', '', 'g')
$$;

-- As before, but also finds what others have proposed: whoever names it already knows what it would show.
create or replace function propose_school(p_name text, p_region_subdivision text, p_city text, p_postal_code text) returns uuid
language plpgsql security definer set search_path = '' as $$
declare
  region text := nullif(p_region_subdivision, '');
  school uuid;
begin
  if coalesce(trim(p_name), '') = '' then raise exception 'Bitte einen Namen angeben.'; end if;
  if length(concat(p_name, p_region_subdivision, p_city, p_postal_code)) > 400 then
    raise exception 'Diese Angaben sind zu lang.';
  end if;
  -- Two pupils may send it at the same moment.
  perform pg_advisory_xact_lock(hashtextextended('propose_school', 0));
  -- Austria and Switzerland have the same postal codes.
  select s.id into school from public.schools s
    where s.postal_code = trim(p_postal_code) and private.school_key(s.name) = private.school_key(p_name)
      and left(coalesce(s.region_subdivision, region, ''), 2) = left(coalesce(region, s.region_subdivision, ''), 2)
    order by s.approved desc, private.sees_school(auth.uid(), s.id) desc, s.id limit 1;
  if found then return school; end if;

  insert into public.schools (name, region_subdivision, city, postal_code, proposed_by)
    values (trim(p_name), region, trim(p_city), trim(p_postal_code), auth.uid())
    returning id into school;
  return school;
end $$;


-- For operators: moves everybody from one school to another and deletes the first. Classes and courses that
-- both have become one.
create function join_schools(p_from uuid, p_into uuid) returns void
language plpgsql security definer set search_path = '' as $$
declare double record;
begin
  if p_from = p_into or (select count(*) from (select from public.schools where id in (p_from, p_into) for update) s) < 2 then
    raise exception 'These are not two schools.';
  end if;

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

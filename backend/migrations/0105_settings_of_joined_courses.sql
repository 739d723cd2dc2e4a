-- Homework of a course that a pupil had switched off arrived again after two schools were joined: the settings still
-- named the course that had become one with another.

-- As before, and the settings follow.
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
    -- The settings name the courses, and members of courses, whose homework is switched off.
    update public.user_settings s
      set data = replace(s.data::text, double.from_id::text, double.into_id::text)::jsonb,
        updated_at = s.updated_at + interval '1 millisecond'
      where s.data::text like '%' || double.from_id || '%' and s.user_id in (
        select m.user_id from public.school_period_memberships m where m.group_id = double.from_id
        union select f.user_id from public.former_memberships f where f.group_id = double.from_id);
    update public.school_period_memberships set group_id = double.into_id where group_id = double.from_id;
    update public.former_memberships set group_id = double.into_id where group_id = double.from_id;
    update public.shared_tasks set group_id = double.into_id where group_id = double.from_id;
    insert into public.group_bans select b.user_id, double.into_id from public.group_bans b
      where b.group_id = double.from_id on conflict do nothing;
    -- A pupil can have asked both classes.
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
  -- A device takes the settings over if they are later than its own.
  update public.user_settings s
    set data = jsonb_set(s.data, '{mySchoolId}', to_jsonb(p_into)), updated_at = s.updated_at + interval '1 millisecond'
    where s.data ->> 'mySchoolId' = p_from::text;
  delete from public.schools where id = p_from;
end $$;

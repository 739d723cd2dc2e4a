-- The settings hold a copy of the school's name. When two schools were joined or an operator corrected a name, pupils
-- went on reading the former one, and invitations carried it on.

-- A pupil may have typed another name for the school, which stays.
create function private.rename_school_in_settings(p_school_id uuid, p_former text, p_name text) returns void
language sql set search_path = '' as $$
  -- A device takes the settings over if they are later than its own.
  update public.user_settings s
    set data = jsonb_set(s.data, '{school}', to_jsonb(p_name)), updated_at = s.updated_at + interval '1 millisecond'
    where s.data ->> 'mySchoolId' = p_school_id::text and s.data ->> 'school' = p_former;
$$;

create function private.follow_school_name() returns trigger
language plpgsql security definer set search_path = '' as $$
begin
  perform private.rename_school_in_settings(new.id, old.name, new.name);
  return null;
end $$;
create trigger renames after update of name on schools for each row
  when (old.name is distinct from new.name) execute function private.follow_school_name();

-- As before, but with the name of the school that stays.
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
  perform private.rename_school_in_settings(a.id, a.name, b.name)
    from public.schools a, public.schools b where a.id = p_from and b.id = p_into;
  -- A device takes the settings over if they are later than its own.
  update public.user_settings s
    set data = jsonb_set(s.data, '{mySchoolId}', to_jsonb(p_into)), updated_at = s.updated_at + interval '1 millisecond'
    where s.data ->> 'mySchoolId' = p_from::text;
  delete from public.schools where id = p_from;
end $$;

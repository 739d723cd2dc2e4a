-- While a school was unchecked, its pupils could not enter their class, and put off the reminder to do so: for 30 days or
-- longer. Once the school is checked, it is shown again.

-- As before, and the reminder returns.
create or replace function private.open_placed_school() returns trigger
language plpgsql security definer set search_path = '' as $$
begin
  perform private.end_provisional_members(new.id);
  -- A device takes the settings over if they are later than its own.
  update public.user_settings s
    set data = s.data - 'classReminderSnoozedUntil', updated_at = s.updated_at + interval '1 millisecond'
    where s.data ->> 'mySchoolId' = new.id::text and s.data ? 'classReminderSnoozedUntil';
  return null;
end $$;

-- A pupil who was 16 by the birth date and has entered a later one may correct that for a day. With the earlier
-- date, a parent's refusal counted for nothing, or could not even be given. So that day ends as soon as a parent
-- is asked.

set local lock_timeout = '5s';
do $$ begin lock table birth_date_changes, parent_consents in access exclusive mode; end $$;

create function private.end_correction() returns trigger
language plpgsql security definer set search_path = '' as $$
begin
  update public.parent_consents c set correctable_until = null
    where c.user_id = new.user_id and c.correctable_until is not null;
  return null;
end $$;
create trigger ends_correction after update of status on parent_consents
  for each row execute function private.end_correction();
create trigger ends_correction after insert or update of status on birth_date_changes
  for each row execute function private.end_correction();

update parent_consents c set correctable_until = null
  where greatest(c.sent_at, c.decided_at) > c.correctable_until - interval '1 day'
    or exists (select from birth_date_changes b where b.user_id = c.user_id and b.sent_at > c.correctable_until - interval '1 day');

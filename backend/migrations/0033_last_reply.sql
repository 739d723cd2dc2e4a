-- A chat reply uses no quota, since its message has used it already. So it is written even if that
-- message took the last use.
create or replace function admit_ai_order(p_user uuid, p_feature text, p_is_free boolean)
returns table (refusal text, use_id bigint)
language plpgsql security definer set search_path = '' as $$
begin
  -- One order of a user at a time, else several would take the last use.
  perform pg_advisory_xact_lock(hashtextextended('ai_uses:' || p_user::text, 0));

  refusal := case
    when not exists (select from public.feature_flags f where f.key = 'ki' and f.enabled)
      or exists (select from public.feature_flags f where f.key = p_feature and not f.enabled) then 'switched_off'
    when not exists (select from public.parent_consents c where c.user_id = p_user
      and c.birth_date <= (now() at time zone 'Europe/Berlin')::date - interval '13 years') then 'too_young'
    when not private.social_allowed(p_user) then 'no_consent'
    when not p_is_free and (select q.remaining from private.ai_quota(p_user) q) = 0 then 'used_up'
  end;
  if refusal is null and not p_is_free then
    insert into public.ai_uses (user_id, feature) values (p_user, p_feature) returning id into use_id;
  end if;
  return next;
end $$;

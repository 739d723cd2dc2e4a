-- A limit for the whole deployment lets one person with many accounts use it up for all.

-- Reporting must never end: a pupil who is threatened needs it. Each account still has its own limit.
delete from daily_limits where what = 'reports';

-- Who has an account can still send feedback after others, without one, have sent too much.
insert into daily_limits (what, most) values ('feedback without account', 10000);

-- As before, but what comes without an account is counted apart.
create or replace function private.limit_per_day() returns trigger
language plpgsql security definer set search_path = '' as $$
declare
  amount int := (select count(*) from added);
  is_account boolean := auth.uid() is not null;
begin
  if amount > 0 and (is_account or tg_nargs > 1) and not public.use_today(
      tg_table_name || case when is_account then '' else ' without account' end,
      case when is_account then auth.uid()::text else private.caller_network() end,
      tg_argv[case when is_account then 0 else 1 end]::int, amount) then
    raise exception 'Für heute ist das genug. Morgen geht es weiter.';
  end if;
  return null;
end $$;
create or replace trigger daily_limit after insert on feedback referencing new table as added
  for each statement execute function private.limit_per_day('50', '1000');

-- The address without an account. One home often has all IPv6 addresses that share the first 56 bits.
create or replace function private.caller_network() returns text language plpgsql stable set search_path = '' as $$
declare
  headers json := nullif(current_setting('request.headers', true), '');
  address text := trim(coalesce(headers ->> 'cf-connecting-ip', split_part(headers ->> 'x-forwarded-for', ',', 1)));
begin
  -- An IPv4 address may be written as an IPv6 one.
  address := regexp_replace(address, '^::ffff:(?=\d+\.)', '', 'i');
  return case when address like '%:%' then network(set_masklen(address::inet, 56))::text else address end;
exception when invalid_text_representation then
  return address;
end $$;

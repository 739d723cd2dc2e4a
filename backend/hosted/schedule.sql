-- Schedules the jobs, or replaces them when it is run again. Needs the extensions pg_cron and
-- pg_net, and backend_url and job_secret in the vault.
select cron.schedule(name, schedule, format($$
  select net.http_post(
    url := (select decrypted_secret from vault.decrypted_secrets where name = 'backend_url')
      || '/functions/v1/%s',
    headers := jsonb_build_object('authorization',
      'Bearer ' || (select decrypted_secret from vault.decrypted_secrets where name = 'job_secret')),
    timeout_milliseconds := 150000)
  from generate_series(1, (%s))
$$, name, requests))
from (values
  -- Every night at 02:30 UTC.
  ('clean-up', '30 2 * * *', '1'),
  -- Runs every minute, because pupils choose to the minute how early a lesson is announced. Sends
  -- one request for every 500 pupils with due reminders, and none if no reminder is due.
  ('send-reminders', '* * * * *',
    'select ceil(count(*) / 500.0)::int from public.reminder_plans where next_at <= now()')
) as job (name, schedule, requests);

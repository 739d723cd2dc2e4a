-- Calls the function clean-up every night at 02:30 UTC. Needs the extensions pg_cron and pg_net,
-- and backend_url and job_secret in the vault. Running it again replaces the job.
select cron.schedule('clean-up', '30 2 * * *', $$
  select net.http_post(
    url := (select decrypted_secret from vault.decrypted_secrets where name = 'backend_url')
      || '/functions/v1/clean-up',
    headers := jsonb_build_object('authorization',
      'Bearer ' || (select decrypted_secret from vault.decrypted_secrets where name = 'job_secret')),
    timeout_milliseconds := 150000)
$$);

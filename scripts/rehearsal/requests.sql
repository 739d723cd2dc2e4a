-- Sends the requests of pupils one after the other, until the server ends: half of them are starts of
-- the app, the others change a record.
do $$
declare
  pupil uuid;
  task text;
begin
  loop
    select id into pupil from auth.users order by random() limit 1;
    perform set_config('request.jwt.claims', json_build_object('sub', pupil)::text, true);
    perform set_config('role', 'authenticated', true);
    task := pupil || '-tasks-1';
    begin
      if random() < 0.5 then
        perform public.account_state();
      else
        update public.tasks set data = data || jsonb_build_object('updatedAt', extract(epoch from now()) * 1000)
        where id = task;
      end if;
    exception when deadlock_detected then
      null;  -- the app sends the request again
    end;
    commit;
    perform pg_sleep(0.1);
  end loop;
end $$;

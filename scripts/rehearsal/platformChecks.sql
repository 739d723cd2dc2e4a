-- Fails unless backend/hosted/platform.sql and schedule.sql have done their work.
do $$
declare
  anna uuid := gen_random_uuid();
  sara uuid := gen_random_uuid();
  changed int;
begin
  assert (select count(*) from pg_publication_tables where pubname = 'supabase_realtime'
    and tablename in ('grades', 'flashcards', 'user_settings', 'shared_tasks', 'friendships', 'decisions')) = 6,
    'the change feed lacks a table';
  assert (select array_agg(id) from storage.buckets where public) = '{avatars}', 'public buckets';

  execute (select command from cron.job where jobname = 'clean-up');
  assert exists (select from net.requests where url = 'https://backend.example/functions/v1/clean-up'
    and headers ->> 'authorization' = 'Bearer secret'), 'the job does not call clean-up';

  insert into auth.users (id, email) values (anna, 'anna@example.de'), (sara, null);
  execute (select command from cron.job where jobname = 'send-reminders');
  assert not exists (select from net.requests where url like '%send-reminders'),
    'reminders are sent though none is due';
  insert into public.push_subscriptions values ('https://push.example', anna, 'key', 'secret');
  execute (select command from cron.job where jobname = 'send-reminders');
  assert exists (select from net.requests where url like '%send-reminders'), 'no job sends reminders';
  assert json_array_length(public.pupil_data('anna@example.de') -> 'push_subscriptions') = 1,
    'operators cannot read what is stored about a pupil';

  set local role authenticated;

  perform set_config('request.jwt.claims', json_build_object('sub', anna)::text, true);
  insert into public.grades (id, user_id, data) values ('grade', anna, '{"id": "grade"}');
  insert into storage.objects values ('photos', anna || '/a.jpg'), ('social-photos', anna || '/b.jpg');
  update storage.objects set metadata = '{}';
  assert (select array_agg(bucket_id) from storage.objects where metadata is not null) = '{photos}',
    'own photos cannot be replaced, or photos of posts can';
  update storage.objects set metadata = '{"size": 100000000}';
  begin
    insert into storage.objects values ('photos', anna || '/d.jpg');
    assert false, 'one pupil fills the storage';
  exception when insufficient_privilege then null;
  end;

  perform set_config('request.jwt.claims', json_build_object('sub', sara)::text, true);
  assert not exists (select from public.grades), 'a stranger reads grades';
  assert not exists (select from storage.objects), 'a stranger reads files';
  delete from storage.objects;
  begin
    insert into storage.objects values ('photos', anna || '/c.jpg');
    assert false, 'a stranger adds files';
  exception when insufficient_privilege then null;
  end;

  perform set_config('request.jwt.claims', json_build_object('sub', anna)::text, true);
  delete from storage.objects;
  get diagnostics changed = row_count;
  assert changed = 2, 'the owner cannot remove files, or a stranger has';
end $$;

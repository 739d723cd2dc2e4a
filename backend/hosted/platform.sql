-- Buckets, their rights and the change feed, which only the hosted service has. Run it after the
-- migrations, as often as you like. It is one statement, because `db query` accepts only one.
do $$
declare t regclass;
begin
  -- The same limits as in local/storage.ts.
  insert into storage.buckets (id, name, public, file_size_limit, allowed_mime_types) values
    ('avatars', 'avatars', true, 1024 * 1024, '{image/jpeg}'),
    ('photos', 'photos', false, 5 * 1024 * 1024, '{image/jpeg}'),
    ('social-photos', 'social-photos', false, 5 * 1024 * 1024, '{image/jpeg}')
  on conflict (id) do update set public = excluded.public,
    file_size_limit = excluded.file_size_limit, allowed_mime_types = excluded.allowed_mime_types;

  drop policy if exists read_files on storage.objects;
  create policy read_files on storage.objects for select to authenticated
    using (private.may_read_file(bucket_id, name));

  drop policy if exists add_files on storage.objects;
  create policy add_files on storage.objects for insert to authenticated
    with check (private.may_add_file(bucket_id, name));

  -- A post's photo cannot be replaced, so it stays the one that friends saw or reported.
  drop policy if exists replace_files on storage.objects;
  create policy replace_files on storage.objects for update to authenticated
    using (bucket_id <> 'social-photos' and private.may_write_file(bucket_id, name))
    with check (private.may_add_file(bucket_id, name));

  drop policy if exists remove_files on storage.objects;
  create policy remove_files on storage.objects for delete to authenticated
    using (private.may_write_file(bucket_id, name));

  -- The record tables are those with the trigger keep_newer.
  for t in
    select tgrelid from pg_trigger where tgname = 'keep_newer'
    union select unnest('{public.user_settings, public.shared_tasks, public.friendships, public.decisions}'::regclass[])
    except select prrelid from pg_publication_rel r join pg_publication p on p.oid = r.prpubid
      where p.pubname = 'supabase_realtime'
  loop
    execute format('alter publication supabase_realtime add table %s', t);
  end loop;
end $$;

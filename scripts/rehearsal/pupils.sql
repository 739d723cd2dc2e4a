-- 2,000 pupils with 100 records each.
do $$
declare record_table text;
begin
  set local session_replication_role = replica;  -- without triggers, which would take minutes
  insert into auth.users (email) select 'pupil' || n || '@example.de' from generate_series(1, 2000) n;
  foreach record_table in array array['subjects', 'grades', 'tasks', 'lessons', 'flashcards'] loop
    execute format($sql$
      insert into public.%1$I (id, user_id, data, server_updated_at)
      select u.id || '-%1$s-' || n, u.id, jsonb_build_object('id', u.id || '-%1$s-' || n, 'updatedAt', 1), now()
      from auth.users u, generate_series(1, 20) n
    $sql$, record_table);
  end loop;
end $$;

-- Adds to backend/local/platform.sql those parts of a hosted instance that our SQL uses.
-- As on a hosted instance, the operator's role is no superuser.
create role postgres login bypassrls;
grant anon, authenticated, service_role to postgres;
alter database postgres owner to postgres;
grant usage on schema auth to postgres;
grant all on auth.users to postgres;
alter default privileges for role postgres in schema public grant all on tables to anon, authenticated, service_role;
alter default privileges for role postgres in schema public grant all on sequences to anon, authenticated, service_role;
alter default privileges for role postgres in schema public grant all on functions to anon, authenticated, service_role;

set local role postgres;

create publication supabase_realtime;

create schema storage;
create table storage.buckets (id text primary key, name text not null, public boolean,
  file_size_limit bigint, allowed_mime_types text[]);
create table storage.objects (bucket_id text references storage.buckets, name text, metadata jsonb,
  created_at timestamptz default now());
alter table storage.objects enable row level security;
grant usage on schema storage to authenticated;
grant all on storage.objects to authenticated;

-- Imitations of the three extensions. cron and net only record the calls.
create schema cron;
create table cron.job (jobname text, schedule text, command text);
create function cron.schedule(job_name text, schedule text, command text) returns bigint
language sql as $$ insert into cron.job values ($1, $2, $3) returning 1 $$;

create schema net;
create table net.requests (url text, headers jsonb);
create function net.http_post(url text, headers jsonb, timeout_milliseconds int) returns bigint
language sql as $$ insert into net.requests values ($1, $2) returning 1 $$;

create schema vault;
create view vault.decrypted_secrets (name, decrypted_secret) as
  values ('backend_url', 'https://backend.example'), ('job_secret', 'secret');

-- What the local server keeps for itself. No client reaches this schema.
create schema local;

create table local.accounts (
  user_id uuid primary key references auth.users on delete cascade,
  password text,                 -- salt and hash; null until an account of a provider sets one
  provider text not null,
  data jsonb not null default '{}',
  confirmed_at timestamptz,
  created_at timestamptz not null default now()
);

create table local.refresh_tokens (
  token text primary key,
  session_id uuid not null,
  user_id uuid not null references auth.users on delete cascade,
  used_at timestamptz
);

-- Mail links and the codes with which a sign-in returns to the app; each works once.
create table local.one_time_codes (
  code text primary key,
  kind text not null check (kind in ('signup', 'recovery', 'sign-in')),
  user_id uuid not null references auth.users on delete cascade,
  challenge text,                -- sent by the client; only its matching verifier opens the session
  expires_at timestamptz not null
);

create table local.files (
  bucket text not null,
  path text not null,
  bytes bytea not null,
  type text not null,
  created_at timestamptz not null default now(),
  updated_at timestamptz not null default now(),
  primary key (bucket, path)
);

-- Rows on their way to the live channels; the server removes them when it reads them.
create table local.changes (
  id bigint generated always as identity primary key,
  table_name text not null,
  type text not null,
  old_row jsonb,
  new_row jsonb
);

create function local.record_change() returns trigger
language plpgsql security definer set search_path = '' as $$
begin
  insert into local.changes (table_name, type, old_row, new_row) values (tg_table_name, tg_op,
    case when tg_op <> 'INSERT' then to_jsonb(old) end,
    case when tg_op <> 'DELETE' then to_jsonb(new) end);
  perform pg_notify('changes', '');
  return null;
end $$;

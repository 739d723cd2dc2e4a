-- A parent's no counts until the same parent takes it back, through any of the links they got.
alter table parent_consents add column if not exists earlier_hashes text[] not null default '{}';

-- The stored files as a hosted instance lists them. The checks of upload limits read this view.
create schema storage;
create view storage.objects as
  select bucket as bucket_id, path as name, jsonb_build_object('size', length(bytes)) as metadata, created_at
  from local.files;

import { type Database, runAs } from './database.ts';
import { json, RequestError, readJson } from './http.ts';
import { type Caller, readToken, signToken } from './tokens.ts';

interface Bucket {
  isPublic: boolean;
  maxBytes: number;
  canOverwrite: boolean;
}

const BUCKETS: Record<string, Bucket> = {
  avatars: { isPublic: true, maxBytes: 1024 ** 2, canOverwrite: true },
  photos: { isPublic: false, maxBytes: 5 * 1024 ** 2, canOverwrite: true },
  'social-photos': { isPublic: false, maxBytes: 5 * 1024 ** 2, canOverwrite: false },
};

interface StoredFile {
  path: string;
  bytes: Uint8Array<ArrayBuffer>;
  type: string;
  created_at: Date;
  updated_at: Date;
}

type FileRight = 'may_read_file' | 'may_write_file' | 'may_add_file';

/** `/storage/v1/object/…` */
export async function answerStorage(
  db: Database,
  caller: Caller,
  request: Request,
): Promise<Response> {
  const url = new URL(request.url);
  const parts = url.pathname.split('/').slice(4).map(decodeURIComponent);
  const action = ['sign', 'list', 'public', 'authenticated'].includes(parts[0] ?? '')
    ? parts.shift()
    : null;
  const [name = '', ...segments] = parts;
  const path = segments.join('/');
  const bucket = BUCKETS[name];
  if (!bucket) throw failure(404, 'Bucket not found');

  switch (`${request.method} ${action ?? 'object'}`) {
    case 'POST object':
    case 'PUT object':
      return upload(db, caller, request, name, path);
    case 'DELETE object':
      return remove(db, caller, name, (await readJson(request)).prefixes as string[]);
    case 'POST list':
      return list(db, caller, name, await readJson(request));
    case 'POST sign':
      return sign(db, caller, name, path, await readJson(request));
    case 'GET sign': {
      const claims = readToken(url.searchParams.get('token') ?? '');
      if (claims?.file !== `${name}/${path}`) throw failure(400, 'Invalid signature');
      return download(db, name, path);
    }
    case 'GET public':
      if (!bucket.isPublic) throw failure(404, 'Bucket not found');
      return download(db, name, path);
    case 'GET object':
    case 'GET authenticated':
      if (!(await permitted(db, caller, 'may_read_file', name, [path])).has(path)) {
        throw failure(404, 'Object not found');
      }
      return download(db, name, path);
    default:
      throw failure(404, 'Unknown request');
  }
}

async function upload(
  db: Database,
  caller: Caller,
  request: Request,
  name: string,
  path: string,
): Promise<Response> {
  const bucket = BUCKETS[name] as Bucket;
  const { bytes, type } = await readUpload(request);
  if (!(await permitted(db, caller, 'may_add_file', name, [path])).has(path)) {
    throw failure(403, 'new row violates row-level security policy');
  }
  if (type !== 'image/jpeg') throw failure(415, `mime type ${type} is not supported`);
  if (bytes.length > bucket.maxBytes) {
    throw failure(413, 'The object exceeded the maximum allowed size');
  }
  const isUpsert = request.method === 'PUT' || request.headers.get('x-upsert') === 'true';
  const onConflict =
    isUpsert && bucket.canOverwrite
      ? 'do update set bytes = excluded.bytes, type = excluded.type, updated_at = now()'
      : 'do nothing';
  const { rows } = await db.sql.query(
    `insert into local.files (bucket, path, bytes, type) values ($1, $2, $3, $4)
     on conflict (bucket, path) ${onConflict} returning path`,
    [name, path, bytes, type],
  );
  if (rows.length === 0) throw failure(409, 'The resource already exists');
  return json({ Id: `${name}/${path}`, Key: `${name}/${path}` });
}

/** The client sends a `File` or `Blob` as a form, and other data as the plain body. */
async function readUpload(request: Request): Promise<{ bytes: Uint8Array; type: string }> {
  const type = request.headers.get('content-type') ?? '';
  if (!type.startsWith('multipart/')) return { bytes: await request.bytes(), type };
  const file = [...(await request.formData()).values()].find((value) => value instanceof Blob);
  if (!file) throw failure(400, 'The form has no file');
  return { bytes: await file.bytes(), type: file.type };
}

async function download(db: Database, bucket: string, path: string): Promise<Response> {
  const { rows } = await db.sql.query<StoredFile>(
    'select * from local.files where bucket = $1 and path = $2',
    [bucket, path],
  );
  if (!rows[0]) throw failure(404, 'Object not found');
  return new Response(rows[0].bytes, { headers: { 'content-type': rows[0].type } });
}

/** Signs an address for the path in the URL, or for each readable path of a list in the body. */
async function sign(
  db: Database,
  caller: Caller,
  bucket: string,
  path: string,
  body: Record<string, unknown>,
): Promise<Response> {
  const paths = path ? [path] : (body.paths as string[]);
  const readable = await permitted(db, caller, 'may_read_file', bucket, paths);
  const { rows } = await db.sql.query<{ path: string }>(
    'select path from local.files where bucket = $1 and path = any($2)',
    [bucket, [...readable]],
  );
  const found = new Set(rows.map((file) => file.path));
  const address = (file: string) => {
    const token = signToken({ file: `${bucket}/${file}` }, Number(body.expiresIn));
    return `/object/sign/${bucket}/${file}?token=${token}`;
  };

  if (path) {
    if (!found.has(path)) throw failure(404, 'Object not found');
    return json({ signedURL: address(path) });
  }
  return json(
    paths.map((file) =>
      found.has(file)
        ? { path: file, error: null, signedURL: address(file) }
        : { path: file, error: 'Object not found', signedURL: null },
    ),
  );
}

/** Lists the files of a folder, sorted by name. Without a folder, it lists the folders. */
async function list(
  db: Database,
  caller: Caller,
  bucket: string,
  body: Record<string, unknown>,
): Promise<Response> {
  const folder = `${String(body.prefix ?? '').replace(/\/$/, '')}/`;
  const writable = await permitted(db, caller, 'may_write_file', bucket, [`${folder}any`]);
  if (writable.size === 0) return json([]);

  const range = [Number(body.limit ?? 100), Number(body.offset ?? 0)];
  if (folder === '/') {
    const { rows: folders } = await db.sql.query(
      `select distinct split_part(path, '/', 1) as name from local.files
       where bucket = $1 order by name limit $2 offset $3`,
      [bucket, ...range],
    );
    return json(folders);
  }
  const { rows } = await db.sql.query<StoredFile & { size: number }>(
    `select path, type, created_at, updated_at, length(bytes) as size from local.files
     where bucket = $1 and starts_with(path, $2) order by path limit $3 offset $4`,
    [bucket, folder, ...range],
  );
  return json(
    rows.map(({ path, type, size, created_at, updated_at }) => ({
      name: path.slice(folder.length),
      id: `${bucket}/${path}`,
      created_at,
      updated_at,
      metadata: { size, mimetype: type },
    })),
  );
}

async function remove(
  db: Database,
  caller: Caller,
  bucket: string,
  paths: string[],
): Promise<Response> {
  const writable = await permitted(db, caller, 'may_write_file', bucket, paths);
  const { rows } = await db.sql.query<{ path: string }>(
    'delete from local.files where bucket = $1 and path = any($2) returning path',
    [bucket, [...writable]],
  );
  return json(rows.map(({ path }) => ({ name: path, bucket_id: bucket })));
}

/** Returns the paths for which the caller has the given right. */
async function permitted(
  db: Database,
  caller: Caller,
  right: FileRight,
  bucket: string,
  paths: string[],
): Promise<Set<string>> {
  if (caller.role === 'service_role') return new Set(paths);
  const { rows } = await runAs(db, caller, (tx) =>
    tx.query<{ path: string }>(
      `select path from unnest($2::text[]) as path where private.${right}($1, path)`,
      [bucket, paths],
    ),
  );
  return new Set(rows.map(({ path }) => path));
}

function failure(statusCode: number, message: string): RequestError {
  return new RequestError(400, { statusCode: String(statusCode), error: message, message });
}

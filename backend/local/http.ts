import type { IncomingMessage, ServerResponse } from 'node:http';
import { Readable } from 'node:stream';
import type { ReadableStream as NodeReadableStream } from 'node:stream/web';

/** Thrown to end the request with this response. */
export class RequestError extends Error {
  readonly status: number;
  readonly body: object;

  constructor(status: number, body: object) {
    super(JSON.stringify(body));
    this.status = status;
    this.body = body;
  }
}

export function json(body: unknown, status = 200): Response {
  return Response.json(body, { status });
}

export async function readJson(request: Request): Promise<Record<string, unknown>> {
  const text = await request.text();
  const body: unknown = text ? JSON.parse(text) : {};
  return body && typeof body === 'object' ? { ...body } : {};
}

/** Web pages of other hosts must not use this server: everybody knows its service key. */
export function isForeignPage(origin: string | null, host: string | null): boolean {
  if (!origin) return false;
  // Any page can make its origin "null" with a sandboxed frame.
  if (!URL.canParse(origin)) return true;
  const url = new URL(origin);
  return url.host !== host && !isLocalHost(url.hostname);
}

export function isLocalHost(hostname: string): boolean {
  return hostname === '127.0.0.1' || hostname === '[::1]' || /(^|\.)localhost$/.test(hostname);
}

export function withCors(response: Response, origin: string | null): Response {
  const headers = new Headers(response.headers);
  headers.set('access-control-allow-origin', origin ?? '*');
  headers.set('access-control-expose-headers', 'content-range');
  headers.set('vary', 'origin');
  return new Response(response.body, { status: response.status, headers });
}

export function preflightAnswer(): Response {
  const allowed = [
    'accept, accept-profile, apikey, authorization, cache-control, content-profile, content-type',
    'prefer, x-client-info, x-retry-count, x-supabase-api-version, x-upsert',
  ];
  return new Response(null, {
    status: 204,
    headers: {
      'access-control-allow-headers': allowed.join(', '),
      'access-control-allow-methods': 'GET, HEAD, POST, PUT, PATCH, DELETE, OPTIONS',
      'access-control-max-age': '600',
    },
  });
}

export async function toRequest(req: IncomingMessage): Promise<Request> {
  const chunks: Buffer[] = [];
  for await (const chunk of req) chunks.push(chunk as Buffer);
  const headers = new Headers();
  for (const [name, value] of Object.entries(req.headers)) headers.set(name, String(value));

  const hasBody = req.method !== 'GET' && req.method !== 'HEAD';
  return new Request(`http://${req.headers.host ?? 'localhost'}${req.url}`, {
    method: req.method,
    headers,
    body: hasBody ? Buffer.concat(chunks) : null,
  });
}

/** Sends the response piece by piece, or breaks the connection if `response` is null. */
export function send(response: Response | null, res: ServerResponse): void {
  if (!response) {
    res.destroy();
    return;
  }
  res.writeHead(response.status, Object.fromEntries(response.headers));
  if (!response.body) {
    res.end();
    return;
  }
  const body = Readable.fromWeb(response.body as NodeReadableStream);
  body.on('error', () => res.destroy());
  res.on('close', () => body.destroy());
  body.pipe(res);
}

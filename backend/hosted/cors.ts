import type { HostedSettings } from './settings.ts';

/** Development servers, and the web views of the native apps. */
const LOCAL_ORIGIN = /^(https?|capacitor):\/\/(127\.0\.0\.1|([a-z\d-]+\.)*localhost)(:\d+)?$/;

/** Lets only the app's own pages read the response. */
export function withCors(
  response: Response,
  origin: string | null,
  settings: HostedSettings,
): Response {
  // A copy, because the headers of a redirect cannot be changed.
  const headers = new Headers(response.headers);
  headers.append('vary', 'origin');
  if (origin && isOwnOrigin(origin, settings)) headers.set('access-control-allow-origin', origin);
  return new Response(response.body, { status: response.status, headers });
}

/** Allows all requested headers, because new versions of the client library may add some. */
export function preflightAnswer(request: Request): Response {
  return new Response(null, {
    status: 204,
    headers: {
      'access-control-allow-headers': request.headers.get('access-control-request-headers') ?? '',
      'access-control-allow-methods': 'GET, POST',
      'access-control-max-age': '7200',
    },
  });
}

function isOwnOrigin(origin: string, { APP_URL, APP_ORIGINS = '' }: HostedSettings): boolean {
  const further = APP_ORIGINS.split(',').map((one) => one.trim());
  return origin === APP_URL || further.includes(origin) || LOCAL_ORIGIN.test(origin);
}

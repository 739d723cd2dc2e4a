import { createHmac, timingSafeEqual } from 'node:crypto';

/** The public key that the app sends with every request. */
export const ANON_KEY = 'pultino-local-anon-key';
/** The key with which functions, jobs and tests are not restricted by row security. */
export const SERVICE_KEY = 'pultino-local-service-key';

// Not secret, as the server is for development only. Constant, so that tokens survive a restart.
const SESSION_SECRET = 'pultino-local-session-secret';
const IDENTITY_SECRET = 'pultino-local-identity-secret';

const IDENTITY_ISSUERS = {
  google: 'https://accounts.google.com',
  apple: 'https://appleid.apple.com',
};
const IDENTITY_AUDIENCE = 'pultino-local';

type IdentityProvider = keyof typeof IDENTITY_ISSUERS;

interface Claims {
  sub?: string;
  email?: string;
  session_id?: string;
  [name: string]: unknown;
}

export interface Caller {
  role: 'anon' | 'authenticated' | 'service_role';
  claims: Claims;
}

const ANONYMOUS: Caller = { role: 'anon', claims: { role: 'anon' } };

/** The caller to whom a bearer token or key belongs; null if it is wrong or has expired. */
export function callerOf(token: string | null | undefined): Caller | null {
  if (!token || token === ANON_KEY) return ANONYMOUS;
  if (token === SERVICE_KEY) return { role: 'service_role', claims: { role: 'service_role' } };
  const claims = readToken(token);
  return claims?.sub ? { role: 'authenticated', claims } : null;
}

export function signToken(claims: Claims, lifetimeS: number, secret = SESSION_SECRET): string {
  const now = Math.floor(Date.now() / 1000);
  const head = encode({ alg: 'HS256', typ: 'JWT' });
  const body = encode({ iat: now, exp: now + lifetimeS, ...claims });
  return `${head}.${body}.${signature(`${head}.${body}`, secret)}`;
}

/** The claims of a token, or null if its signature is wrong or it has expired. */
export function readToken(token: string, secret = SESSION_SECRET): Claims | null {
  const [head, body, signed] = token.split('.');
  if (!head || !body || !signed) return null;
  const expected = Buffer.from(signature(`${head}.${body}`, secret));
  const given = Buffer.from(signed);
  if (given.length !== expected.length || !timingSafeEqual(given, expected)) return null;

  const claims = JSON.parse(Buffer.from(body, 'base64url').toString()) as Claims;
  return Number(claims.exp) > Date.now() / 1000 ? claims : null;
}

/** An identity token as the provider would issue it. Tests replace some of its `claims`. */
export function createIdentityToken(
  provider: IdentityProvider,
  email: string,
  claims: Claims = {},
): string {
  const standard = { iss: IDENTITY_ISSUERS[provider], aud: IDENTITY_AUDIENCE, sub: email, email };
  return signToken({ ...standard, ...claims }, 3600, IDENTITY_SECRET);
}

/** The address in an identity token; null unless it is valid for this provider and backend. */
export function identityEmail(provider: IdentityProvider, token: string): string | null {
  const claims = readToken(token, IDENTITY_SECRET);
  const isValid = claims?.iss === IDENTITY_ISSUERS[provider] && claims.aud === IDENTITY_AUDIENCE;
  return isValid ? (claims.email ?? null) : null;
}

export function isIdentityProvider(name: unknown): name is IdentityProvider {
  return typeof name === 'string' && Object.hasOwn(IDENTITY_ISSUERS, name);
}

function encode(value: object): string {
  return Buffer.from(JSON.stringify(value)).toString('base64url');
}

function signature(text: string, secret: string): string {
  return createHmac('sha256', secret).update(text).digest('base64url');
}

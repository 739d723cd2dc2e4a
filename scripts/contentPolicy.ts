import { createHash } from 'node:crypto';
import type { Plugin } from 'vite';

type Settings = Record<string, string | undefined>;

/**
 * The content security policy contains the hashes of the page's scripts, so it is written into the
 * page. As a header of the host, an old policy could come with a new page and block its scripts.
 */
export function contentPolicy(): Plugin {
  let env: Settings = {};
  return {
    name: 'content-policy',
    apply: 'build',
    configResolved(config) {
      env = config.env;
    },
    transformIndexHtml: {
      // The other plugins have added their scripts by then.
      order: 'post',
      handler(html) {
        // The policy must precede scripts and styles, but the charset must be in the first bytes.
        const charset = '<meta charset="utf-8" />';
        const policy = `<meta http-equiv="Content-Security-Policy" content="${policyFor(html, env)}" />`;
        return html.replace(charset, `${charset}\n    ${policy}`);
      },
    },
  };
}

export function policyFor(html: string, env: Settings): string {
  const site = env.VITE_PUBLIC_DOMAIN;
  const backend = originOf(env.VITE_BACKEND_URL);
  const services = [env.VITE_HOLIDAY_SERVICE_URL, env.VITE_CRASH_REPORT_URL].map(originOf);
  const directives = {
    'default-src': ["'none'"],
    'base-uri': ["'none'"],
    'form-action': ["'none'"],
    'script-src': ["'self'", ...inlineScriptHashes(html)],
    // The prerendered first screen and the animations use inline styles.
    'style-src': ["'self'", "'unsafe-inline'"],
    'font-src': ["'self'"],
    'img-src': ["'self'", 'data:', 'blob:', backend],
    'media-src': ['data:', 'blob:'],
    'manifest-src': ["'self'"],
    'worker-src': ["'self'"],
    'connect-src': [
      "'self'",
      backend,
      backend.replace(/^http/, 'ws'),
      ...services,
      // For the native app's legal texts, and for the file that describes the Android release.
      site && `https://${site} https://app.${site}`,
    ],
  };
  return Object.entries(directives)
    .map(([name, sources]) => [name, ...sources.filter(Boolean)].join(' '))
    .join('; ');
}

export function inlineScriptHashes(html: string): string[] {
  return [...html.matchAll(/<script>(.*?)<\/script>/gs)].map(([, script]) => {
    const hash = createHash('sha256').update(script);
    return `'sha256-${hash.digest('base64')}'`;
  });
}

/** Empty for a missing setting, and for a path such as "/", which `'self'` already allows. */
function originOf(url = ''): string {
  return URL.canParse(url) ? new URL(url).origin : '';
}

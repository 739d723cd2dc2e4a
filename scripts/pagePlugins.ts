import { createHash } from 'node:crypto';
import { readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { join, resolve } from 'node:path';
import { parseEnv } from 'node:util';
import { build, type Plugin, type Rolldown, runnerImport } from 'vite';
import type { renderFirstScreen } from '../src/onboarding/landing/firstScreen/renderFirstScreen.tsx';
import type { PageFiles } from '../src/onboarding/landing/firstScreen/startPage.ts';
import { readLegalOperator } from '../src/onboarding/legal/legalOperator.ts';
import { buildLegalTexts } from '../src/onboarding/legal/legalTexts.ts';
import { OLDEST_SAFARI } from '../src/shell/start/oldestSafari.ts';
import { isPrecached, type Precache } from '../src/shell/start/precache.ts';

/** The build translates syntax for these browsers. `missingFunctions.ts` adds missing functions. */
export const BUILD_TARGET = ['chrome111', 'edge111', 'firefox115', `safari${OLDEST_SAFARI}`];

/** Keeps a dash on the line of the word before it, with a non-breaking space. */
export function dashesAtLineEnds(): Plugin {
  return {
    name: 'dashes-at-line-ends',
    transform: {
      filter: { id: /\/src\/.*\.tsx?$/ },
      // The source map stays correct, because each replacement has the same length.
      handler: (code) => ({ code: code.replaceAll(' – ', '\u00a0– '), map: null }),
    },
  };
}

/** Puts the script of `<script data-inline="path">` into the page itself. */
export function inlineScripts(): Plugin {
  return {
    name: 'inline-scripts',
    transformIndexHtml: {
      order: 'pre',
      async handler(html) {
        const tags = [...html.matchAll(/<script data-inline="(.+?)"><\/script>/g)];
        const scripts = await Promise.all(tags.map(([, path]) => bundleScript(path)));
        return tags.reduce(
          (page, [tag], index) => page.replace(tag, () => `<script>${scripts[index]}</script>`),
          html,
        );
      },
    },
  };
}

/** The tags with which the build loads the page's code. `startPage.ts` loads the code instead. */
const CODE_TAGS = /\s*<(script type="module"|link rel="modulepreload")[^>]*>(<\/script>)?/g;

/** Prerenders the landing page's first screen into the page, with the script that loads the code. */
export function firstScreen(): Plugin {
  const folder = './src/onboarding/landing/firstScreen';
  let env: Record<string, string | undefined> = {};
  return {
    name: 'first-screen',
    apply: 'build',
    configResolved(config) {
      env = config.env;
    },
    async transformIndexHtml(html, { bundle = {} }) {
      const { module } = await runnerImport<{ renderFirstScreen: typeof renderFirstScreen }>(
        `${folder}/renderFirstScreen.tsx`,
        { plugins: [withoutStyleSheets(), dashesAtLineEnds()] },
      );
      const script = await bundleScript(`${folder}/startPage.ts`, {
        FIRST_SCREEN: module.renderFirstScreen(env),
        VISIT_FILES: filesFor('/src/app/FirstVisit.tsx', html, bundle),
        APP_FILES: filesFor('/src/app/startApp.ts', html, bundle),
      });
      // If the fonts arrived after the first paint, the text would move.
      const fonts = Object.keys(bundle).filter((file) => /(figtree|gabarito).*\.woff2$/.test(file));
      return {
        html: html.replace(CODE_TAGS, ''),
        tags: [
          ...fonts.map((file) => ({
            tag: 'link',
            attrs: { rel: 'preload', as: 'font', href: `/${file}`, crossorigin: true },
            injectTo: 'head' as const,
          })),
          { tag: 'script', children: script, injectTo: 'body' },
        ],
      };
    },
  };
}

/** The scripts that the module needs, and the stylesheets that `html` does not load already. */
function filesFor(module: string, html: string, bundle: Rolldown.OutputBundle): PageFiles {
  const chunks = Object.values(bundle).filter((file) => file.type === 'chunk');
  const needed = new Set([
    ...chunks.filter(({ isEntry }) => isEntry),
    ...chunks.filter(({ moduleIds }) => moduleIds.some((id) => id.endsWith(module))),
  ]);
  for (const { imports } of needed) {
    for (const chunk of chunks) if (imports.includes(chunk.fileName)) needed.add(chunk);
  }
  const sheets = [...needed].flatMap((chunk) => [...(chunk.viteMetadata?.importedCss ?? [])]);
  return {
    scripts: [...needed].map(({ fileName }) => `/${fileName}`),
    sheets: sheets.map((fileName) => `/${fileName}`).filter((sheet) => !html.includes(sheet)),
  };
}

/** Writes `legal.json`, from which installed apps load the current legal texts. */
export function legalTexts(): Plugin {
  return {
    name: 'legal-texts',
    generateBundle() {
      const texts = buildLegalTexts(readLegalOperator(this.environment.config.env));
      this.emitFile({ type: 'asset', fileName: 'legal.json', source: JSON.stringify(texts) });
    },
  };
}

/** Writes `sitemap.xml` for search engines, and `robots.txt`, which names it. */
export function sitemap(): Plugin {
  const paths = ['/', '/impressum', '/datenschutz/web', '/datenschutz/app'];
  return {
    name: 'sitemap',
    generateBundle() {
      const site = `https://${this.environment.config.env.VITE_PUBLIC_DOMAIN}`;
      const urls = paths.map((path) => `  <url><loc>${site}${path}</loc></url>\n`).join('');
      this.emitFile({
        type: 'asset',
        fileName: 'sitemap.xml',
        source: `<?xml version="1.0" encoding="UTF-8"?>\n<urlset xmlns="http://www.sitemaps.org/schemas/sitemap/0.9">\n${urls}</urlset>\n`,
      });
      this.emitFile({
        type: 'asset',
        fileName: 'robots.txt',
        source: `User-agent: *\nAllow: /\nSitemap: ${site}/sitemap.xml\n`,
      });
    },
  };
}

/** Leaves out the description of an Android package that this deployment does not offer. */
export function androidRelease(): Plugin {
  return {
    name: 'android-release',
    apply: 'build',
    writeBundle({ dir = '' }) {
      if (this.environment.config.env.VITE_ANDROID_DOWNLOAD === 'true') return;
      rmSync(join(dir, 'downloads/version.json'), { force: true });
    },
  };
}

/** Prints after a build which settings are still missing before it can be published. */
export function settingsCheck(): Plugin {
  return {
    name: 'settings-check',
    apply: 'build',
    closeBundle() {
      const { env, root, logger } = this.environment.config;
      const examples = Object.entries(parseEnv(readFileSync(join(root, '.env'), 'utf8')))
        .filter(
          ([name, value]) =>
            env[name] === value && /\.example|Muster|Beispiel|000/.test(value ?? ''),
        )
        .map(([name]) => name);
      if (!env.VITE_BACKEND_URL || !env.VITE_BACKEND_KEY)
        logger.warn('Without VITE_BACKEND_URL and VITE_BACKEND_KEY, this build has no accounts.');
      if (examples.length > 0)
        logger.warn(`Not to be published yet, these are still examples: ${examples.join(', ')}`);
    },
  };
}

/** Writes the service worker, with the list of the files that make the app work offline. */
export function serviceWorker(): Plugin {
  let folder = '';
  return {
    name: 'service-worker',
    apply: 'build',
    configResolved(config) {
      folder = resolve(config.root, config.build.outDir);
    },
    async writeBundle() {
      const files = readdirSync(folder, { recursive: true, withFileTypes: true })
        .filter((entry) => entry.isFile())
        .map((entry) => join(entry.parentPath, entry.name).slice(folder.length))
        .filter(isPrecached)
        .sort();
      const hash = createHash('sha256');
      for (const file of files) hash.update(file).update(readFileSync(join(folder, file)));
      const precache: Precache = {
        version: hash.digest('hex').slice(0, 12),
        // Some hosts redirect "/index.html", and browsers refuse a redirected response as a page.
        files: files.map((file) => (file === '/index.html' ? '/' : file)),
      };

      const script = await bundleScript('src/serviceWorker.ts', { PRECACHE: precache });
      writeFileSync(join(folder, 'sw.js'), script);
    },
  };
}

/** Replaces imported stylesheets with empty modules, because Node cannot load them. */
function withoutStyleSheets(): Plugin {
  const empty = '\0empty';
  return {
    name: 'without-style-sheets',
    enforce: 'pre',
    resolveId: (id) => (id.endsWith('.css') ? empty : null),
    load: (id) => (id === empty ? '' : null),
  };
}

/** One script without imports, as the browser runs it outside the app's bundle. */
async function bundleScript(path: string, values: Record<string, unknown> = {}): Promise<string> {
  const output = await build({
    configFile: false,
    publicDir: false,
    logLevel: 'warn',
    define: Object.fromEntries(
      Object.entries(values).map(([name, value]) => [name, JSON.stringify(value)]),
    ),
    build: {
      target: BUILD_TARGET,
      write: false,
      rollupOptions: { input: path, output: { format: 'iife' } },
    },
  });
  const [bundle] = [output].flat();
  if (!bundle || !('output' in bundle)) throw new Error(`${path} was not built`);
  return bundle.output[0].code.trim();
}

import { globSync, readFileSync } from 'node:fs';
import { resolve } from 'node:path';
import tailwindcss from '@tailwindcss/vite';
import react from '@vitejs/plugin-react';
import type { Rolldown } from 'vite';
import { defineConfig } from 'vitest/config';
import { contentPolicy } from './scripts/contentPolicy.ts';
import {
  androidRelease,
  BUILD_TARGET,
  dashesAtLineEnds,
  firstScreen,
  inlineScripts,
  legalTexts,
  serviceWorker,
  settingsCheck,
  sitemap,
} from './scripts/pagePlugins.ts';
import { EVERY_TEST, OWN_DATABASE } from './vitest.browser.config.ts';

process.env.TZ = 'Europe/Berlin';

/** A module is bundled into the first group that matches, or else with the pages that import it. */
const CHUNK_GROUPS: Rolldown.CodeSplittingGroup[] = [
  { name: 'libraries', tags: ['$initial'], test: /node_modules[\\/](?!lucide-react)/ },
  { name: 'start', tags: ['$initial'], test: /src[\\/]/ },
  { name: 'icons', test: /lucide-react/, minShareCount: 2 },
  { name: commonWithLanding },
  { name: 'app', test: /src[\\/]app[\\/]startApp/ },
  // Only pages with long lists need it, so it is no part of the kit.
  { name: 'long-lists', test: /@tanstack|WindowedList/ },
  // Without this group, each shared control would be a separate file, and a page would need dozens.
  { name: 'kit', test: /src[\\/]shell[\\/](kit|hooks|layers|touch)[\\/]/, minShareCount: 2 },
  { name: partOfHome },
];

let landingModules: Record<'first' | 'rest', Set<string>> | null = null;

/**
 * Groups the shared modules that the landing page uses, so that a new visitor loads only those:
 * "base" for its first screen, "dialogs" for the sections below, which load later.
 */
function commonWithLanding(id: string, modules: Rolldown.ChunkingContext): string | null {
  landingModules ??= {
    first: withImports(['src/app/FirstVisit.tsx'], modules),
    rest: withImports(['src/onboarding/landing/LandingSections.tsx'], modules),
  };
  if (!/src[\\/](data|shell|onboarding[\\/]welcome)[\\/]/.test(id)) return null;
  if (landingModules.first.has(id)) return 'base';
  return landingModules.rest.has(id) ? 'dialogs' : null;
}

/** Their modules are bundled as "home"; those that `VISITOR_PAGES` also import, as "common". */
const HOME = ['src/app/MainFrame.tsx', 'src/planner/HomePage.tsx'];
const VISITOR_PAGES = [
  'src/onboarding/wizard/OnboardingWizard.tsx',
  'src/onboarding/password/PasswordResetPage.tsx',
  'src/social/ParentConsentPage.tsx',
  'src/learning/SharedDeckPage.tsx',
];

let homeModules: Record<'all' | 'visitors' | 'landing', Set<string>> | null = null;

function partOfHome(id: string, modules: Rolldown.ChunkingContext): string | null {
  homeModules ??= {
    all: withImports(HOME, modules),
    visitors: withImports(VISITOR_PAGES, modules),
    landing: withImports(['src/onboarding/landing/LandingSections.tsx'], modules),
  };
  if (!homeModules.all.has(id)) return null;
  // The landing page must not load the files "common" and "home", because they need the app's code.
  if (homeModules.landing.has(id)) return 'shared';
  return homeModules.visitors.has(id) ? 'common' : 'home';
}

function withImports(entries: string[], modules: Rolldown.ChunkingContext): Set<string> {
  const ids = new Set(entries.map((entry) => resolve(entry)));
  for (const id of ids) {
    for (const imported of modules.getModuleInfo(id)?.importedIds ?? []) ids.add(imported);
  }
  return ids;
}

const RULES = ['src/**/*.test.ts', 'scripts/**/*.test.ts'];
const RULES_WITH_BACKEND = [
  'scripts/histories/histories.test.ts',
  ...globSync(RULES).filter((file) => readFileSync(file, 'utf8').includes('startTestBackend')),
];

export default defineConfig({
  plugins: [
    react(),
    tailwindcss(),
    // Not in tests: it puts a non-breaking space before each dash, and tests compare ordinary ones.
    { ...dashesAtLineEnds(), apply: 'build' },
    inlineScripts(),
    firstScreen(),
    contentPolicy(),
    legalTexts(),
    sitemap(),
    androidRelease(),
    serviceWorker(),
    settingsCheck(),
  ],
  build: {
    target: BUILD_TARGET,
    rolldownOptions: { output: { codeSplitting: { groups: CHUNK_GROUPS } } },
  },
  test: {
    pool: 'threads',
    ...EVERY_TEST,
    projects: [
      {
        extends: true,
        test: {
          name: 'rules',
          environment: 'node',
          include: RULES,
          exclude: RULES_WITH_BACKEND,
          setupFiles: ['src/testing/setupNode.ts'],
        },
      },
      {
        extends: true,
        test: {
          name: 'rules (backend)',
          environment: 'node',
          ...OWN_DATABASE,
          include: RULES_WITH_BACKEND,
          setupFiles: ['src/testing/setupNode.ts'],
        },
      },
      {
        extends: true,
        test: {
          name: 'components',
          environment: 'jsdom',
          include: ['src/**/*.test.tsx'],
          setupFiles: ['src/testing/setupDom.ts'],
        },
      },
      {
        extends: true,
        test: {
          name: 'backend',
          environment: 'node',
          ...OWN_DATABASE,
          include: ['backend/**/*.test.ts'],
        },
      },
      'vitest.browser.config.ts',
    ],
  },
});

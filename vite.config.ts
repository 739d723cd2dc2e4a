import tailwindcss from '@tailwindcss/vite';
import react from '@vitejs/plugin-react';
import type { Rolldown } from 'vite';
import { defineConfig } from 'vitest/config';
import {
  firstScreen,
  inlineScripts,
  legalTexts,
  serviceWorker,
  sitemap,
} from './scripts/pagePlugins.ts';

process.env.TZ = 'Europe/Berlin';

/** A module goes into the first group that takes it; all others go with the pages that need them. */
const CHUNK_GROUPS: Rolldown.CodeSplittingGroup[] = [
  { name: 'libraries', tags: ['$initial'], test: /node_modules[\\/](?!lucide-react)/ },
  { name: 'start', tags: ['$initial'] },
  // Left alone, each shared icon and control is a file, and a page asks for dozens.
  {
    name: 'kit',
    test: /lucide-react|src[\\/]shell[\\/](kit|hooks|layers|touch)[\\/]/,
    minShareCount: 2,
  },
];

export default defineConfig({
  plugins: [
    react(),
    tailwindcss(),
    inlineScripts(),
    firstScreen(),
    legalTexts(),
    sitemap(),
    serviceWorker(),
  ],
  build: { rolldownOptions: { output: { codeSplitting: { groups: CHUNK_GROUPS } } } },
  test: {
    pool: 'threads',
    // Limits only end a test that hangs: a slow or busy machine must not fail one.
    testTimeout: 180_000,
    hookTimeout: 180_000,
    expect: { poll: { timeout: 20_000 } },
    projects: [
      {
        extends: true,
        test: {
          name: 'rules',
          environment: 'node',
          include: ['src/**/*.test.ts', 'scripts/**/*.test.ts'],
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
          include: ['backend/**/*.test.ts'],
        },
      },
      {
        extends: true,
        test: {
          name: 'browser',
          environment: 'node',
          include: ['src/**/*.browser.ts'],
          globalSetup: ['src/testing/browserSetup.ts'],
          // After the others, and fewer at once: one browser keeps several cores busy.
          sequence: { groupOrder: 1 },
          maxWorkers: '25%',
        },
      },
    ],
  },
});

import { type ChildProcessWithoutNullStreams, execFileSync, spawn } from 'node:child_process';
import { readdirSync } from 'node:fs';
import { basename } from 'node:path';
import type { HostedSettings } from '../../backend/hosted/settings.ts';
import { DENO } from './tools.ts';

const ENTRIES = 'backend/hosted/entries';
/** Loads packages through the import map as in a deployment, not from `node_modules`. */
const AS_DEPLOYED = ['--config=backend/hosted/deno.json', '--node-modules-dir=none', '--no-lock'];
const PUSH_SERVICE = '--preload=./scripts/rehearsal/imitatedPushService.ts';
const ENVIRONMENT = { ...process.env, DENO_NO_PACKAGE_JSON: '1', NO_COLOR: '1', TZ: 'UTC' };

export const FUNCTION_NAMES = readdirSync(ENTRIES).map((file) => basename(file, '.ts'));

export function downloadPackages(): void {
  execFileSync(DENO, ['cache', '--quiet', ...AS_DEPLOYED, ...FUNCTION_NAMES.map(entryOf)], {
    env: ENVIRONMENT,
    stdio: 'inherit',
  });
}

/** Starts a function in a process of its own, which can only reach loopback. */
export async function startFunction(name: string, settings: HostedSettings) {
  const rights = ['--allow-env', '--allow-sys', '--allow-net=127.0.0.1'];
  const deno = spawn(DENO, ['run', ...AS_DEPLOYED, ...rights, PUSH_SERVICE, entryOf(name)], {
    env: { ...ENVIRONMENT, ...settings, DENO_SERVE_ADDRESS: 'tcp:127.0.0.1:0' },
    // `DENO` is a script that starts the real program. `detached` puts both into one new process
    // group, so that `close` can end them together.
    detached: true,
  });
  const url = await addressOf(deno);
  deno.stderr.pipe(process.stderr);
  return { url: `${url}/${name}`, close: () => process.kill(-Number(deno.pid)) };
}

function entryOf(name: string): string {
  return `${ENTRIES}/${name}.ts`;
}

function addressOf(deno: ChildProcessWithoutNullStreams): Promise<string> {
  return new Promise((done, fail) => {
    let output = '';
    deno.stderr.on('data', (chunk) => {
      output += chunk;
      const address = /Listening on (http:\/\/[\d.:]+)\//.exec(output)?.[1];
      if (address) done(address);
    });
    deno.once('error', fail);
    deno.once('close', () => fail(new Error(`The function did not start:\n${output}`)));
  });
}

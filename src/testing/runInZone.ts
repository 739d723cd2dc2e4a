import { execFile } from 'node:child_process';
import { promisify } from 'node:util';

/**
 * What the code in `module` prints in a time zone. It runs in its own process, because the threads
 * of the tests keep the zone that they began with. Imports are relative to the project's folder.
 */
export async function runInZone(zone: string, module: string): Promise<string> {
  const { stdout } = await promisify(execFile)(
    process.execPath,
    ['--input-type=module', '--eval', module],
    { env: { ...process.env, TZ: zone } },
  );
  return stdout;
}

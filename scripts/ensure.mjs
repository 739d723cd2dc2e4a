// Installs the packages when they are missing or older than the lock file. Runs before everything
// else, on whatever Node the machine has: plain JavaScript without packages.
import { execSync } from 'node:child_process';
import { statSync } from 'node:fs';

function changedAt(path) {
  return statSync(path, { throwIfNoEntry: false })?.mtimeMs ?? 0;
}

if (changedAt('node_modules/.package-lock.json') < changedAt('package-lock.json')) {
  console.log('Installing packages …');
  execSync('npm ci --loglevel=error --no-audit --no-fund', { stdio: 'inherit' });
}

// Installs the packages when they are missing or older than the lock file. Runs before everything
// else, on whatever Node the machine has, so it is plain JavaScript without packages.
import { execSync } from 'node:child_process';
import { lstatSync, readFileSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { setTimeout } from 'node:timers/promises';

/** Holds the id of the process that installs. Not in the folder that `npm ci` empties. */
const LOCK = 'node_modules.lock';

function changedAt(path) {
  return statSync(path, { throwIfNoEntry: false })?.mtimeMs ?? 0;
}

function isOutdated() {
  // A link points to the packages of another checkout, which must not be changed.
  if (lstatSync('node_modules', { throwIfNoEntry: false })?.isSymbolicLink()) return false;
  return changedAt('node_modules/.package-lock.json') < changedAt('package-lock.json');
}

function takeLock() {
  try {
    writeFileSync(LOCK, String(process.pid), { flag: 'wx' });
    return true;
  } catch (error) {
    if (error.code !== 'EEXIST') throw error;
    removeLockOfEndedProcess();
    return false;
  }
}

function removeLockOfEndedProcess() {
  try {
    process.kill(Number(readFileSync(LOCK, 'utf8')), 0);
  } catch (error) {
    if (error.code === 'ESRCH') rmSync(LOCK, { force: true });
  }
}

if (Number.parseInt(process.versions.node, 10) < 20) {
  console.error(`Pultino needs Node 20 or newer, and this is Node ${process.versions.node}.`);
  process.exit(1);
}

if (isOutdated()) {
  while (!takeLock()) await setTimeout(200);
  try {
    // Another command may have installed the packages in the meantime.
    if (isOutdated()) {
      console.log('Installing packages …');
      execSync('npm ci --loglevel=error --no-audit --no-fund', { stdio: 'inherit' });
    }
  } finally {
    rmSync(LOCK);
  }
}

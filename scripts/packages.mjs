import { lstatSync, statSync } from 'node:fs';
import { join } from 'node:path';
import { root, run } from './programs.mjs';

// No package of the project needs its installation script.
const install = ['ci', '--ignore-scripts', '--no-audit', '--no-fund', '--loglevel=error'];

/** Installs the packages when they are missing or older than the lock file. */
export async function installPackages() {
  if (packagesAreCurrent(root)) return;
  console.log('Installing packages …');
  // On Windows npm is a script, which only a shell can start.
  const { ok } = await run('npm', install, { shown: true, shell: process.platform === 'win32' });
  if (!ok) throw new Error('The packages could not be installed: see above.');
}

/** @param {string} folder the project's */
export function packagesAreCurrent(folder) {
  const packages = join(folder, 'node_modules');
  // A linked folder belongs to another work tree, which others may be using: leave it to its owner.
  if (lstatSync(packages, { throwIfNoEntry: false })?.isSymbolicLink()) return true;
  // npm writes this file last, so an interrupted installation lacks it.
  const installed = statSync(join(packages, '.package-lock.json'), { throwIfNoEntry: false });
  return !!installed && installed.mtimeMs >= statSync(join(folder, 'package-lock.json')).mtimeMs;
}

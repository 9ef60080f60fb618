import { createHash } from 'node:crypto';
import { readdirSync, readFileSync, statSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { setContentPolicy } from './content-policy.mjs';
import { joinChunks } from './join-chunks.mjs';
import { root, runNode } from './programs.mjs';

const appSources = [
  'src',
  'public',
  'angular.json',
  'package.json',
  'package-lock.json',
  'tsconfig.json',
  'tsconfig.app.json',
  'tsconfig.worker.json',
  'scripts/content-policy.mjs',
  'scripts/join-chunks.mjs',
];
const testsOnly = /\.spec\.ts$|^src[\\/]testing[\\/]/;

// Each build of the app empties its folder first, so this note always tells of the build beside it.
const note = join(root, 'dist/app/built-from');

/**
 * Builds the local server, and the app when its sources differ from those of the last build.
 * @param {(text: string) => void} [say]
 */
export async function build(say = () => {}) {
  const sources = fingerprint(root, appSources, testsOnly);
  if (readIfThere(note) !== sources) {
    say('Building the app …');
    const { ok, output } = await runNode('ng', ['build', '--progress=false']);
    if (!ok) throw new Error(`${output}\nThe app could not be built.`);
    await joinChunks(join(root, 'dist/app/browser'));
    setContentPolicy(join(root, 'dist/app/browser'));
    writeFileSync(note, sources);
  }
  const { build: bundle } = await import('esbuild');
  await bundle(serverBundle);
}

/** @satisfies {import('esbuild').BuildOptions} */
export const nodeBundle = {
  absWorkingDir: root,
  bundle: true,
  platform: 'node',
  format: 'esm',
  packages: 'external',
  sourcemap: true,
  logLevel: 'silent',
};

/** @satisfies {import('esbuild').BuildOptions} */
export const serverBundle = {
  ...nodeBundle,
  entryPoints: ['server/main.ts'],
  outfile: 'dist/server/main.mjs',
};

/**
 * Changes with the name or the content of any file named or lying in a folder named.
 * @param {string} folder
 * @param {string[]} names
 * @param {RegExp} ignored
 */
export function fingerprint(folder, names, ignored) {
  const hash = createHash('sha256');
  for (const file of names.flatMap((name) => filesOf(folder, name)).sort()) {
    if (ignored.test(file)) continue;
    const content = readFileSync(join(folder, file));
    hash.update(`${file}\n${content.length}\n`).update(content);
  }
  return hash.digest('hex');
}

/**
 * @param {string} folder
 * @param {string} name
 */
function filesOf(folder, name) {
  if (statSync(join(folder, name)).isFile()) return [name];
  return readdirSync(join(folder, name), { recursive: true, encoding: 'utf8' })
    .map((file) => join(name, file))
    .filter((file) => statSync(join(folder, file)).isFile());
}

/** @param {string} file */
function readIfThere(file) {
  try {
    return readFileSync(file, 'utf8');
  } catch {
    return null;
  }
}

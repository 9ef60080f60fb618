import { spawn } from 'node:child_process';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';

export const root = fileURLToPath(new URL('..', import.meta.url));

/** The command-line programs of installed packages, run with this Node on every system alike. */
const programs = {
  eslint: 'node_modules/eslint/bin/eslint.js',
  ng: 'node_modules/@angular/cli/bin/ng.js',
  playwright: 'node_modules/@playwright/test/cli.js',
  prettier: 'node_modules/prettier/bin/prettier.cjs',
  tsc: 'node_modules/typescript/bin/tsc',
  vitest: 'node_modules/vitest/vitest.mjs',
};

/**
 * Runs a program or a script of the project.
 * @param {string} command a name of `programs`, or a script's path
 * @param {string[]} args
 * @param {{ env?: Record<string, string>, folder?: string, shown?: boolean, timeout?: number }} [options] `shown` prints its output while it runs
 */
export function runNode(command, args, { env, folder = root, shown = false, timeout } = {}) {
  const script = join(root, /** @type {Record<string, string>} */ (programs)[command] ?? command);
  return run(process.execPath, [script, ...args], { env, folder, shown, timeout });
}

/**
 * Runs any command to its end, or until `timeout` milliseconds are over. One that cannot start counts as failed.
 * @param {string} command
 * @param {string[]} args
 * @param {{ env?: Record<string, string>, folder?: string, shown?: boolean, shell?: boolean, timeout?: number }} options
 * @returns {Promise<{ ok: boolean, output: string }>}
 */
export function run(command, args, { env, folder = root, shown = false, shell = false, timeout }) {
  return new Promise((resolve) => {
    const child = spawn(command, args, {
      cwd: folder,
      env: { ...process.env, ...env },
      stdio: ['ignore', shown ? 'inherit' : 'pipe', shown ? 'inherit' : 'pipe'],
      shell,
      timeout,
    });
    let output = '';
    child.stdout?.setEncoding('utf8').on('data', (text) => (output += text));
    child.stderr?.setEncoding('utf8').on('data', (text) => (output += text));
    child.on('error', (error) => resolve({ ok: false, output: `${output}${error.message}\n` }));
    child.on('close', (code) => {
      if (child.killed) output += '\nStopped: it took too long.\n';
      resolve({ ok: code === 0, output });
    });
  });
}

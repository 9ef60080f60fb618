import { rmSync } from 'node:fs';
import { join } from 'node:path';
import { installBrowser } from './browser.mjs';
import { build } from './build.mjs';
import { installPackages } from './packages.mjs';
import { root, runNode } from './programs.mjs';
import { countPlaywright, countTests, countVitest } from './test-counts.mjs';

/** @typedef {{ passed: number, failed: number, output: string, remark?: string }} Result */

/** Something hangs, or fails wherever it is tried, when a run has not ended by then. */
const LIMIT = 30 * 60_000;

const deadline = Date.now() + LIMIT;
const reports = join(root, 'dist/reports');
const total = { passed: 0, failed: 0 };
/** @type {string[]} */
const failedSteps = [];

process.chdir(root);
await runAll();
if (failedSteps.length) console.log(`Failed: ${failedSteps.join(', ')}`);
console.log(`${total.passed} passed, ${total.failed} failed`);
process.exitCode = total.failed ? 1 : 0;

/** Stops at nothing, so that one run shows all failures. */
async function runAll() {
  if (!(await step('packages', () => prepare(installPackages)))) return;
  rmSync(reports, { recursive: true, force: true });

  const [hasBrowser, isBuilt] = await Promise.all([
    step('browser', () => prepare(installBrowser)),
    step('build', () => check(build)),
    step('formatting', () => checkWith('prettier', ['--check', '.'])),
    step('lint', () => checkWith('eslint', ['.', '--max-warnings=0'])),
    step('types', () => checkWith('tsc', ['-p', 'tsconfig.node.json'])),
    step('types of scripts', () => checkWith('tsc', ['-p', 'scripts'])),
    step('unit tests', unitTests),
    step('server tests', () => vitest('server')),
    step('script tests', () => vitest('scripts')),
  ]);
  // By themselves, so that their time limits hold on a small machine too.
  await step('browser tests', async () =>
    hasBrowser && isBuilt ? browserTests() : failure('They need a browser and the built app.'),
  );
}

/**
 * Adds up what a step counted and prints a line for it, with its output only when it failed.
 * @param {string} name
 * @param {() => Promise<Result>} work
 */
async function step(name, work) {
  const started = Date.now();
  const { passed, failed, output, remark } = await work();
  const seconds = Math.round((Date.now() - started) / 1000);
  total.passed += passed;
  total.failed += failed;
  const counts = passed + failed > 1 ? `: ${passed} passed, ${failed} failed` : '';
  console.log(`${failed ? '✗' : '✓'} ${name}${counts} (${seconds} s)`);
  if (remark) console.log(remark);
  if (failed) {
    failedSteps.push(name);
    console.log(`\n${output.trim()}\n`);
  }
  return failed === 0;
}

/** @type {(output: string) => Result} */
function failure(output) {
  return { passed: 0, failed: 1, output };
}

/** @type {(work: () => Promise<void>) => Promise<Result>} */
async function check(work) {
  try {
    await work();
    return { passed: 1, failed: 0, output: '' };
  } catch (error) {
    return failure(error instanceof Error ? error.message : String(error));
  }
}

/**
 * What only makes the checks possible counts when it fails.
 * @type {(work: () => Promise<void>) => Promise<Result>}
 */
async function prepare(work) {
  return { ...(await check(work)), passed: 0 };
}

/** @type {(command: string, args: string[]) => Promise<Result>} */
async function checkWith(command, args) {
  const { ok, output } = await runInTime(command, args);
  return ok ? { passed: 1, failed: 0, output } : failure(output);
}

/** @type {typeof runNode} */
function runInTime(command, args, options) {
  return runNode(command, args, { ...options, timeout: Math.max(deadline - Date.now(), 1) });
}

async function unitTests() {
  const report = join(reports, 'unit.json');
  // The report's file belongs to the first reporter.
  const reporters = ['--reporters=json', '--reporters=dot', `--output-file=${report}`];
  const { ok, output } = await runInTime('ng', ['test', '--no-progress', ...reporters]);
  return tested(output, countTests(ok, report, countVitest));
}

/** @type {(folder: string) => Promise<Result>} */
async function vitest(folder) {
  const report = join(reports, `${folder}.json`);
  const reporters = ['--reporter=dot', '--reporter=json', `--outputFile.json=${report}`];
  const { ok, output } = await runInTime('vitest', ['run', `--dir=${folder}`, ...reporters]);
  return tested(output, countTests(ok, report, countVitest));
}

/** Each test has a second try, so that chance alone fails nobody's work; whoever needed it is named. */
async function browserTests() {
  const report = join(reports, 'browser.json');
  // By its own limit, so that it still tells how far it came.
  const limit = `--global-timeout=${Math.max(deadline - Date.now(), 1)}`;
  const { ok, output } = await runNode(
    'playwright',
    ['test', '--retries=1', limit, '--reporter=dot,json'],
    { env: { PLAYWRIGHT_JSON_OUTPUT_FILE: report } },
  );
  return tested(output, countTests(ok, report, countPlaywright));
}

/** @type {(output: string, counts: import('./test-counts.mjs').Counts) => Result} */
function tested(output, { passed, failed, reason = '', remark }) {
  return { passed, failed, output: `${output}\n${reason}`, remark };
}

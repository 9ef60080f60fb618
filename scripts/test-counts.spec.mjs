/*
 * Checks how Vitest and Playwright reports turn into numbers of passed and failed tests. Small
 * builders make reports with just the fields that the counters read. Each case of the table goes
 * through a real file, because countTests reads its report from disk, while the last test hands
 * countPlaywright an object directly.
 */
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, it } from 'vitest';
import { countPlaywright, countTests, countVitest } from './test-counts.mjs';

let folder = '';
beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'reports-'));
});
afterEach(() => rmSync(folder, { recursive: true }));

/**
 * The first status is the file's own, the others are those of its tests; file('failed') is thus a
 * file that failed without any test.
 */
const file = (status, ...tests) => ({
  status,
  assertionResults: tests.map((test) => ({ status: test })),
});
const vitest = (passed, failed, ...testResults) => ({
  numPassedTests: passed,
  numFailedTests: failed,
  testResults,
});
const playwright = (expected, unexpected, ...errors) => ({
  stats: { expected, unexpected, flaky: 0 },
  errors,
});

// Each row holds the name, whether the runner was content, the counter, the report, and the
// expected passed and failed. For the file that did not load, the report's one failed test plus
// file('failed') makes 2; file('failed', 'failed') adds nothing, as its test is counted already.
it.each([
  ['all passed', true, countVitest, vitest(2, 0, file('passed', 'passed', 'passed')), 2, 0],
  ['a test failed', false, countVitest, vitest(1, 1, file('failed', 'passed', 'failed')), 1, 1],
  [
    'a file did not load',
    false,
    countVitest,
    vitest(1, 1, file('failed'), file('failed', 'failed')),
    1,
    2,
  ],
  ['an error outside the tests', false, countVitest, vitest(3, 0, file('passed', 'passed')), 3, 1],
  ['no test ran', true, countVitest, vitest(0, 0), 0, 1],
  ['browser tests passed', true, countPlaywright, playwright(3, 0), 3, 0],
  ['a browser test failed', false, countPlaywright, playwright(3, 1), 3, 1],
  ['a browser test file did not load', false, countPlaywright, playwright(0, 0, {}), 0, 1],
  ['the report is cut off', true, countVitest, '{"numPassedTests": 3', 0, 1],
  ['there is no report', true, countVitest, undefined, 0, 1],
])('counts when %s', (_case, ok, count, report, passed, failed) => {
  const reportFile = join(folder, 'report.json');
  // An undefined report leaves no file at all, and a string is written as it stands, so that the
  // JSON stays cut off.
  if (report) {
    writeFileSync(reportFile, typeof report === 'string' ? report : JSON.stringify(report));
  }
  expect(countTests(ok, reportFile, count)).toMatchObject({ passed, failed });
});

it('names the browser tests that needed a second try, and lets them pass', () => {
  const suites = [
    {
      title: 'orders.spec.ts',
      specs: [{ title: 'sends an order', tests: [{ status: 'expected' }] }],
      suites: [{ title: 'offline', specs: [{ title: 'keeps it', tests: [{ status: 'flaky' }] }] }],
    },
  ];
  const stats = { expected: 1, unexpected: 0, flaky: 1 };
  // The 2 passed are 1 expected and 1 flaky. The remark leads from the outermost suite's title
  // down to the test's.
  expect(countPlaywright({ stats, errors: [], suites })).toEqual({
    passed: 2,
    failed: 0,
    remark: 'Passed only at the second try: orders.spec.ts › offline › keeps it',
  });
});

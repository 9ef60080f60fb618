import { readFileSync } from 'node:fs';

/**
 * @typedef {{ passed: number, failed: number, reason?: string }} Counts
 * @typedef {{ name: string, status: string, assertionResults: { status: string }[] }} VitestFile
 * @typedef {{ numPassedTests: number, numFailedTests: number, testResults: VitestFile[] }} VitestReport
 * @typedef {{ stats: { expected: number, unexpected: number, flaky: number }, errors: unknown[] }} PlaywrightReport
 */

/** @type {(report: VitestReport) => Counts} */
export function countVitest(report) {
  const brokenFiles = report.testResults.filter(
    ({ status, assertionResults }) =>
      status === 'failed' && !assertionResults.some((test) => test.status === 'failed'),
  );
  return {
    passed: report.numPassedTests,
    failed: report.numFailedTests + brokenFiles.length,
  };
}

/** @type {(report: PlaywrightReport) => Counts} */
export function countPlaywright({ stats, errors }) {
  return { passed: stats.expected, failed: stats.unexpected + stats.flaky + errors.length };
}

/**
 * What a test run amounts to. One that ended badly without a failed test, or that ran none, counts as a failure.
 * @param {boolean} ok whether the runner itself was content
 * @param {string} reportFile
 * @param {(report: any) => Counts} count
 * @returns {Counts}
 */
export function countTests(ok, reportFile, count) {
  /** @type {Counts} */
  let counts;
  try {
    counts = count(JSON.parse(readFileSync(reportFile, 'utf8')));
  } catch {
    return { passed: 0, failed: 1, reason: 'The run left no readable report.' };
  }
  if (counts.failed > 0) return counts;
  if (!ok) return { ...counts, failed: 1, reason: 'The run failed outside its tests.' };
  if (counts.passed === 0) return { ...counts, failed: 1, reason: 'No test ran.' };
  return counts;
}

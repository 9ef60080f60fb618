import { readFileSync } from 'node:fs';

/**
 * @typedef {{ passed: number, failed: number, reason?: string, remark?: string }} Counts
 * @typedef {{ name: string, status: string, assertionResults: { status: string }[] }} VitestFile
 * @typedef {{ numPassedTests: number, numFailedTests: number, testResults: VitestFile[] }} VitestReport
 * @typedef {{ title: string, tests: { status: string }[] }} PlaywrightTest
 * @typedef {{ title: string, specs?: PlaywrightTest[], suites?: PlaywrightSuite[] }} PlaywrightSuite
 * @typedef {{ stats: { expected: number, unexpected: number, flaky: number }, errors: unknown[], suites?: PlaywrightSuite[] }} PlaywrightReport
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
export function countPlaywright({ stats, errors, suites = [] }) {
  const byChance = suites.flatMap(passedAtSecondTry);
  return {
    passed: stats.expected + stats.flaky,
    failed: stats.unexpected + errors.length,
    remark: byChance.map((name) => `Passed only at the second try: ${name}`).join('\n'),
  };
}

/** @type {(suite: PlaywrightSuite) => string[]} */
function passedAtSecondTry({ title, specs = [], suites = [] }) {
  const own = specs.filter(({ tests }) => tests.some(({ status }) => status === 'flaky'));
  return [...own.map((test) => test.title), ...suites.flatMap(passedAtSecondTry)].map(
    (name) => `${title} › ${name}`,
  );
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

import { readFileSync } from 'node:fs';

/** Opens this app when another one asks for it. */
export const OWN_SCHEME = 'duduzozivoderevode';

/** The apps that this one looks for, itself among them: a phone tells only of those that are named. */
export const SOUGHT_SCHEMES = ['vidodoredezi', OWN_SCHEME];

/** The app compares the installed version with its own at every start. */
export function appVersion() {
  const { version } = JSON.parse(readFileSync('package.json', 'utf8'));
  const [major, minor, patch] = version.split('.').map(Number);
  return { version, build: major * 10_000 + minor * 100 + patch };
}

/**
 * Puts a named part above the line that begins with a text, in place of the one that an earlier run put there.
 * @param {string} file for the message
 * @param {string} content
 * @param {{ name: string, part: string, above: string | RegExp, remark: (text: string) => string }} insertion
 */
export function insertAbove(file, content, { name, part, above, remark }) {
  const [start, end] = [remark(name), remark(`end of ${name}`)];
  const from = content.indexOf(start);
  const to = content.indexOf(end);
  const before =
    from < 0 || to < 0 ? content : content.slice(0, from) + content.slice(to + end.length + 1);
  const line = typeof above === 'string' ? new RegExp(`^ *${above}`, 'm') : above;
  if (!line.test(before)) throw new Error(`${file} has no ${above}`);
  return before.replace(line, (found) => `${start}${part}\n${end}\n${found}`);
}

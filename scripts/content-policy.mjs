import { createHash } from 'node:crypto';
import { readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';

/** The build leaves a stylesheet to be put in force by an attribute, which no page with a policy runs. */
const WAITING_STYLES = ` media="print" onload="this.media='all'"`;
const APPLY_STYLES = `<script>document.addEventListener('load', ({ target }) => {
  if (target.media === 'print') target.media = 'all';
}, true);</script>`;

/**
 * Lets the built page run nothing but the app's own scripts. It comes last: the policy names the
 * page's inline scripts as they stand.
 * @param {string} folder
 */
export function setContentPolicy(folder) {
  const file = join(folder, 'index.html');
  const page = readFileSync(file, 'utf8')
    .replace('<link rel="stylesheet"', `${APPLY_STYLES}$&`)
    .replace(WAITING_STYLES, ' media="print"');
  const policy = `<meta http-equiv="Content-Security-Policy" content="${contentPolicy(page)}">`;
  const guarded = page.replace(/<meta charset="utf-8"\s*\/?>/, `$&${policy}`);
  if (guarded === page) throw new Error('The built page has no place for its content policy.');
  writeFileSync(file, guarded);
}

/** @param {string} page */
function contentPolicy(page) {
  const inlineScripts = [...page.matchAll(/<script>([^]*?)<\/script>/g)].map(
    ([, script]) => `'sha256-${createHash('sha256').update(script).digest('base64')}'`,
  );
  return [
    "default-src 'none'",
    // SQLite is WebAssembly.
    `script-src 'self' 'wasm-unsafe-eval' ${inlineScripts.join(' ')}`,
    "worker-src 'self'",
    // Angular and Ionic add the styles of each component to the page.
    "style-src 'self' 'unsafe-inline'",
    "font-src 'self'",
    // Messages from the service may show pictures of any address.
    "img-src 'self' data: blob: https: http:",
    // The deployment names its service when the app starts, and a demo server can be typed.
    "connect-src 'self' https: http:",
    "base-uri 'self'",
    "form-action 'none'",
  ].join('; ');
}

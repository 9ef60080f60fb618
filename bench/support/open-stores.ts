import { basename } from 'node:path';
import type { BrowserContext, Page } from '@playwright/test';
import { build } from 'esbuild';
import type {} from './stores-page';

const address = 'http://localhost/stores/';
const sqlite = 'node_modules/@sqlite.org/sqlite-wasm/dist/sqlite3.wasm';

let scripts: Promise<Map<string, string>> | undefined;

/**
 * Opens a page that holds the app's stores and none of its screens: `page.evaluate(() => stores.stockTakes …)`.
 * They work on the browser's own database, which the context keeps when the page is gone.
 */
export async function openStores(context: BrowserContext): Promise<Page> {
  const bundled = await (scripts ??= bundle());
  await context.route(`${address}**`, (route) => {
    const file = route.request().url().slice(address.length);
    if (!file)
      return route.fulfill({
        contentType: 'text/html',
        body: '<script type="module" src="page"></script>',
      });
    if (file.endsWith('.wasm')) return route.fulfill({ path: sqlite });
    return route.fulfill({ contentType: 'text/javascript', body: bundled.get(file) });
  });
  const page = await context.newPage();
  await page.goto(address);
  await page.waitForFunction(() => 'stores' in globalThis);
  return page;
}

async function bundle(): Promise<Map<string, string>> {
  const { outputFiles } = await build({
    entryPoints: {
      page: 'bench/support/stores-page.ts',
      'sqlite.worker': 'src/platform/sqlite/sqlite.worker.ts',
    },
    outdir: '/',
    bundle: true,
    format: 'esm',
    minify: true,
    external: ['node:*'],
    write: false,
  });
  return new Map(outputFiles.map(({ path, text }) => [basename(path, '.js'), text]));
}

import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { browserLaunch, installBrowser } from './browser.mjs';
import { build, nodeBundle } from './build.mjs';
import { installPackages } from './packages.mjs';
import { root, runNode } from './programs.mjs';

process.chdir(root);
try {
  await installPackages();
  await installBrowser();
  await build(console.log);
  await buildEmptyApp();
  process.exitCode = (await runBenches()) ? 0 : 1;
} catch (error) {
  console.error(error instanceof Error ? error.message : error);
  process.exitCode = 1;
}

async function buildEmptyApp() {
  const { ok, output } = await runNode('ng', ['build', '--progress=false'], {
    folder: join(root, 'bench/empty-app'),
  });
  if (!ok) throw new Error(`${output}\nThe empty app could not be built.`);
}

/** Runs one bench after the other and prints a line each; resolves to whether all kept their limits. */
async function runBenches() {
  const names = readdirSync('bench').filter((name) => name.endsWith('.bench.ts'));
  await bundle(names);
  // Lets a bench use the app's services.
  await import('@angular/compiler');
  const { chromium } = await import('@playwright/test');
  const browser = await chromium.launch(browserLaunch());
  let allWithin = true;
  for (const name of names) {
    const file = join(root, 'dist/bench', name.replace(/\.ts$/, '.js'));
    try {
      const { default: bench } = await import(pathToFileURL(file).href);
      /** @type {import('../bench/support/measure').Measure} */
      const { name: work, value, unit, atMost } = await bench(browser);
      const figure = value.toFixed(unit === '×' ? 2 : 0);
      console.log(`${work} ${figure} ${unit} (at most ${atMost} ${unit})`);
      // Written so that a figure that is no number is over the limit too.
      if (!(Number(figure) <= atMost)) allWithin = false;
    } catch (error) {
      console.log(`${name} failed:`, error);
      allWithin = false;
    }
  }
  await browser.close();
  return allWithin;
}

/** @param {string[]} names */
async function bundle(names) {
  const { build: bundleFiles } = await import('esbuild');
  const notForNode = /^(@ionic|@stencil|@uirouter|ionicons)\b/;
  await bundleFiles({
    ...nodeBundle,
    entryPoints: names.map((name) => `bench/${name}`),
    outdir: 'dist/bench',
    packages: 'bundle',
    plugins: [
      {
        name: 'packages that Node can load stay outside',
        setup({ onResolve }) {
          onResolve({ filter: /^[^./]/ }, ({ path, kind }) =>
            kind === 'entry-point' || notForNode.test(path) ? undefined : { path, external: true },
          );
        },
      },
    ],
  });
}

import { readFileSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';

/** From this size on, a file of the first load holds packages that the others stand on. */
const LARGE = 90_000;

/**
 * Joins the many small files that a build leaves. The first load becomes two files of like size,
 * which the browser reads at the same time.
 * @param {string} folder
 */
export async function joinChunks(folder) {
  const { rolldown } = await import('rolldown');
  const pageFile = join(folder, 'index.html');
  const page = readFileSync(pageFile, 'utf8');
  const [main] = /main-\w+\.js/.exec(page) ?? [];
  if (!main) throw new Error('The built page names no main script.');
  const firstLoad = withImports(folder, main);
  /** @param {string} path */
  const holdsPackages = (path) =>
    firstLoad.has(path) && !path.endsWith(main) && statSync(path).size > LARGE;

  const bundle = await rolldown({
    input: join(folder, main),
    logLevel: 'silent',
    plugins: [
      {
        name: 'leave out what only later screens use',
        // The build loads whole packages along for the order's sake; nothing in the first load needs it.
        transform: (code, path) =>
          firstLoad.has(path) ? code.replace(/\bimport"\.\/[\w-]+\.js";/g, '') : undefined,
      },
    ],
  });
  const { output } = await bundle.generate({
    entryFileNames: 'main-[hash].js',
    chunkFileNames: 'chunk-[hash].js',
    minify: { mangle: false, compress: false },
    codeSplitting: { groups: [{ name: 'packages', test: holdsPackages }] },
  });
  const used = await bundle.watchFiles;
  await bundle.close();

  for (const path of used) rmSync(path);
  let start = { fileName: main, imports: /** @type {string[]} */ ([]) };
  for (const chunk of output) {
    if (chunk.type !== 'chunk') continue;
    writeFileSync(join(folder, chunk.fileName), chunk.code);
    if (chunk.isEntry) start = chunk;
  }
  const preloads = start.imports.map((file) => `<link rel="modulepreload" href="${file}">`);
  writeFileSync(
    pageFile,
    page
      .replace(/<link rel="modulepreload"[^>]*>/g, '')
      .replace('</head>', `${preloads.join('')}</head>`)
      .replaceAll(main, start.fileName),
  );
}

/**
 * The file with all that it cannot start without.
 * @param {string} folder
 * @param {string} file
 */
function withImports(folder, file, found = new Set()) {
  const path = join(folder, file);
  if (found.has(path)) return found;
  found.add(path);
  for (const [, name] of readFileSync(path, 'utf8').matchAll(
    /(?:from|import)\s*"\.\/([\w-]+\.js)"/g,
  )) {
    withImports(folder, name, found);
  }
  return found;
}

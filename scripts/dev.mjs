import { nodeBundle } from './build.mjs';
import { installPackages } from './packages.mjs';
import { freePort } from './port.mjs';
import { root, run, runNode } from './programs.mjs';

// In folders of their own, so that `npm start` keeps its build.
const appFolder = 'dist/dev';
const serverFile = 'dist/dev-server/main.mjs';

process.chdir(root);
try {
  const port = await freePort();
  await installPackages();

  const { context } = await import('esbuild');
  const server = await context({
    ...nodeBundle,
    entryPoints: ['server/main.ts'],
    outfile: serverFile,
    logLevel: 'warning',
  });
  await server.rebuild();
  await server.watch();

  const watch = ['build', '--watch', '--configuration=development', `--output-path=${appFolder}`];
  await Promise.all([
    runNode('ng', watch, { shown: true }),
    run(process.execPath, ['--watch', '--watch-preserve-output', serverFile], {
      env: { PORT: port, APP_FOLDER: `${appFolder}/browser` },
      shown: true,
    }),
  ]);
} catch (error) {
  console.error(error instanceof Error ? error.message : error);
  process.exitCode = 1;
}

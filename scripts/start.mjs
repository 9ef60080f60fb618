import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { build, serverBundle } from './build.mjs';
import { installPackages } from './packages.mjs';
import { freePort } from './port.mjs';
import { root } from './programs.mjs';

process.chdir(root);
try {
  // Asked first, so that nobody waits for a build that then cannot be served.
  process.env['PORT'] = await freePort();
  await installPackages();
  await build(console.log);
  await import(pathToFileURL(join(root, serverBundle.outfile)).href);
} catch (error) {
  console.error(error instanceof Error ? error.message : error);
  process.exitCode = 1;
}

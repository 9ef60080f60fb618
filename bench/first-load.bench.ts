import { gzipSync } from 'node:zlib';
import type { Browser, Request } from '@playwright/test';
import { startLocalServer } from '../server/local-server';
import { firstVisit, signInField } from './support/first-visit';
import type { Measure } from './support/measure';

/** What has to come over the network before anybody can sign in. */
export default async function firstLoad(browser: Browser): Promise<Measure> {
  const server = await startLocalServer({ port: 0, appFolder: 'dist/app/browser' });
  // The database loads in the background: held back, it counts only if the screen waits for it.
  server.delay('worker-*', 5000);
  const sizes = await firstVisit(browser, server.url, signInField, ({ loaded }) =>
    Promise.all(loaded.map(compressedSize)),
  );
  await server.close();
  const bytes = sizes.reduce((sum, size) => sum + size, 0);
  return { name: 'first load', value: bytes / 1000, unit: 'kB', atMost: 350 };
}

async function compressedSize(request: Request): Promise<number> {
  const body = await (await request.response())!.body();
  return Math.min(body.length, gzipSync(body).length);
}

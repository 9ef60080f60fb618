/*
 * Two local servers run side by side, one for the app and one for the empty app, and the median
 * time of first visits to each becomes a ratio that may reach 1.5.
 */
import type { Browser } from '@playwright/test';
import { startLocalServer } from '../server/local-server';
import { firstVisit, signInField } from './support/first-visit';
import { timesSlower, type Measure } from './support/measure';

/** The way to the sign-in screen, against that to an empty app of the same framework. */
export default async function coldStart(browser: Browser): Promise<Measure> {
  // Port 0 asks the system for a free port, so the two servers can't collide.
  const app = await startLocalServer({ port: 0, appFolder: 'dist/app/browser' });
  const emptyApp = await startLocalServer({ port: 0, appFolder: 'dist/empty-app/browser' });
  const value = await timesSlower(
    () => firstVisit(browser, app.url, signInField, ({ milliseconds }) => milliseconds),
    () => firstVisit(browser, emptyApp.url, 'ion-content', ({ milliseconds }) => milliseconds),
    15,
  );
  await Promise.all([app.close(), emptyApp.close()]);
  return { name: 'cold start', value, unit: '×', atMost: 1.5 };
}

/*
 * Checks which answers a `LoadedList` accepts, using promises that the test settles by hand to
 * control the order of arrival. The cases cover a change of outlet, a failed reload and the end of
 * the screen.
 */
import { TestBed } from '@angular/core/testing';
import { later } from '../../../testing/fake-server';
import { LoadedList } from './loaded-list';

describe('a list that belongs to an outlet', () => {
  // The constructor injects `DestroyRef`, so it needs an injection context.
  const list = () => TestBed.runInInjectionContext(() => new LoadedList<string>());

  it('is empty at the change of outlet, and takes the newest answer alone', async () => {
    const orders = list();
    expect(await orders.load('quay', async () => ['cod'])).toBe(true);
    const slow = later<string[]>();
    // Another owner clears 'cod' before the request settles.
    const overtaken = orders.load('mill', () => slow.promise);
    expect([orders.entries(), orders.loading()]).toEqual([null, true]);
    await orders.load('dock', async () => []);
    slow.reject(new Error());
    // A rejected but overtaken load still gives true, so its caller reports no failure.
    expect(await overtaken).toBe(true);
    expect([orders.entries(), orders.loading(), orders.failed()]).toEqual([[], false, false]);
  });

  it('tells a failure from none, and keeps the entries when they cannot be read again', async () => {
    const orders = list();
    const fail = () => Promise.reject(new Error());
    expect(await orders.load('quay', fail)).toBe(false);
    expect([orders.entries(), orders.failed()]).toEqual([null, true]);
    await orders.load('quay', async () => ['cod']);
    expect(orders.failed()).toBe(false);
    // The owner is still 'quay', so nothing is cleared.
    await orders.load('quay', fail);
    expect([orders.entries(), orders.failed()]).toEqual([['cod'], true]);
  });

  it('drops an answer after its screen has ended', async () => {
    const orders = list();
    const slow = later<string[]>();
    const load = orders.load('quay', () => slow.promise);
    // Destroying the injector runs the `onDestroy` callback, which cancels the run.
    TestBed.resetTestingModule();
    slow.reject(new Error());
    expect(await load).toBe(true);
  });
});

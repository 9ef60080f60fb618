/*
 * Tests how `TaskPhotos` counts photos and opens its menu, against a fake server. Before each test
 * the shared `held` signal gets a task with four sub-tasks, and `TaskPhotos` is created in an
 * injection context because its constructor injects and registers effects. Counting starts from
 * such an effect, so the first test has to tick before it looks at requests.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ApiService } from '../../../common/api.service';
import { fakePlatform } from '../../../testing/fake-platform';
import { FakeServer, later, settled, status } from '../../../testing/fake-server';
import { TestDialogs } from '../../../testing/test-dialogs';
import { Dialogs } from '../../core/dialogs/dialogs';
import { ServerService } from '../../core/server/server.service';
import { ResumePolicy } from '../../core/session/resume-policy';
import { isDone, type OpenTask } from './open-task';
import { TaskPhotos } from './task-photos';

describe("the photos of a task's results", () => {
  const photo = { id: 1, documentName: 'a.jpg', uploadDate: '2027-03-05' };
  const held = signal<OpenTask | null>(null);
  const subTask = (id: string, result: object) => ({ id, name: id, result: { id, ...result } });
  let server: FakeServer;
  let photos: TaskPhotos;

  beforeEach(() => {
    server = new FakeServer();
    TestBed.configureTestingModule({
      providers: [
        server.provider,
        ...fakePlatform({ facts: { hasDevice: true } }),
        { provide: Dialogs, useClass: TestDialogs },
        { provide: ServerService, useValue: {} },
        { provide: ResumePolicy, useValue: {} },
      ],
    });
    TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
    // Results 1, 2 and 3 are completed and 4 is not, so `isDone` as the `counts` filter leaves
    // three to be counted.
    const subTasks = ['1', '2', '3', '4'].map((id) => subTask(id, { completed: id !== '4' }));
    const task = { id: '1', name: 'Closing', subTasks };
    held.set({ companyId: '7', personId: '31', date: '2027-03-05', task });
    photos = TestBed.runInInjectionContext(
      () => new TaskPhotos(held, { subtype: 3001, quality: 80, counts: isDone }),
    );
  });

  it('are counted without keeping other requests waiting', async () => {
    // One promise answers all three lists, so a single `resolve` frees both lanes at once.
    const slow = later<unknown>();
    for (const id of ['1', '2', '3']) server.on(`GET documents/list/3000/${id}`, slow.promise);
    TestBed.tick();
    await settled();
    // Two lanes are busy with two of the three results; the third stays in `waiting` until a lane
    // has its answer.
    expect(server.requests).toHaveLength(2);
    slow.resolve([photo, photo]);
    await settled();
    await settled();
    expect(server.requests).toHaveLength(3);
    // Result 4 was filtered out and has no entry, which `countOf` turns into 0.
    expect(['1', '2', '3', '4'].map((id) => photos.countOf({ id }))).toEqual([2, 2, 2, 0]);
  });

  it('open no menu when they cannot be read', async () => {
    server.on('GET documents/list/3000/1', status(500));
    await photos.showMenu(held()!.task.subTasks![0]);
    const dialogs = TestBed.inject(Dialogs) as TestDialogs;
    expect(dialogs.shown[0].text).toBe('The photos could not be loaded. Please try again.');
    expect(dialogs.loading()).toBe(false);
  });
});

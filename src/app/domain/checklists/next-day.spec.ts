import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ApiService } from '../../../common/api.service';
import { fakePlatform } from '../../../testing/fake-platform';
import { FakeServer, status } from '../../../testing/fake-server';
import { Dialogs, type PopupOptions } from '../../core/dialogs/dialogs';
import { CURRENT_SCREEN } from '../../core/navigation/current-screen';
import { listenForNextDay } from './next-day';
import type { OpenTask } from './open-task';
import { TaskNotes } from './task-notes';

const DATE = 'GET companyDates/currentBusinessDate/7';

it('comes to a tablet that never sleeps, and ends the note of the day before', async () => {
  vi.useFakeTimers();
  const task = { id: '1', name: 'Closing', subTasks: [{ id: '5', name: 'Bins' }] };
  const held = signal<OpenTask | null>({
    companyId: '7',
    personId: '31',
    date: '2027-03-05',
    task,
  });
  const server = new FakeServer().on(DATE, '2027-03-05');
  const close = vi.fn();
  const dialogs = {
    open: (options: PopupOptions) => ({ options, close, closed: new Promise<void>(() => {}) }),
    showLoading: () => () => {},
  };
  TestBed.configureTestingModule({
    providers: [
      server.provider,
      fakePlatform(),
      TaskNotes,
      { provide: Dialogs, useValue: dialogs },
      { provide: CURRENT_SCREEN, useValue: { shown: signal(true) } },
    ],
  });
  TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
  try {
    TestBed.runInInjectionContext(() =>
      listenForNextDay(held, (date) => held.update((it) => ({ ...it!, date }))),
    );
    void TestBed.inject(TaskNotes).edit(held, task.subTasks[0]);
    await vi.advanceTimersByTimeAsync(60 * 60_000);
    // Read again, as after a tick.
    held.update((it) => ({ ...it! }));
    await vi.advanceTimersByTimeAsync(1000);
    expect([held()!.date, close.mock.calls.length]).toEqual(['2027-03-05', 0]);

    server.on(DATE, status(503));
    await vi.advanceTimersByTimeAsync(60 * 60_000);
    server.on(DATE, () => new Promise((resolve) => setTimeout(resolve, 8000, '2027-03-06')));
    await vi.advanceTimersByTimeAsync(20_000);
    expect(held()!.date).toBe('2027-03-06');
    expect(close).toHaveBeenCalled();
  } finally {
    vi.useRealTimers();
  }
});

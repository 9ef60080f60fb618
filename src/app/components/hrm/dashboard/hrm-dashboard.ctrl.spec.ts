/*
 * Runs the dashboard against a fake server through three visits and reads the number it shows. The
 * count needs two requests, upcoming and past, and the past one fails, answers and fails again.
 */
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { StateService } from '@uirouter/core';
import { ApiService } from '../../../../common/api.service';
import { fakePlatform } from '../../../../testing/fake-platform';
import { FakeServer, status } from '../../../../testing/fake-server';
import { TestDialogs } from '../../../../testing/test-dialogs';
import { Dialogs } from '../../../core/dialogs/dialogs';
import { HrmDashboardCtrl } from './hrm-dashboard.ctrl';

it('counts the person’s absence requests at every visit, and keeps the number when that fails', async () => {
  const [UPCOMING, PAST] = ['upcoming', 'past'].map(
    (when) => `GET hrm/absences/personRequests/31/${when}`,
  );
  const server = new FakeServer().on(UPCOMING, [{ id: 1 }, { id: 2 }]).on(PAST, () => status(503));
  TestBed.configureTestingModule({
    providers: [
      provideIonicAngular({ animated: false }),
      server.provider,
      fakePlatform({ settings: { currentPersonId: '31' } }),
      { provide: Dialogs, useClass: TestDialogs },
      { provide: StateService, useValue: {} },
    ],
  });
  TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
  const dialogs = TestBed.inject(Dialogs);
  const dashboard = TestBed.createComponent(HrmDashboardCtrl);
  const visit = async () => {
    dashboard.componentInstance.beforeEnter();
    // beforeEnter returns no promise, so the end of loading marks the end of the count. The wait
    // cannot pass too early, as loading starts before beforeEnter returns.
    await vi.waitFor(() => expect(dialogs.loading()).toBe(false));
    await dashboard.whenStable();
    return (dashboard.nativeElement as HTMLElement).querySelector('.figure')!.textContent;
  };
  // The two upcoming requests were read, but half a count is not shown.
  expect(await visit()).toBe('');
  server.on(PAST, [{ id: 3 }]);
  // Two upcoming and one past.
  expect(await visit()).toBe('3');
  server.on(PAST, () => status(503));
  expect(await visit()).toBe('3');
});

import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { StateService } from '@uirouter/core';
import { ApiService } from '../../../../common/api.service';
import { LocalStorageService } from '../../../../common/storage/local-storage.service';
import { fakePlatform } from '../../../../testing/fake-platform';
import { FakeServer, later } from '../../../../testing/fake-server';
import { memoryDatabase } from '../../../../testing/memory-database';
import { screenReady } from '../../../../testing/screen-ready';
import { TestDialogs } from '../../../../testing/test-dialogs';
import { Dialogs } from '../../../core/dialogs/dialogs';
import { EventBus } from '../../../core/event-bus';
import { HaccpBodyCheckListCtrl } from './body-check-list.ctrl';
import { HaccpBodyCheckService } from './haccp-body-check.service';

const SEND = 'POST haccp/v2/check/body';

it('follows checks that are saved and sent while it is shown, and the outlet', async () => {
  const answer = later();
  const server = new FakeServer().on(SEND, answer.promise);
  TestBed.configureTestingModule({
    providers: [
      provideIonicAngular(),
      server.provider,
      memoryDatabase(),
      ...fakePlatform({ settings: { currentCompanyId: '7' } }),
      { provide: Dialogs, useClass: TestDialogs },
      { provide: StateService, useValue: {} },
    ],
  });
  TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
  const fixture = TestBed.createComponent(HaccpBodyCheckListCtrl);
  fixture.componentInstance.beforeEnter();
  const page = fixture.nativeElement as HTMLElement;
  const ready = async () => {
    await screenReady(fixture);
  };
  const rows = () =>
    [...page.querySelectorAll('check-row h2')].map((row) => row.textContent!.trim());
  const hasBanner = () => page.querySelector('local-checks-banner') !== null;
  await ready();
  expect(page.textContent).toContain('No Body Temp Checks');

  void TestBed.inject(HaccpBodyCheckService).saveBodyRecord({
    employeeId: '-1',
    employeeName: 'Customer',
    limitId: '5',
    companyId: '7',
    actionId: '3',
    actionDescription: 'Send home',
    temperature: 39,
    note: '',
    created: Date.now(),
    compliant: false,
  });
  await ready();
  expect([rows(), hasBanner()]).toEqual([['Customer'], true]);
  answer.resolve({ recordId: 1 });
  await ready();
  expect([rows(), hasBanner()]).toEqual([['Customer'], false]);

  TestBed.inject(LocalStorageService).set('currentCompanyId', '8');
  TestBed.inject(EventBus).emit('companyChanged', '8');
  await fixture.whenStable();
  expect(rows()).toEqual([]);
});

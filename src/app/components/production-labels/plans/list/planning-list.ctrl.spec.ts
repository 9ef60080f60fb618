import { ApplicationRef } from '@angular/core';
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { StateService, TransitionService } from '@uirouter/core';
import { vi } from 'vitest';
import { ApiService } from '../../../../../common/api.service';
import { fakePlatform } from '../../../../../testing/fake-platform';
import {
  FakeServer,
  later,
  type SentRequest,
  settled,
  status,
} from '../../../../../testing/fake-server';
import { TestDialogs } from '../../../../../testing/test-dialogs';
import { Clock } from '../../../../core/clock';
import { Dialogs } from '../../../../core/dialogs/dialogs';
import { EventBus } from '../../../../core/event-bus';
import { CURRENT_SCREEN } from '../../../../core/navigation/current-screen';
import { OutletChoice } from '../../../../domain/outlets/outlet-choice';
import { PlanningListController } from './planning-list.ctrl';

const PLANS = 'GET TransactionServiceManager/transaction';
const DELETE = 'DELETE TransactionServiceManager/transaction/9';

const plans = [
  { id: '9', outletId: '2', ourRef: 'P9', dueDate: '2024-03-05', delivered: false },
  { id: '10', outletId: '2', ourRef: 'P10', dueDate: '2024-03-06', delivered: false },
  { id: '8', outletId: '3', ourRef: 'P8', dueDate: '2024-03-06', delivered: true },
];

describe('the list of production plans', () => {
  let server: FakeServer;
  let dialogs: TestDialogs;
  let screen: ComponentFixture<PlanningListController>;

  const ofOutlet = ({ query }: SentRequest) =>
    plans.filter(({ outletId }) => outletId === query['companyId']);
  const ready = async () => {
    for (let i = 0; i < 5; i++) {
      await settled();
      await TestBed.inject(ApplicationRef).whenStable();
    }
  };
  const page = () => screen.nativeElement as HTMLElement;
  const text = () => page().textContent.replace(/\s+/g, ' ');
  const rows = () =>
    [...page().querySelectorAll('ion-item h2')].map((heading) =>
      heading.textContent.replace(/\s+/g, ' ').trim(),
    );
  const tap = async (selector: string) => {
    page().querySelector<HTMLElement>(selector)!.click();
    await ready();
  };

  beforeEach(async () => {
    server = new FakeServer().on(PLANS, ofOutlet);
    const outlets = [
      { id: '2', companyName: 'Quay' },
      { id: '3', companyName: 'Mill' },
    ];
    TestBed.configureTestingModule({
      providers: [
        provideIonicAngular(),
        server.provider,
        ...fakePlatform({
          settings: { currentCompanyId: '2' },
          secrets: { userInfo: JSON.stringify({ allowedCompanies: outlets }) },
        }),
        { provide: Dialogs, useClass: TestDialogs },
        { provide: StateService, useValue: {} },
        {
          provide: TransitionService,
          useValue: { onBefore: () => undefined, onSuccess: () => undefined },
        },
        { provide: CURRENT_SCREEN, useValue: { shown: () => true } },
      ],
    });
    TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
    vi.spyOn(TestBed.inject(Clock), 'today').mockReturnValue('2024-03-05');
    dialogs = TestBed.inject(Dialogs) as TestDialogs;
    screen = TestBed.createComponent(PlanningListController);
    screen.componentInstance.beforeEnter();
    await ready();
  });

  it('shows the plans of the outlet chosen last, and none of another when that fails', async () => {
    expect(rows()).toEqual(['PLANNING Our Ref: P10', 'ACTIVE Our Ref: P9']);
    const late = later();
    server.on(PLANS, () => late.promise);
    screen.componentInstance.beforeEnter();
    server.on(PLANS, () => status(500));
    TestBed.inject(OutletChoice).choose('3');
    TestBed.inject(EventBus).emit('companyChanged', '3');
    await ready();
    late.resolve(plans);
    await ready();
    expect(rows()).toEqual([]);
    expect(text()).toContain('The plans could not be loaded');
    expect(text()).not.toContain('There are no');
    expect(dialogs.loading()).toBe(false);

    server.on(PLANS, ofOutlet);
    await tap('not-loaded ion-button');
    expect(rows()).toEqual(['COMPLETED Our Ref: P8']);
  });

  it('says why a plan was not deleted', async () => {
    const notDeleted = 'An error occurred while deleting transaction. Please try again later!';
    const remove = async () => {
      dialogs.answers['Warning'] = ['Yes'];
      await tap('ion-item-sliding:last-child [aria-label=Delete]');
    };
    for (const [answer, expected] of [
      [{ result: 'FAILED', payload: 'It is being made.' }, 'It is being made.'],
      [{ result: 'FAILED', payload: '' }, notDeleted],
      [status(500), notDeleted],
    ]) {
      server.on(DELETE, answer);
      await remove();
      expect(dialogs.shown.at(-1)).toMatchObject({ title: 'Error', text: expected });
    }
    server.on(DELETE, { result: 'SUCCESS' }).on(PLANS, () => status(500));
    await remove();
    expect(rows()).toEqual(['PLANNING Our Ref: P10']);
  });

  it('takes out a plan whose deletion got no answer, but was done', async () => {
    dialogs.answers['Warning'] = ['Yes'];
    server.on(DELETE, () => {
      server.on(PLANS, [plans[1]]);
      throw new TypeError('The connection was lost');
    });
    await tap('ion-item-sliding:last-child [aria-label=Delete]');
    expect(dialogs.shown.map(({ title }) => title)).toEqual(['Warning']);
    expect(rows()).toEqual(['PLANNING Our Ref: P10']);
  });
});

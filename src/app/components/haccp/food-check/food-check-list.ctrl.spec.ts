import { signal } from '@angular/core';
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { StateService } from '@uirouter/core';
import { fakePlatform } from '../../../../testing/fake-platform';
import { FakeServer } from '../../../../testing/fake-server';
import { memoryDatabase } from '../../../../testing/memory-database';
import { screenReady } from '../../../../testing/screen-ready';
import { TestDialogs } from '../../../../testing/test-dialogs';
import { Clock } from '../../../core/clock';
import { Dialogs } from '../../../core/dialogs/dialogs';
import { CURRENT_SCREEN } from '../../../core/navigation/current-screen';
import { HACCPService } from '../../../domain/haccp/haccp.service';
import { HaccpCommonService } from '../haccp-common.service';
import { HACCPFoodCheckListCtrl } from './food-check-list.ctrl';

const QUAY = '7';

describe('the list of food checks', () => {
  const go = vi.fn();
  let store: HACCPService;
  let fixture: ComponentFixture<HACCPFoodCheckListCtrl>;

  beforeEach(async () => {
    go.mockClear();
    TestBed.configureTestingModule({
      providers: [
        provideIonicAngular({ animated: false }),
        fakePlatform({ settings: { currentCompanyId: QUAY } }),
        new FakeServer().provider,
        memoryDatabase(),
        { provide: Dialogs, useClass: TestDialogs },
        { provide: StateService, useValue: { go } },
        { provide: CURRENT_SCREEN, useValue: { params: {}, shown: signal(true) } },
      ],
    });
    vi.spyOn(TestBed.inject(Clock), 'now').mockReturnValue(daysAgo(0));
    store = TestBed.inject(HACCPService);
    await TestBed.inject(HaccpCommonService).createTables();
    fixture = TestBed.createComponent(HACCPFoodCheckListCtrl);
  });

  const daysAgo = (days: number) => new Date(2027, 0, 15 - days, 15, 4, 9).getTime();
  /** Begun some days ago, with a check on each of the days named next; a minus marks those that wait. */
  async function follow(foodTypeName: string, begun: number, checks: string[], batchNo?: string) {
    const localFoodRecordId = foodTypeName;
    const own = { companyId: QUAY, localFoodRecordId };
    const startTime = daysAgo(begun);
    await store.addFoodRecord({
      ...own,
      foodTypeName,
      foodOperationName: 'Cooking',
      startTime,
      batchNo,
    });
    for (const check of checks) {
      const day = Math.abs(Number(check));
      await store.addFoodCheck({
        ...own,
        id: foodTypeName + check,
        temperature: day,
        startTime: daysAgo(day),
        isUploaded: !check.startsWith('-'),
        compliant: true,
        correctiveAction: 'None',
      });
    }
  }
  async function enter(): Promise<void> {
    fixture.componentInstance.beforeEnter();
    await screenReady(fixture);
  }
  const page = () => fixture.nativeElement as HTMLElement;
  const rows = () =>
    [...page().querySelectorAll('check-row')].map((row) =>
      row.textContent.replace(/\s+/g, ' ').trim(),
    );

  it('shows each food by its newest check, and forgets what was sent a week ago', async () => {
    await follow('Soup', 8, ['8', '1'], '12a');
    await follow('Pie', 8, ['-8'], 'undefined');
    await follow('Crab', 8, ['8']);
    await follow('Curry', 9, []);
    await follow('Burger', 2, []);
    await follow('Salmon', 0, ['0']);
    await enter();
    expect(rows()).toEqual([
      'Salmon (Cooking 0°) 3:04:09 PM | 1/15/27 | None',
      'b# 12a Soup (Cooking 1°) 3:04:09 PM | 1/14/27 | None',
      'Burger (Cooking °) 3:04:09 PM | 1/13/27',
      'Pie (Cooking 8°) 3:04:09 PM | 1/7/27 | None',
    ]);
    expect(await store.getAllFoodChecksByFoodRecord(QUAY, 'Soup')).toHaveLength(1);
    expect(page().textContent).toContain('There are local checks that need to be uploaded.');
    const histories = [...page().querySelectorAll('[aria-label="Check History"]')];
    expect(histories).toHaveLength(3);
    histories[2].parentElement!.click();
    expect(go).toHaveBeenCalledWith('tab.haccpFoodCheckHistory', {
      foodTypeId: null,
      foodTypeName: 'Pie',
      foodTypeBatch: 'undefined',
      localFoodRecordId: 'Pie',
    });
  });

  it('says when nothing has been checked', async () => {
    await enter();
    expect(page().textContent).toContain('No food checks on this device within last 7 days');
  });
});

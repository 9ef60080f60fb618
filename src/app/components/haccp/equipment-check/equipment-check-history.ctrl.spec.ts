/*
 * Draws the history screen of one appliance over an in-memory database and checks its rows, and
 * what happens when the table cannot be read. The specs write through the same HACCPService that
 * the screen reads from, so the table is created before anything else. The screen starts loading
 * in its constructor, which is why a spec prepares its data before it calls open.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { StateService } from '@uirouter/core';
import { fakePlatform } from '../../../../testing/fake-platform';
import { memoryDatabase } from '../../../../testing/memory-database';
import { screenReady } from '../../../../testing/screen-ready';
import { TestDialogs } from '../../../../testing/test-dialogs';
import { Dialogs } from '../../../core/dialogs/dialogs';
import { CURRENT_SCREEN } from '../../../core/navigation/current-screen';
import { HACCPService } from '../../../domain/haccp/haccp.service';
import { HACCPEquipCheckHistoryCtrl } from './equipment-check-history.ctrl';

describe('the checks of an appliance', () => {
  const go = vi.fn();
  let store: HACCPService;

  beforeEach(async () => {
    go.mockClear();
    const params = { equipId: '41', equipName: 'Fish fridge', haccpAreaId: 'kitchen' };
    TestBed.configureTestingModule({
      providers: [
        provideIonicAngular({ animated: false }),
        fakePlatform({ settings: { currentCompanyId: '7' } }),
        memoryDatabase(),
        { provide: Dialogs, useClass: TestDialogs },
        { provide: StateService, useValue: { go } },
        { provide: CURRENT_SCREEN, useValue: { params, shown: signal(true) } },
      ],
    });
    store = TestBed.inject(HACCPService);
    await store.createEquipCheckTable();
  });

  async function open(): Promise<string[]> {
    const fixture = TestBed.createComponent(HACCPEquipCheckHistoryCtrl);
    await screenReady(fixture);
    const rows = (fixture.nativeElement as HTMLElement).querySelectorAll('check-row');
    // White space is folded to single blanks, so the expected texts do not depend on line breaks
    // in the templates.
    return [...rows].map((row) => row.textContent.replace(/\s+/g, ' ').trim());
  }

  it('are those taken in the current outlet, newest first', async () => {
    const add = (companyId: string, temperature: number | null, day: number, action?: string) =>
      store.addEquipCheck({
        id: `${companyId}-${day}`,
        companyId,
        equipmentItemID: '41',
        equipmentItemName: 'Fish fridge',
        temperature,
        startTime: new Date(2027, 0, day, 0, 5, 9).getTime(),
        correctiveAction: action,
      });
    // Zero is a reading and shows as (0°), while null leaves the name alone. The check of outlet 8
    // is for the same appliance id and must stay out.
    await add('7', 0, 2, 'Turn it up');
    await add('7', null, 3);
    await add('8', 5, 4);
    expect(await open()).toEqual([
      'Fish fridge 12:05:09 AM | 1/3/2027',
      'Fish fridge (0°) 12:05:09 AM | 1/2/2027 | Turn it up',
    ]);
  });

  it('lead back to the area of the appliance when they cannot be read', async () => {
    // Without its table the query fails, which is the only way here to reach the error path.
    await store.dropTable('equip_temp_checks');
    expect(await open()).toEqual([]);
    expect((TestBed.inject(Dialogs) as TestDialogs).shown).toMatchObject([
      { title: 'Error', text: 'Error retrieving check history. Please try again later.' },
    ]);
    // The area travels as a record with a value, the form that the list screen unpacks when it is
    // entered.
    expect(go).toHaveBeenCalledWith(
      'tab.haccpEquipCheckList',
      { haccpAreaId: { value: 'kitchen' } },
      { location: 'replace' },
    );
  });
});

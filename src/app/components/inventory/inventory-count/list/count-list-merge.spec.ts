/*
 * Tests merging from the marks to the request that is sent, with a fake server and with dialogs
 * that are only recorded. The setup leaves counts 8 and 9 marked, and `answer` plays the user's
 * tap on a button of the newest popup. One test follows a merge that succeeds, the other a failed
 * read and a failed save.
 */
import { TestBed } from '@angular/core/testing';
import { vi } from 'vitest';
import { ApiService } from '../../../../../common/api.service';
import { FakeServer, type SentRequest, settled, status } from '../../../../../testing/fake-server';
import { Clock } from '../../../../core/clock';
import { Dialogs, type PopupOptions } from '../../../../core/dialogs/dialogs';
import { CURRENT_SCREEN } from '../../../../core/navigation/current-screen';
import { markedCounts } from '../count-list-marks';
import { CountList } from './count-list';
import { CountMerge } from './count-list-merge';
import { COUNT_DATE } from './count-list-merge.popup';

const READ = 'GET InventoryWebService/v2/inventory/count';
const SAVE = 'POST InventoryWebService/inventory/count';

describe('merging counts', () => {
  const line = (id: string) => ({ id, productId: 'gin', locationId: 'bar' });
  // The line's id tells which count it was read from, so a line sent twice or left out shows in
  // the request.
  const read = ({ query }: SentRequest) => ({
    userId: '77',
    note: 'spilt',
    countLines: [{ ...line(`line of ${query['countId']}`), newProduct: false }],
  });
  const getCounts = vi.fn();
  let server: FakeServer;
  let popups: PopupOptions[];
  let merge: CountMerge;
  // A button without a handler, such as Cancel, does nothing here.
  const answer = async (text: string) => {
    popups
      .at(-1)
      ?.buttons?.find((button) => button.text === text)
      ?.tapped?.();
    // A tap starts a chain of saving and reading again that nobody returns, so several rounds let
    // it run out.
    for (let i = 0; i < 5; i++) await settled();
  };

  beforeEach(() => {
    popups = [];
    getCounts.mockClear();
    server = new FakeServer().on(READ, read).on(SAVE, null);
    // Popups and alerts land in one array, so the tests can see their order and that nothing else
    // opened.
    const popup = (options: PopupOptions) => void popups.push(options);
    TestBed.configureTestingModule({
      providers: [
        CountMerge,
        { provide: CURRENT_SCREEN, useValue: { shown: () => true } },
        server.provider,
        { provide: CountList, useValue: { getCounts } },
        { provide: Clock, useValue: { today: () => '2024-03-05' } },
        {
          provide: Dialogs,
          useValue: { open: popup, alert: popup, showLoading: () => () => undefined },
        },
      ],
    });
    TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
    merge = TestBed.inject(CountMerge);
    const header = { companyId: '2', typeId: '5', status: 1, beforeTrading: true };
    const [nine, eight, seven] = markedCounts(
      [
        { ...header, id: '9', countDate: [2024, 3, 4], counterName: 'Nora' },
        { ...header, id: '8', countDate: [2024, 3, 3] },
        { ...header, id: '7', countDate: [2024, 3, 2] },
      ],
      { isJumpCount: false, showJumpCountTime: false },
    );
    // The second tap on seven takes its mark away: [7], [7, 8], [8], [8, 9]. Nine is tapped last
    // and lends its name.
    for (const tapped of [seven, eight, seven, nine]) merge.countChecked(tapped);
  });

  it('sends each line once, also after a cancelled start, under the count tapped last', async () => {
    // Turns marking on, so that finding it off at the end proves that the save did it.
    merge.checkMerge();
    await merge.showMergeCountsPopup();
    await answer('Cancel');
    // Collects afresh; lines kept from the cancelled start would appear twice in the body.
    await merge.showMergeCountsPopup();
    expect(popups.at(-1)?.injector?.get(COUNT_DATE)()).toBe('2024-03-05');
    popups.at(-1)?.injector?.get(COUNT_DATE).set('2024-03-02');
    await answer('Merge Counts');
    expect(server.requests.at(-1)?.body).toEqual({
      id: '',
      companyId: '2',
      typeId: '5',
      status: 1,
      userId: '77',
      counterName: 'Nora',
      countDate: '2024-03-02',
      beforeTrading: true,
      note: 'spilt',
      countLines: [line('line of 8'), line('line of 9')],
    });
    expect(getCounts).toHaveBeenCalledOnce();
    expect(merge.mergeCount()).toBe(false);
  });

  it('merges nothing when a count is missing, and keeps the marks when saving fails', async () => {
    // Count 9 can still be read, so this shows that one missing count is enough to stop the merge.
    server.on(READ, (request: SentRequest) =>
      request.query['countId'] === '8' ? status(500) : read(request),
    );
    await merge.showMergeCountsPopup();
    // The alert is the only popup: the question for the date never came up.
    expect(popups.map(({ text }) => text)).toEqual([expect.stringContaining('105')]);

    server.on(READ, read).on(SAVE, () => status(500));
    await merge.showMergeCountsPopup();
    await answer('Merge Counts');
    expect(popups.at(-1)?.text).toContain('106');
    expect(merge.marked()).toEqual(['8', '9']);
  });
});

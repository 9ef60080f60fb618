/*
 * Runs the checker against a fake server, one row for each way a check can end: read, refused or
 * unanswered. The checker returns nothing to wait for, so what it did is seen afterwards in the
 * shift it changed and in the dialogs it showed. Each row starts from a new shift whose typed
 * values differ from the ones accepted before, so that keeping, restoring and replacing them give
 * different results.
 */
import { TestBed } from '@angular/core/testing';
import { Dialogs } from '../../app/core/dialogs/dialogs';
import { ApiService } from '../../common/api.service';
import { fakePlatform } from '../../testing/fake-platform';
import { FakeServer, settled, status } from '../../testing/fake-server';
import { TestDialogs } from '../../testing/test-dialogs';
import { type CheckedShift, EONDataChecker } from './eon-data-checker';

const READ = { times24: '9:00-17:00', breaks: 30, duration: { display: '7:30' } };
/**
 * Both calls take over the whole reading, so checking only the breaks also rewrites '9-5' as
 * '9:00-17:00'.
 */
const TAKEN = {
  userConfirmedTimes: '9:00-17:00',
  userConfirmedBreaks: 30,
  clockedUsed: false,
  handUsed: true,
};
const refused = { hasError: true, errorText: 'Not so' };

// A row holds its name, the method called, the server's answer, the fields expected in the shift
// and the texts of the dialogs. Refused times fall back from '9-5' to the accepted '9-4', whereas
// a 503 leaves '9-5' standing and shows no dialog.
it.each<[string, 'check' | 'updateBreaks', unknown, object, string[]]>([
  ['read times', 'check', READ, { ...TAKEN, requiresAction: false, beforeEdit: '9:00-17:00' }, []],
  [
    'read breaks',
    'updateBreaks',
    READ,
    { ...TAKEN, requiresAction: true, beforeEditBreaks: 30 },
    [],
  ],
  [
    'refused times',
    'check',
    refused,
    { userConfirmedTimes: '9-4', clockedUsed: true, requiresAction: true },
    ["Not so\nShift Text:'9-5'"],
  ],
  [
    'refused breaks',
    'updateBreaks',
    refused,
    { userConfirmedTimes: '9-5', userConfirmedBreaks: 20 },
    ["Not so\nBreaks Entered:'half'"],
  ],
  ['no answer', 'check', status(503), { userConfirmedTimes: '9-5', clockedUsed: true }, []],
])(
  'writes into the shift what became of its check: %s',
  async (_, call, answer, expected, said) => {
    const server = new FakeServer()
      .on('POST hrm/endOfNight/validateShift', answer)
      .on('POST hrm/endOfNight/checkShift', answer);
    TestBed.configureTestingModule({
      providers: [server.provider, fakePlatform(), { provide: Dialogs, useClass: TestDialogs }],
    });
    TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
    const shift: CheckedShift = {
      userConfirmedTimes: '9-5',
      userConfirmedBreaks: 'half',
      userConfirmedDuration: { hours: 7, allMinutes: 420, display: '7:00' },
      beforeEdit: '9-4',
      beforeEditBreaks: 20,
      rosteredUsed: false,
      clockedUsed: true,
      rulesUsed: false,
      handUsed: false,
      requiresAction: true,
    };
    TestBed.inject(EONDataChecker)[call]('31', shift);
    // The request has to be out before settling makes sense; the shift is changed only after the
    // reply has been handled.
    await vi.waitFor(() => expect(server.calls).toHaveLength(1));
    await settled();
    expect(shift).toMatchObject(expected);
    expect((TestBed.inject(Dialogs) as TestDialogs).shown.map(({ text }) => text)).toEqual(said);
  },
);

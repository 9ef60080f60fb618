/*
 * Starts the chores of home with recorded or scripted services and checks what they leave behind:
 * values in the device's storage and calls in `steps`. A test puts the answers of the company
 * settings into `answers`, calls `open` and then looks at the result. The settings go through the
 * services that read them, so the temperature unit and the session sampling are tested along with
 * `HomeDuties`. The last table checks the sampling rule by itself.
 */
import { TestBed } from '@angular/core/testing';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { fakePlatform, testDeployment } from '../../../testing/fake-platform';
import { later, settled } from '../../../testing/fake-server';
import { TableVersion } from '../../core/database/table-version.service';
import { SessionRecorder } from '../../core/device/session-recorder';
import { LocalLogService } from '../../core/log/local-log.service';
import { CompanySettings } from '../../core/server/company-settings.service';
import { DEPLOYMENT } from '../../core/server/deployment-settings';
import { UserContextService } from '../../core/server/user-context.service';
import { BodyCheckPosts } from '../../domain/haccp/body-check-posts';
import { HomeDuties } from './home-duties';
import { isSampled } from './session-sampling';

type Setting = { value?: unknown } | null;

describe("home's duties", () => {
  // Answers by setting key: a value is returned, an Error is thrown, and a promise keeps the
  // reader waiting until the test resolves it.
  let answers: Record<string, Setting | Error | Promise<Setting>>;
  let steps: unknown[];
  let storage: LocalStorageService;

  const open = async () => {
    // `start` returns before its chores are done, so their effects can be checked only after
    // things have settled.
    TestBed.inject(HomeDuties).start();
    await settled();
  };

  beforeEach(() => {
    answers = {};
    steps = [];
    const step =
      (name: string) =>
      async (...values: unknown[]) =>
        void steps.push([name, ...values]);
    TestBed.configureTestingModule({
      providers: [
        ...fakePlatform({
          settings: {
            currentCompanyId: '7',
            currentCorporateId: '3',
            userName: 'maren@harbour.test',
          },
          secrets: { accessToken: 'secret-token' },
        }),
        {
          provide: CompanySettings,
          useValue: {
            getSettingPromise: async (_outletId: string, key: string) => {
              // Looked up at the time of the call, so a test can change the answer between two
              // openings. A key without an answer gives null, like a setting that nobody has made.
              const answer = answers[key] ?? null;
              if (answer instanceof Error) throw answer;
              return answer;
            },
          },
        },
        { provide: BodyCheckPosts, useValue: { sendOwn: async () => undefined } },
        { provide: TableVersion, useValue: { upgrade: step('upgrade tables') } },
        { provide: LocalLogService, useValue: { deleteAllOldLogs: step('delete old logs') } },
        {
          provide: SessionRecorder,
          useValue: { isPresent: () => true, start: step('record'), identify: step('identify') },
        },
        {
          provide: UserContextService,
          useValue: {
            contextPromise: async () => ({
              userId: '501',
              userName: 'Maren Holm',
              corporateName: 'Harbour Group',
              companyId: '300000000',
              companyName: 'Kitchen',
            }),
          },
        },
        {
          provide: DEPLOYMENT,
          useValue: { ...testDeployment, sessionRecordingApplication: 'app' },
        },
      ],
    });
    storage = TestBed.inject(LocalStorageService);
  });

  // Columns: the answer, the unit stored before, and the one stored after. "1" is Fahrenheit and
  // "0" Celsius. A missing setting counts as Celsius and replaces a stored "1", whereas a failed
  // read keeps it.
  it.each<[string, Setting | Error, string | null, string]>([
    ['CELSIUS', { value: 'CELSIUS' }, '1', '0'],
    ['FAHRENHEIT', { value: 'FAHRENHEIT' }, '0', '1'],
    ['nothing', null, '1', '0'],
    ['no value', { value: null }, '1', '0'],
    ['a failure', new Error(), '1', '1'],
    ['a failure with nothing stored', new Error(), null, '0'],
  ])('mirrors the temperature unit: %s', async (_what, answer, before, after) => {
    answers['TEMPERATURE_MEASUREMENT_UNIT'] = answer;
    // The text "0" is truthy, so only null leaves the storage empty.
    if (before) storage.set('measureUnit', before);
    await open();
    expect(storage.get('measureUnit')).toBe(after);
  });

  // The number 2 is stored as text; a missing value, a missing setting and a failure all give the
  // usual level 4.
  it.each<[Setting | Error, string]>([
    [{ value: 2 }, '2'],
    [{}, '4'],
    [null, '4'],
    [new Error(), '4'],
  ])('mirrors the logging level: %j', async (answer, level) => {
    answers['MANAGER_AWS_REMOTE_LOGGING_LEVEL'] = answer;
    await open();
    expect(storage.get('aws_logger_level')).toBe(level);
  });

  it("lets no late answer for another outlet replace the current one's unit", async () => {
    const late = later<Setting>();
    // The first opening, for outlet 7, hangs on this promise. The second, for outlet 8, gets
    // Fahrenheit at once and stores "1"; the late Celsius of outlet 7 would turn that into "0".
    answers['TEMPERATURE_MEASUREMENT_UNIT'] = late.promise;
    await open();
    storage.set('currentCompanyId', '8');
    answers['TEMPERATURE_MEASUREMENT_UNIT'] = { value: 'FAHRENHEIT' };
    await open();
    late.resolve({ value: 'CELSIUS' });
    await settled();
    expect(storage.get('measureUnit')).toBe('1');
  });

  it('upgrades the tables and purges old logs', async () => {
    await open();
    // Compares the whole list, so it also shows that no session is recorded while the sampling
    // setting is missing. The "3" is the current corporate id.
    expect(steps).toEqual([['upgrade tables'], ['delete old logs', '3']]);
  });

  it('records a sampled session under the name of the person and no secret', async () => {
    // One in 1 samples every session, so the test does not depend on the random draw.
    answers['RAVOZ_LOGROCKET_SESSION'] = { value: '1' };
    await open();
    expect(steps).toContainEqual([
      'record',
      'app',
      { maskTypedInput: true, mergeEmbeddedFrames: true },
    ]);
    // The object is compared as a whole: if the access token from the setup were passed along,
    // this would fail.
    expect(steps).toContainEqual([
      'identify',
      '501',
      {
        name: 'Maren Holm (Harbour Group) ',
        email: 'maren@harbour.test',
        corporateUser: true,
        serverGroup: 'ravoz',
        corporateCode: 'Harbour Group',
        companyName: 'Kitchen',
        release: '3.9.0',
      },
    ]);
  });

  // One in 10 samples the top tenth of the draws: 0.89 is out, 0.9 is in. A leading number is
  // enough, as in " 3 of many"; zero, negative numbers and values without a number sample nothing.
  it.each([
    ['1', 0, true],
    ['1', 0.99, true],
    ['10', 0.89, false],
    ['10', 0.9, true],
    [' 3 of many', 0.7, true],
    ['0', 0, false],
    ['-1', 0.99, false],
    ['often', 0, false],
    ['', 0, false],
    [null, 0, false],
    [undefined, 0, false],
  ])('with one in %j and a draw of %d samples: %s', (oneIn, draw, sampled) => {
    // The second argument replaces the random draw, which makes the limits testable.
    expect(isSampled(oneIn, () => draw)).toBe(sampled);
  });
});

import { TestBed } from '@angular/core/testing';
import { StateService } from '@uirouter/core';
import { fakePlatform } from '../../../testing/fake-platform';
import { PushNotificationsService } from '../../core/device/push-notifications.service';
import { RemoteDeviceService } from '../../core/device/remote-device.service';
import { CompanySettings } from '../../core/server/company-settings.service';
import { KioskMode } from '../../core/session/kiosk-mode';
import { KioskModeService } from '../../core/session/kiosk-mode.service';
import { KioskDuties } from '../../domain/clocking/kiosk-duties';
import { AfterSignIn } from './after-sign-in';

interface Device {
  pin?: boolean;
  /** Rows of the kiosk table; none given when the table is missing. */
  kioskRows?: { kioskMode: boolean; showClockScreen: boolean }[];
  /** What the outlet's setting answers; an error when the read fails. */
  locksByDefault?: unknown;
  message?: boolean | 'broken';
  /** The device holds the record that the service keeps of it. */
  registered?: boolean;
}

const on = { kioskMode: true, showClockScreen: true };
const off = { kioskMode: false, showClockScreen: false };
const waiting = { velmicMessageId: '9' };

async function signInOn(device: Device) {
  const { pin = true, kioskRows, locksByDefault, message = false, registered = true } = device;
  const steps: string[] = [];
  const step = (name: string) => async () => void steps.push(name);
  TestBed.configureTestingModule({
    providers: [
      AfterSignIn,
      ...fakePlatform({
        settings: { currentCompanyId: '12' },
        secrets: pin ? { PIN: 'check value' } : {},
      }),
      { provide: StateService, useValue: { go: (name: string) => step(`open ${name}`)() } },
      { provide: KioskDuties, useValue: { prepare: step('prepare the clock') } },
      {
        provide: KioskModeService,
        useValue: {
          checkIfKisokModeTableExist: async () => (kioskRows ? [{ name: 'kiosk_mode' }] : []),
          createKisokModeTable: step('create kiosk table'),
          readFlags: async () => kioskRows?.[0] ?? off,
          replaceKioskMode: async (row: object) => {
            steps.push(`keep ${JSON.stringify(row)}`);
            throw new Error('full');
          },
        },
      },
      {
        provide: CompanySettings,
        useValue: {
          getSettingPromise: async (...asked: unknown[]) => {
            steps.push(`read ${asked.join(' ')}`);
            if (locksByDefault instanceof Error) throw locksByDefault;
            return locksByDefault === undefined ? null : { value: locksByDefault };
          },
        },
      },
      {
        provide: PushNotificationsService,
        useValue: {
          // What waits for the person before is known by the record that names them.
          getBackgroundNotification: () => {
            if (!steps.includes('name the person')) steps.push('drop what waits for others');
            return message && waiting;
          },
          gotoMessage: (m: object) => {
            if (message === 'broken') throw new Error('unreadable');
            steps.push(`open message ${JSON.stringify(m)}`);
          },
        },
      },
      {
        provide: RemoteDeviceService,
        useValue: {
          getDeviceObject: () => (registered ? { id: '1' } : null),
          resetToMainUser: step('name the person'),
          verifyRegisterRemoteDevice: () => {
            steps.push('register device');
            return Promise.reject(new Error('no device'));
          },
        },
      },
    ],
  });
  const next = TestBed.inject(AfterSignIn);
  await next.checkKioskMode();
  await next.open();
  return steps;
}

const takesOver = ({ registered = true }: Device) => [
  'drop what waits for others',
  ...(registered ? [] : ['register device']),
  'name the person',
];
const reads = 'read 12 LOAD_LOCK_SCREEN_BY_DEFAULT SIMPLE';
const newRow = 'keep {"kioskMode":true,"showClockScreen":true,"kioskModePassword":""}';
const message = 'open message {"velmicMessageId":"9"}';

it.each<[string, Device, string[]]>([
  ['a device without a PIN, a kiosk too', { pin: false, kioskRows: [on] }, ['open createPIN']],
  ['a kiosk', { kioskRows: [on], message: true }, ['prepare the clock', 'open tab.home']],
  [
    'a kiosk without a record',
    { kioskRows: [on], registered: false },
    ['prepare the clock', 'open tab.home'],
  ],
  [
    'an outlet that locks by default',
    { kioskRows: [], locksByDefault: 'true', message: true },
    [reads, newRow, 'prepare the clock', 'open tab.home'],
  ],
  [
    'a message that waited',
    { kioskRows: [{ ...on, showClockScreen: false }], message: true },
    [reads, 'register device', message],
  ],
  [
    'a message that cannot be opened',
    { kioskRows: [], message: 'broken' },
    [reads, 'register device', 'open tab.home'],
  ],
  ['any other device', { locksByDefault: 'false' }, [reads, 'register device', 'open tab.home']],
  [
    'a setting that cannot be read',
    { kioskRows: [off], locksByDefault: new Error('500') },
    [reads, 'register device', 'open tab.home'],
  ],
])('after a sign-in: %s', async (_case, device, steps) => {
  const done = await signInOn(device);
  const isNewTable = done[0] === 'create kiosk table';
  expect(done.slice(isNewTable ? 1 : 0)).toEqual([...takesOver(device), ...steps]);
});

it('takes a tablet for a shared one that is too full to store it', async () => {
  await signInOn({ kioskRows: [], locksByDefault: true });
  const { km, showClockScreen } = TestBed.inject(KioskMode);
  expect([km(), showClockScreen()]).toEqual([true, true]);
});

it("treats a device as one person's again once its kiosk table is gone", async () => {
  const steps = await signInOn({ kioskRows: [on] });
  const table = TestBed.inject(KioskModeService);
  vi.spyOn(table, 'checkIfKisokModeTableExist').mockResolvedValue([]);
  const next = TestBed.inject(AfterSignIn);
  await next.checkKioskMode();
  await next.open();
  expect(steps).toContain('register device');
});

/*
 * Checks the text of a single entry, the list of days, and the filter and upload of one day.
 * Entries are written through the same LocalLogService that the screens read from, so logging and
 * showing are tested together. For the upload, files and the remote service are replaced, which
 * lets the test look at what was sent and what was left behind.
 */
import { TestBed } from '@angular/core/testing';
import { MemoryFiles } from '../../../../testing/fake-platform';
import { TestScreen } from '../../../../testing/test-screen';
import { DeviceFacts, DeviceFiles } from '../../../../platform/ports';
import { RemoteDeviceService } from '../../../core/device/remote-device.service';
import { LocalLogService } from '../../../core/log/local-log.service';
import type { LogEntry } from '../../../core/log/log-entry';
import { LogController } from './log.ctrl';
import { logText } from './log-text';
import { LogsController } from './logs.ctrl';

/**
 * Runs what the navigation would do on arrival. It is separate from opening, so that a test can
 * log something first or enter the same screen twice.
 */
const enter = async (screen: TestScreen) => {
  screen.moments.beforeEnter!();
  await screen.ready();
};
/**
 * To be called once the TestScreen exists, because the first inject fixes the providers of the
 * test module.
 */
const log = (...entry: Parameters<LocalLogService['log']>) =>
  TestBed.inject(LocalLogService).log(...entry);

describe('a line of the log', () => {
  // Level 3 gives '[Warning]'. The last case changes it to 5, which has no title, so the bracket
  // is left out and only the content follows the date.
  const entry = { insertDate: '2027-01-01 09:30:00 125', levelId: 3 } as LogEntry;

  it.each<[Partial<LogEntry>, string]>([
    [
      { page: 'Count', description: 'Sent', content: '12 lines' },
      '[Warning] [Count] - Sent -> 12 lines',
    ],
    [{ page: 'Count', description: '', content: '' }, '[Warning] [Count] - '],
    [{ page: '', description: 'Sent', content: '' }, '[Warning] Sent -> '],
    [{ levelId: 5, page: '', content: 'Down' }, 'Down'],
  ])('%o reads "%s"', (fields, text) => {
    expect(logText([{ ...entry, ...fields }])).toBe(`[${entry.insertDate}] ${text}\n\r`);
  });
});

describe('the logs', () => {
  // Months count from 0, so this is noon on 1 March 2027, the day named in the route parameters
  // below. Only Date is faked; timers run as usual.
  beforeEach(() => void vi.useFakeTimers({ now: new Date(2027, 2, 1, 12), toFake: ['Date'] }));
  afterEach(() => void vi.useRealTimers());

  it('have no days before anything was logged, and show new ones at the next entry', async () => {
    const screen = new TestScreen();
    await screen.open(LogsController);
    await enter(screen);
    expect(screen.text).toContain('No logs on this device');
    await log('Count', 1);
    await enter(screen);
    expect(screen.page.querySelectorAll('ion-item-sliding')).toHaveLength(1);
  });

  it('of a day are filtered for the eye, and go to support whole, without a file left behind', async () => {
    const files = new MemoryFiles();
    const sent: LogEntry[][] = [];
    let fails = true;
    const uploadLocalLogFile = async (name: string) => {
      if (fails) throw new Error('Down');
      // Reading the file during the upload proves that it exists at that moment and holds valid
      // JSON.
      sent.push(JSON.parse(await files.readText(name)));
    };
    const screen = new TestScreen({ corporateId: '1', day: '2027-03-01' }, '', [
      { provide: DeviceFacts, useValue: { hasDevice: true, localeName: null } },
      { provide: DeviceFiles, useValue: files },
      { provide: RemoteDeviceService, useValue: { uploadLocalLogFile } },
    ]);
    await screen.open(LogController);
    await log('Count', 1, 'Sent');
    await log('Orders', 4, 'Refused');
    await enter(screen);
    const shown = () => screen.page.querySelector('textarea')!.value;
    // The later entry comes first. [^] also matches line breaks, which a dot would not.
    expect(shown()).toMatch(/Refused[^]*Sent/);
    await screen.choose('Log Level:', '4');
    expect(shown()).toContain('Refused');
    expect(shown()).not.toContain('Sent');

    await screen.tap('Upload');
    fails = false;
    // The double tap must lead to a single upload, hence one success message and one item in
    // `sent`.
    await screen.tap('Upload', 2);
    const texts = screen.dialogs.shown.map(({ text }) => text);
    expect(texts).toEqual(['Local log file is not uploaded!', 'Successfully uploaded log file!']);
    // Both entries are sent although the filter still shows errors only.
    expect(sent.map((entries) => entries.map(({ page }) => page))).toEqual([['Orders', 'Count']]);
    expect([...files.files]).toEqual([]);
  });
});

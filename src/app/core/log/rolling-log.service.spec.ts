import { TestBed } from '@angular/core/testing';
import { AppLifecycle, DeviceFiles } from '../../../platform/ports';
import { type FakeLifecycle, fakePlatform, type MemoryFiles } from '../../../testing/fake-platform';
import { later, settled } from '../../../testing/fake-server';
import { type RollingLogConfig, RollingLogService } from './rolling-log.service';

describe('the rolling log', () => {
  let files: MemoryFiles;
  let log: RollingLogService;
  /** The entries of a file without their times. */
  const entries = async (name: string) =>
    (await files.readText(name)).split('\n').map((line) => line.replace(/^\S+Z( - )?/, ''));

  function setUp(config: Partial<RollingLogConfig> = {}, hasDevice = true) {
    TestBed.configureTestingModule({
      providers: fakePlatform({ facts: { hasDevice }, secrets: { accessToken: 'kitchen-4711' } }),
    });
    files = TestBed.inject(DeviceFiles) as MemoryFiles;
    log = TestBed.inject(RollingLogService);
    log.setConfig({ eventBuffer: 5, console: true, prefix: 'quorvane', ...config });
  }

  beforeEach(() => {
    for (const method of ['log', 'info', 'error'] as const) {
      vi.spyOn(console, method).mockReturnValue();
    }
  });

  afterEach(() => vi.restoreAllMocks());

  it('writes what waits when there is enough of it, and at once with an error', async () => {
    setUp({ prefix: '' });
    log.info('before the start');
    expect(await log.start()).toBe('Rolling logger started.');
    log.log({ token: 'kitchen-4711', place: 'bar' });
    for (const text of ['three', 'four', 'five']) log.info(text);
    log.debug('not wanted');
    await settled();
    expect(files.files.size).toBe(0);

    log.info('six');
    await settled();
    log.info('seven');
    log.error('eight');
    await settled();
    expect(await entries('log.0')).toEqual([
      '',
      'INFO: before the start',
      ': {"token":"***","place":"bar"}',
      ...['three', 'four', 'five', 'six', 'seven'].map((text) => `INFO: ${text}`),
      'ERROR: eight',
    ]);
    expect(await files.readText('log.0')).toMatch(
      /^\n\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d\.\d{3}Z - INFO/,
    );
  });

  it('moves a file away that is larger than the limit, and keeps two', async () => {
    setUp({ logSize: 10 });
    await files.appendText('quorvane.1', 'oldest');
    await files.appendText('quorvane.0', '1234567890');
    await log.start();
    log.error('at the limit');
    await settled();
    expect(await entries('quorvane.0')).toEqual(['1234567890', 'ERROR: at the limit']);
    expect(await files.readText('quorvane.1')).toBe('oldest');

    log.error('past it');
    await settled();
    expect(await entries('quorvane.0')).toEqual(['', 'ERROR: past it']);
    expect(await entries('quorvane.1')).toEqual(['1234567890', 'ERROR: at the limit']);
  });

  it('keeps what could not be written for the next time', async () => {
    setUp();
    await log.start();
    const full = vi.spyOn(files, 'appendText').mockRejectedValueOnce(new Error('No room'));
    log.error('first');
    log.info('second');
    await settled();
    expect(full).toHaveBeenCalledOnce();
    await log.writeNow();
    expect(await entries('quorvane.0')).toEqual([
      '',
      'ERROR: Error: No room',
      'ERROR: Error writing to log file.. Adding old logs to logs variable for next time.',
      'ERROR: first',
      'INFO: second',
    ]);
  });

  it('writes before a pause, after the write under way', async () => {
    setUp({ writeOnPause: true });
    await log.start();
    const slow = later<void>();
    const append = vi.spyOn(files, 'appendText').mockReturnValueOnce(slow.promise);
    log.error('first');
    await settled();
    log.info('last words');
    (TestBed.inject(AppLifecycle) as FakeLifecycle).pause();
    await settled();
    expect(append).toHaveBeenCalledOnce();
    slow.resolve();
    await settled();
    expect(await entries('quorvane.0')).toEqual(['', 'INFO: last words']);
  });

  it.each([
    [{}, false, 'Rolling logger unable to start'],
    [{ directory: 'cacheDirectory' }, true, 'Rolling logger unable to start.'],
  ])('tells why it cannot start: %j, a device: %s', async (config, hasDevice, reason) => {
    setUp(config, hasDevice);
    await expect(log.start()).rejects.toBe(reason);
    // A browser is meant to keep no log files.
    expect(console.error).toHaveBeenCalledTimes(hasDevice ? 1 : 0);
    log.error('unheard');
    await expect(log.writeNow()).rejects.toBe('No file to write to');
    expect(files.files.size).toBe(0);
  });
});

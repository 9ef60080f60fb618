/*
 * Drives the Bluetooth service against a simulated phone with two printers, pass and pastry,
 * through printing, connecting, the search on iOS, scanning and lost links. Each test begins with
 * `start`, which builds the phone and the service anew. Timers are faked throughout, so limits of
 * 3, 10 or 20 seconds pass only when a test moves the clock.
 */
import { TestBed } from '@angular/core/testing';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { settled } from '../../../testing/fake-server';
import { passRecord, pastryRecord, phoneWithPrinters } from '../../../testing/label-printers';
import { TrackService } from '../../core/log/track.service';
import { ZebraBLEService } from './zebra-ble.service';

type Phone = ReturnType<typeof phoneWithPrinters>;

function start(platform: 'android' | 'ios' = 'android'): Phone & { ble: ZebraBLEService } {
  const phone = phoneWithPrinters({ platform });
  const ble = TestBed.configureTestingModule({ providers: phone.providers }).inject(
    ZebraBLEService,
  );
  ble.init();
  return { ...phone, ble };
}

// Just these four functions are faked. Promises go on settling by themselves, so a plain await
// works wherever no timer is involved.
beforeEach(
  () =>
    void vi.useFakeTimers({
      toFake: ['setTimeout', 'setInterval', 'clearTimeout', 'clearInterval'],
    }),
);
afterEach(() => void vi.useRealTimers());

/** The text of every write that reached the printer. */
function writesTo(
  printer: Phone['pass'],
  check: (count: number) => void = () => undefined,
): string[] {
  const writes: string[] = [];
  // Taken before the spy is installed; otherwise the replacement would call itself without end.
  const write = printer.write.bind(printer);
  vi.spyOn(printer, 'write').mockImplementation((characteristic, value) => {
    writes.push(String.fromCharCode(...value));
    // Runs after the piece is noted and before it is passed on, so a piece that the check refuses
    // is counted but never reaches the printer.
    check(writes.length);
    write(characteristic, value);
  });
  return writes;
}

describe('printing', () => {
  it('sends pieces of 20 bytes, one command after the other', async () => {
    const { ble, pass } = start();
    await ble.connect(passRecord());
    const writes = writesTo(pass);
    // 12 characters before the text, 27 of text and 6 after it make 45, hence pieces of 20, 20 and
    // 5. The second label has 19 characters and fits into one piece; the empty command writes
    // nothing and still gives 'ok'.
    const label = `^XA^FO0,0^FD${'x'.repeat(27)}^FS^XZ`;
    const second = '^XA^FO0,0^FD€^FS^XZ';
    expect(await Promise.all([ble.print(label), ble.print(second), ble.print('')])).toEqual([
      'ok',
      'ok',
      'ok',
    ]);
    expect(writes.map((text) => text.length)).toEqual([20, 20, 5, 19]);
    // The euro sign has the code 0x20AC, and one byte keeps the remainder modulo 256, which is
    // 0xAC.
    expect(pass.labels).toEqual([label, second.replace('€', '\xac')]);
  });

  it.each([2, 3])(
    'ends a label whose piece %i of 3 is refused, and prints the next',
    async (refused) => {
      const { ble, pass } = start();
      const critical = vi.spyOn(TestBed.inject(TrackService), 'critical');
      await ble.connect(passRecord());
      const refusal = new Error('GATT error');
      const writes = writesTo(pass, (count) => {
        if (count === refused) throw refusal;
      });
      const next = '^XA^FO0^FDA^FS^XZ';
      // Both commands are queued before the first one fails, which shows that a failure does not
      // block the queue.
      const results = await Promise.allSettled([ble.print('x'.repeat(60)), ble.print(next)]);
      expect(results).toEqual([
        { status: 'rejected', reason: refusal },
        { status: 'fulfilled', value: 'ok' },
      ]);
      // With piece 2 refused there are two attempts for the first label, then one for the next,
      // which fits into a single piece: three in all. The rest of the refused label is not sent.
      expect(writes).toHaveLength(refused + 1);
      expect(pass.labels).toEqual([next]);
      expect(critical).toHaveBeenCalledOnce();
    },
  );
});

describe('connecting', () => {
  it('learns what the printer tells of itself', async () => {
    const { ble, pass } = start();
    pass.settings['ip.addr'] = '192.168.1.40';
    pass.settings['wlan.essid'] = 'Harbour Staff';
    // The id is the one from the record, not the Bluetooth identifier: `describeConnected` spreads
    // the record last.
    expect(await ble.connect(passRecord())).toMatchObject({
      id: '301',
      name: 'Pass',
      printerModel: 'ZD421',
      serialNumber: 'SN-1',
      ipAddress: '192.168.1.40',
      ssid: 'Harbour Staff',
    });
  });

  it('does not wait for a printer that leaves questions open', async () => {
    const { ble, pass } = start();
    // Questions are swallowed here, so `ask` runs into its limit of 3000 ms. `readNetwork` gives
    // up after the first unanswered question and does not ask the second, which is why 3 seconds
    // are enough. Details that cannot be read become empty strings.
    vi.spyOn(pass, 'write').mockImplementation(() => undefined);
    vi.spyOn(pass, 'read').mockImplementation(() => {
      throw new Error('Not permitted');
    });
    const connected = ble.connect(passRecord());
    await vi.advanceTimersByTimeAsync(3000);
    expect(await connected).toMatchObject({ name: 'Pass', serialNumber: '', printerModel: '' });
  });

  it('refuses a device that is no label printer, and keeps the one before', async () => {
    const { ble, pass, pastry } = start();
    await ble.connect(passRecord());
    pastry.services.shift();
    const refused = ble.connect(pastryRecord({ name: '<i>Pastry</i>' }));
    // The name comes back escaped, so it shows as text where the message is used as markup.
    await expect(refused).rejects.toThrow('Device is not supported: &lt;i&gt;Pastry&lt;/i&gt;');
    await vi.advanceTimersByTimeAsync(1000);
    expect(pastry.linked).toBe(false);
    // Printing without connecting again proves that the first printer's link outlived the refused
    // attempt.
    await ble.print('^XA^FO0,0^FDSoup^FS^XZ');
    expect(pass.labels).toHaveLength(1);
  });

  it('lets go of the printer that another one replaces', async () => {
    const { ble, pass, pastry, dialogs } = start();
    await ble.connect(passRecord());
    await ble.connect(pastryRecord());
    await vi.advanceTimersByTimeAsync(1000);
    expect([pass.linked, pastry.linked]).toEqual([false, true]);
    // The link was given up on purpose, so nobody is told of a loss.
    expect(dialogs.alert).not.toHaveBeenCalled();
  });

  it('gives up after 20 seconds, yet keeps a link that comes up later', async () => {
    const { ble, pass } = start();
    pass.present = false;
    const connected = ble.connect(passRecord());
    // The expectation is attached before the clock moves. Otherwise the promise would reject
    // during the advance with nobody handling it, and Vitest would report an unhandled rejection.
    const failure = expect(connected).rejects.toThrow(
      'Printer has disconnected or is connected to another device!',
    );
    await vi.advanceTimersByTimeAsync(20_000);
    await failure;
    // The call has failed by now, yet the printer ends up linked and prints without a second
    // `connect`.
    pass.comeBack();
    await vi.advanceTimersByTimeAsync(1000);
    expect((await ble.isConnected(passRecord())).status).toBe(true);
    expect(await ble.print('^XA^FO0,0^FDSoup^FS^XZ')).toBe('ok');
  });

  it('drops a late link when another printer was chosen since', async () => {
    const { ble, pass, pastry } = start();
    pass.present = false;
    const first = ble.connect(passRecord());
    const failure = expect(first).rejects.toThrow('<b>Pass</b> has disconnected');
    // Choosing pastry withdraws the wish for pass, so the link that comes up afterwards is dropped
    // instead of kept, and labels go on to pastry.
    await ble.connect(pastryRecord());
    pass.comeBack();
    await vi.advanceTimersByTimeAsync(1000);
    await failure;
    expect(pass.linked).toBe(false);
    await ble.print('^XA^FO0,0^FDTart^FS^XZ');
    expect(pastry.labels).toHaveLength(1);
  });
});

describe('on iOS', () => {
  it('finds a saved printer by its identifier, or by its serial number', async () => {
    const { ble, pass } = start('ios');
    const known = ble.connect(passRecord());
    // Half a second is enough because the search ends once the printer is found, not after its
    // full time.
    await vi.advanceTimersByTimeAsync(500);
    expect(await known).toMatchObject({ identifier: 'PASS-BT' });
    // Connects again while still linked, without the clock moving, so this must not depend on a
    // scan running its time.
    await ble.connect(passRecord());
    const left = ble.disconnect(passRecord());
    await vi.advanceTimersByTimeAsync(1000);
    await left;

    // The identifier matches no device, so the serial number decides, whatever its case: 'sn-1'
    // finds 'SN-1'. The identifier that was found is written into the record that the caller
    // passed in.
    const renamed = passRecord({ identifier: 'OLD', serialNumber: 'sn-1' });
    const connected = ble.connect(renamed);
    await vi.advanceTimersByTimeAsync(500);
    await connected;
    expect(renamed.identifier).toBe('PASS-BT');
    expect(pass.linked).toBe(true);

    // Read from the server anew while the printer is linked, and so hidden from a scan.
    const again = passRecord({ identifier: 'OLD', serialNumber: 'sn-1' });
    await ble.connect(again);
    expect(again.identifier).toBe('PASS-BT');
  });

  it.each([
    ['no device at all', [], "Didn't found any device!"],
    ['other devices only', ['pastry'], "Didn't found device: Pass"],
  ])('says that it found %s', async (_, present, message) => {
    const phone = start('ios');
    phone.pass.present = false;
    phone.pastry.present = present.includes('pastry');
    const failure = expect(phone.ble.connect(passRecord())).rejects.toThrow(message);
    // Nothing matches, so the search runs its full ten seconds and the half second after it.
    await vi.advanceTimersByTimeAsync(10_500);
    await failure;
  });
});

it('lists each device with a name once, when the scan is over', async () => {
  const { ble, bluetooth, pastry } = start();
  pastry.name = '';
  // Reports every device twice, and pastry without a name, so a single entry must remain.
  const scan = vi.spyOn(bluetooth, 'scan').mockImplementation(async (_, found) => {
    for (const { id, name } of [...bluetooth.devices, ...bluetooth.devices]) found({ id, name });
  });
  const listed = vi.fn();
  void ble.scan(10).then(listed);
  // Ten seconds of scanning and 500 ms more make 10,500 ms; one millisecond earlier the list must
  // still be open.
  await vi.advanceTimersByTimeAsync(10_499);
  expect(listed).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(1);
  expect(listed).toHaveBeenCalledWith([{ identifier: 'PASS-BT', name: 'SN-1' }]);
  scan.mockRejectedValue(new Error('Bluetooth is off'));
  await expect(ble.scan(10)).rejects.toThrow('Error while scanning for probes!');
});

describe('a lost link', () => {
  // The popup appears with or without a handler, and even when the handler throws; -1 alone
  // suppresses it.
  it.each([
    ['a handler', vi.fn(), { called: 1, popups: 1 }],
    ['no handler', null, { called: 0, popups: 1 }],
    ['-1', -1 as const, { called: 0, popups: 0 }],
    [
      'a handler that throws',
      vi.fn(() => {
        throw new Error('Screen is gone');
      }),
      { called: 1, popups: 1 },
    ],
  ])('is told with %s', async (_, handler, expected) => {
    const { ble, pass, dialogs } = start();
    ble.setOnDisconnect(handler);
    await ble.connect(passRecord({ name: 'Pass <img src=x>' }));
    pass.vanish();
    await settledSoon();
    if (typeof handler === 'function') expect(handler).toHaveBeenCalledTimes(expected.called);
    expect(dialogs.alert).toHaveBeenCalledTimes(expected.popups);
    if (expected.popups) {
      expect(dialogs.alert).toHaveBeenCalledWith({
        title: 'Printer Error',
        markup:
          'Printer <b>Pass &lt;img src=x&gt;</b> has disconnected or is connected to another device!',
      });
    }
    // After the loss a print must fail rather than wait for the printer to return, whichever
    // handler was set.
    await expect(ble.print('^XA^XZ')).rejects.toThrow();
  });
});

async function settledSoon(): Promise<void> {
  // Started before the clock moves and awaited after it, so that a wait on a faked timer could
  // still end.
  const done = settled();
  await vi.advanceTimersByTimeAsync(1);
  await done;
}

import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { ZebraPrintOldService, ZebraPrintPlugin } from './zebra-print-old.service';

const printer = { name: 'Printer 1', serialNumber: '123456' };

function start(plugin?: Partial<ZebraPrintPlugin>) {
  const providers = plugin ? [{ provide: ZebraPrintPlugin, useValue: plugin }] : [];
  return TestBed.configureTestingModule({ providers }).inject(ZebraPrintOldService);
}

it('has two samples and no way to print without the plugin', () => {
  const service = start();
  const [found, failed] = [vi.fn(), vi.fn()];
  service.findPrinters(found, failed);
  expect(found.mock.lastCall![0]).toHaveLength(2);
  service.printTestLabel(printer, vi.fn(), failed);
  service.getIPAddress(printer, vi.fn(), failed);
  expect(failed.mock.calls).toEqual([
    ['Zebra Print Plugin is not loaded'],
    ['Zebra Print Plugin is not loaded'],
  ]);
});

it("sends a network's name with the key that belongs to it", async () => {
  const write = vi.fn(async () => 'sent');
  const sent = await new Promise((resolve, reject) =>
    start({ write }).setWirelessConfig(printer, 'IEEE', '', 'password', resolve, reject),
  );
  expect(sent).toBe('sent');
  // The example of IEEE 802.11i.
  const key = 'f42c6fc52df0ebef9ebb4b90b38a5f902e83fe1b135a70e23aed762e9710a12e';
  expect(write).toHaveBeenCalledExactlyOnceWith(
    '123456',
    '^XA^WIA^NC2^NPP^KC0,0,,^WAD,D^WEOFF,1,,,,,,^WP0,0^WR,,,,100^WSIEEE,I,L,,,^NBS^WLOFF,,^WKOFF,,,,' +
      `^WX09,${key}^XZ^XA^JUS^XZ\n! U1 setvar "wlan.international_mode" "off"\n` +
      '! U1 setvar "wlan.allowed_band" "all"\n! U1 do "device.reset" ""\n',
  );
});

it('names a printer, with or without a description', () => {
  const write = vi.fn(async () => 'sent');
  const service = start({ write });
  service.setPrinterName(printer, 'Pass', null, vi.fn(), vi.fn());
  service.setPrinterName(printer, null, undefined, vi.fn(), vi.fn());
  expect(write).toHaveBeenCalledExactlyOnceWith('123456', '^XA^KNPass,^JUS^XZ');
});

it.each(['Staff^JUF', 'Staff~JR', 'Staff,I', 'Staff\n! U1 do "device.reset" ""'])(
  'keeps %j out of a command',
  (text) => {
    const [write, failed] = [vi.fn(), vi.fn()];
    const service = start({ write });
    service.setWirelessConfig(printer, text, '', 'password', vi.fn(), failed);
    service.setPrinterName(printer, 'Pass', text, vi.fn(), failed);
    expect(failed.mock.calls).toEqual([['Invalid Parameters'], ['Invalid Parameters']]);
    expect(write).not.toHaveBeenCalled();
  },
);

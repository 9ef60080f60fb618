import { inject, Injectable } from '@angular/core';
import { PrintTemplateService } from './print-template.service';
import { fitsIntoCommand, PRINT_NETWORK_LABEL, settingsLine } from './printer-commands';
import { getWpaPskKeyFromPassphrase } from './wpa-key';

export interface OldPrinter {
  name: string;
  serialNumber: string;
}

type Success<T> = (answer: T) => void;
type Failure = (error: unknown) => void;

/** An older plugin that finds printers by itself and knows them by serial number. The app comes without it. */
export abstract class ZebraPrintPlugin {
  abstract scan(): Promise<OldPrinter[]>;
  abstract write(serialNumber: string, text: string): Promise<unknown>;
  abstract writeAndRead?(serialNumber: string, text: string, timeout: number): Promise<string>;
}

const CFG_NAME_STRING = '^XA^KN{name},{description}^JUS^XZ';
const CFG_WIFI_CONFIG_STRING = [
  '^XA^WIA^NC2^NPP^KC0,0,,^WAD,D^WEOFF,1,,,,,,^WP0,0^WR,,,,100^WS{SSID},I,L,,,^NBS^WLOFF,,^WKOFF,,,,' +
    '^WX09,{PSK}^XZ^XA^JUS^XZ',
  settingsLine('setvar', 'wlan.international_mode', 'off'),
  settingsLine('setvar', 'wlan.allowed_band', 'all'),
  settingsLine('do', 'device.reset', ''),
  '',
].join('\n');
const TEST_LABEL = '^XA^FO17,16^GB379,371,8^FS^FT65,255^A0N,135,134^FDTEST^FS^XZ';
const ASK_WLAN_ADDRESS = settingsLine('getvar', 'wlan.ip.addr') + '\n';

/** Serves the older printer chooser. Every operation reports through its two callbacks. */
@Injectable({ providedIn: 'root' })
export class ZebraPrintOldService {
  private readonly plugin = inject(ZebraPrintPlugin, { optional: true });
  private readonly templates = inject(PrintTemplateService);

  findPrinters(success: Success<OldPrinter[]>, failure: Failure): void {
    if (this.plugin) this.plugin.scan().then(success, failure);
    else {
      success([
        { name: 'Printer 1', serialNumber: '123456' },
        { name: 'Printer 2', serialNumber: '654321' },
      ]);
    }
  }

  printData(
    serialNumber: string,
    command: string,
    success: Success<unknown>,
    failure: Failure,
  ): void {
    if (this.plugin) this.plugin.write(serialNumber, command).then(success, failure);
    else failure('Zebra Print Plugin is not loaded');
  }

  getValue(
    serialNumber: string,
    command: string,
    timeout: number,
    success: Success<string>,
    failure: Failure,
  ): void {
    if (!this.plugin) failure('Zebra Print Plugin is not loaded');
    else if (!this.plugin.writeAndRead) failure('Zebra Print Plugin can not read values');
    else this.plugin.writeAndRead(serialNumber, command, timeout).then(success, failure);
  }

  setPrinterName(
    printer: OldPrinter,
    name: string | null | undefined,
    description: string | null | undefined,
    success: Success<unknown>,
    failure: Failure,
  ): void {
    if (!name && !description) return;
    const values = { name: name ?? '', description: description ?? '' };
    this.send(CFG_NAME_STRING, values, printer, success, failure);
  }

  printNetworkConfigLabel(printer: OldPrinter, success: Success<unknown>, failure: Failure): void {
    this.printData(printer.serialNumber, PRINT_NETWORK_LABEL, success, failure);
  }

  printTestLabel(printer: OldPrinter, success: Success<unknown>, failure: Failure): void {
    this.printData(printer.serialNumber, TEST_LABEL, success, failure);
  }

  /** The command holds the network's key: keep it out of every log. */
  setWirelessConfig(
    printer: OldPrinter,
    ssid: string | null | undefined,
    channelMask: string | null | undefined,
    passphrase: string | null | undefined,
    success: Success<unknown>,
    failure: Failure,
  ): void {
    if (!ssid || !passphrase || channelMask === null || channelMask === undefined) {
      return failure('Invalid Parameters');
    }
    const values = { SSID: ssid, PSK: getWpaPskKeyFromPassphrase(passphrase, ssid) };
    this.send(CFG_WIFI_CONFIG_STRING, values, printer, success, failure);
  }

  getIPAddress(printer: OldPrinter, success: Success<string>, failure: Failure): void {
    this.getValue(printer.serialNumber, ASK_WLAN_ADDRESS, 300, success, failure);
  }

  /** These two do nothing: no printer needs them. */
  addWiFiCredentials(_printer: OldPrinter): void {}
  calibratePrinter(_printer: OldPrinter): void {}

  private send(
    template: string,
    values: Record<string, string>,
    printer: OldPrinter,
    success: Success<unknown>,
    failure: Failure,
  ): void {
    if (!Object.values(values).every(fitsIntoCommand)) return failure('Invalid Parameters');
    const command = this.templates.substitutePlaceholders(template, values);
    this.printData(printer.serialNumber, command, success, failure);
  }
}

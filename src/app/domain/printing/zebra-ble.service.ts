import { inject, Injectable } from '@angular/core';
import { BluetoothLe, DeviceFacts } from '../../../platform/ports';
import { Dialogs } from '../../core/dialogs/dialogs';
import { nameAsMarkup } from '../../core/dialogs/name-as-markup';
import { TrackService } from '../../core/log/track.service';
import {
  type ConnectedPrinter,
  describeConnected,
  type NearbyPrinter,
  readDetails,
  readNetwork,
} from './connected-printer';
import {
  ASK_CONFIGURATION,
  PRINT_NETWORK_LABEL,
  RESET_CONFIGURATION,
  RESET_NETWORK,
  RESTART,
} from './printer-commands';
import { asJson } from './printer-failures';
import type { DisconnectHandler } from './printer-handle';
import { offersPrinterData, PrinterLink } from './printer-link';
import { type FoundPrinter, printersInRange } from './printers-in-range';

const CONNECT_LIMIT = 20_000;
const SCAN_SECONDS = 10;

interface Attempt {
  identifier: string;
  isUp: boolean;
  printer: Promise<ConnectedPrinter>;
}

/**
 * Reaches one Zebra printer at a time over Bluetooth LE. The `message` of a failed connect is markup,
 * with the printer's name escaped.
 */
@Injectable({ providedIn: 'root' })
export class ZebraBLEService {
  private readonly ble = inject(BluetoothLe);
  private readonly facts = inject(DeviceFacts);
  private readonly dialogs = inject(Dialogs);
  private readonly track = inject(TrackService);

  private ready = false;
  private attempt: Attempt | null = null;
  /** These two stay after the link has ended. */
  private selectedDevice: ConnectedPrinter | null = null;
  private link: PrinterLink | null = null;
  private disconnectEventHandler: DisconnectHandler = null;

  init(): boolean {
    this.ready ||= this.ble.present;
    return this.ready;
  }

  async isEnabled(): Promise<boolean> {
    if (!this.ready) return Promise.reject('BLE is not defined');
    const enabled = await this.ble.isEnabled();
    if (enabled) this.track.debug('ZebraBLEService::isEnabled', 'BLE is enabled');
    else this.track.error('ZebraBLEService::isEnabled', 'BLE is not enabled');
    return enabled;
  }

  async enable(): Promise<void> {
    if (!this.ready) return Promise.reject('BLE is not defined');
    try {
      await this.ble.enable();
    } catch {
      this.track.error('ZebraBLEService::enable', 'Error trying to enable BLE');
      return Promise.reject();
    }
    this.track.debug('ZebraBLEService::enable', 'BLE enabled');
  }

  /** The devices in range that tell their name, half a second after the end of the scan. */
  scan(seconds: number): Promise<FoundPrinter[]> {
    return this.look(seconds);
  }

  /** `direct` is for a printer that a scan has found just now. */
  async connect(
    printer: NearbyPrinter | null | undefined,
    direct = false,
  ): Promise<ConnectedPrinter> {
    if (!printer) throw new Error('Device object is not defined!');
    if (!this.ready) throw new Error('BLE is not defined!');
    // iOS connects only to what it has seen, and may know a printer by another identifier than before.
    const needsScan = !direct && this.facts.platform !== 'android';
    // A scan does not find a printer that is still linked.
    if (needsScan && !(await this.isLinked(printer))) await this.find(printer);
    return this.connectToDevice(printer);
  }

  /** There is one handler for the whole app. */
  setOnDisconnect(handler: DisconnectHandler): void {
    this.disconnectEventHandler = handler;
  }

  /**
   * For a drop that is expected, as when the printer restarts: calls nobody and shows nothing until the returned
   * function is called. A handler that was set meanwhile stays.
   */
  silenceDisconnects(): () => void {
    const before = this.disconnectEventHandler;
    this.disconnectEventHandler = -1;
    return () => {
      if (this.disconnectEventHandler === -1) this.disconnectEventHandler = before;
    };
  }

  async disconnect(printer: NearbyPrinter | null | undefined): Promise<true> {
    if (!this.ready) throw new Error('BLE is not defined!');
    if (!printer) throw new Error('Device object is not defined!');
    const page = 'ZebraBLEService::disconnect';
    try {
      await this.ble.disconnect(printer.identifier ?? '');
    } catch (error) {
      this.track.error(page, 'Error while disconnecting device', asJson(error));
      throw new Error('Error while disconnecting from device!');
    }
    this.track.debug(page, 'Successfully disconnected device');
    return true;
  }

  async isConnected<P extends NearbyPrinter>(
    printer: P | null | undefined,
  ): Promise<{ status: boolean; statusDescription: 'Connected' | 'Disconnected'; device: P }> {
    if (!this.ready) return Promise.reject('BLE is not defined');
    if (!printer) return Promise.reject('Device object is not defined!');
    const status = await this.isLinked(printer);
    if (!status) {
      const description = 'Error while checking if device is connected';
      this.track.error('ZebraBLEService::isConnected', description);
    }
    const statusDescription = status ? 'Connected' : 'Disconnected';
    return { status, statusDescription, device: printer };
  }

  /** The printer that was connected last, also when the link has ended since. */
  getSelectedDevice(): ConnectedPrinter | null {
    return this.selectedDevice;
  }

  discardSelectedDevice(): void {
    void this.link?.leave();
    this.selectedDevice = null;
    this.link = null;
  }

  print(command: string): Promise<'ok'> {
    return this.write(command);
  }

  sendWirelessConfiguration(command: string): Promise<'ok'> {
    return command ? this.write(command) : Promise.reject('Command is not defined!');
  }

  resetPrinter(): Promise<'ok'> {
    return this.write(RESTART);
  }

  resetPrinterConfig(): Promise<'ok'> {
    return this.write(RESET_CONFIGURATION);
  }

  resetNetworkConfig(): Promise<'ok'> {
    return this.write(RESET_NETWORK);
  }

  async getPrinterConfig(): Promise<true> {
    const answer = await this.openLink().ask(ASK_CONFIGURATION);
    const page = 'ZebraBLEService::getPrinterConfig';
    this.track.critical(page, 'Printer configuration', asJson(answer));
    return true;
  }

  /** The printer prints its network settings. */
  printWirelessConfiguration(): void {
    this.write(PRINT_NETWORK_LABEL).catch(() => undefined);
  }

  private isLinked(printer: NearbyPrinter): Promise<boolean> {
    return this.ble.isConnected(printer.identifier ?? '').catch(() => false);
  }

  private async write(command: string): Promise<'ok'> {
    return this.openLink().write(command);
  }

  private openLink(): PrinterLink {
    if (!this.link) throw new Error('No printer has been connected');
    return this.link;
  }

  private look(
    seconds: number,
    isLookedFor?: (printer: FoundPrinter) => boolean,
  ): Promise<FoundPrinter[]> {
    if (!this.ready) return Promise.reject('BLE is not defined');
    return printersInRange(this.ble, seconds, isLookedFor).catch((error) => {
      const message = 'Error while scanning for probes!';
      this.track.error('ZebraBLEService::scan', message, asJson(error));
      throw new Error(message);
    });
  }

  /** Notes the identifier under which this device knows a saved printer: each iPad has its own. */
  private async find(printer: NearbyPrinter): Promise<void> {
    const page = 'ZebraBLEService::connect';
    const serialNumber = printer.serialNumber?.toLowerCase();
    // The one connected last may still be linked, and so hidden from a scan.
    const last = this.selectedDevice;
    if (serialNumber && last?.serialNumber?.toLowerCase() === serialNumber) {
      printer.identifier = last.identifier;
      if (await this.isLinked(last)) return;
    }
    const isKnown = ({ identifier }: FoundPrinter) => identifier === printer.identifier;
    const isNamed = ({ name }: FoundPrinter) => name.toLowerCase() === serialNumber;
    const found = await this.look(SCAN_SECONDS, (one) => isKnown(one) || isNamed(one)).catch(
      (error) => {
        this.track.error(page, 'iOS scan: error while BLE scan', asJson(error));
        throw new Error("Didn't found any device!");
      },
    );
    if (!found.length) {
      this.track.error(page, 'iOS scan did not find any BLE device');
      throw new Error("Didn't found any device!");
    }
    const match = found.find(isKnown) ?? found.find(isNamed);
    if (!match) {
      const description = `iOS scan did not find any existing device: ${printer.identifier}`;
      this.track.error(page, description, asJson(found));
      throw new Error(`Didn't found device: ${nameAsMarkup(printer.name)}`);
    }
    printer.identifier = match.identifier;
  }

  private connectToDevice(printer: NearbyPrinter): Promise<ConnectedPrinter> {
    const identifier = printer.identifier ?? '';
    // Who asks for a printer that is just being connected waits for the same link.
    const attempt =
      this.attempt?.identifier === identifier ? this.attempt : this.start(identifier, printer);
    return new Promise((resolve, reject) => {
      // A link that comes up later is kept all the same: the next label finds it.
      const late = setTimeout(() => {
        if (attempt.isUp) return;
        const message = 'Printer has disconnected or is connected to another device!';
        this.track.error('ZebraBLEService::connectToDevice', message);
        reject(new Error(message));
      }, CONNECT_LIMIT);
      attempt.printer.then(resolve, reject).finally(() => clearTimeout(late));
    });
  }

  private start(identifier: string, printer: NearbyPrinter): Attempt {
    const attempt = { identifier, isUp: false } as Attempt;
    this.attempt = attempt;
    attempt.printer = this.setUp(attempt, printer).finally(() => {
      if (this.attempt === attempt) this.attempt = null;
    });
    return attempt;
  }

  private async setUp(attempt: Attempt, printer: NearbyPrinter): Promise<ConnectedPrinter> {
    const page = 'ZebraBLEService::connectToDevice';
    const { identifier } = attempt;
    const services = await this.ble
      .connect(identifier, () => this.fail(printer, new Error('Disconnected')))
      .catch((error) => {
        this.fail(printer, error);
        throw new Error(goneMessage(printer));
      });
    if (this.attempt !== attempt) {
      // Another printer has been asked for since, and labels go to that one.
      this.disconnect(printer).catch(() => undefined);
      throw new Error(goneMessage(printer));
    }
    if (!offersPrinterData(services)) {
      this.disconnect(printer).catch(() => undefined);
      this.track.error(page, 'Device is not supported', asJson(printer));
      throw new Error(`Device is not supported: ${nameAsMarkup(printer.name)}`);
    }
    attempt.isUp = true;
    const device = describeConnected(identifier, services, printer);
    const link = new PrinterLink(this.ble, identifier, (error) => {
      const description = 'Error while writing on BLE';
      this.track.critical('ZebraBLEService::write', description, asJson(error));
    });
    const previous = this.link;
    this.selectedDevice = device;
    this.link = link;

    await previous?.leave();
    if (previous && previous.identifier !== identifier) {
      this.disconnect(previous).catch(() => undefined);
    }
    await Promise.all([
      readDetails(device, link),
      readNetwork(device, link).catch((error) =>
        this.track.debug(page, 'No network settings', asJson(error)),
      ),
    ]);
    this.track.debug('ZebraBLEService::getIpAddress', 'Printer ip address', device.ipAddress);
    this.track.debug(page, 'Successfully connected');
    return device;
  }

  /** A connection could not be made, or an open one was lost. */
  private fail(printer: NearbyPrinter, error: unknown): void {
    const page = 'ZebraBLEService::connectToDevice';
    this.track.error(page, 'Error while connecting to device', asJson(error));
    if (!/disconnected/i.test(asJson(error))) return;
    const handler = this.disconnectEventHandler;
    if (handler === -1) return;
    try {
      handler?.(true);
    } catch (failure) {
      this.track.error(page, 'Error in the disconnect handler', asJson(failure));
    }
    void this.dialogs.alert({ title: 'Printer Error', markup: goneMessage(printer) });
  }
}

function goneMessage(printer: NearbyPrinter): string {
  const name = nameAsMarkup(printer.name);
  return `Printer <b>${name}</b> has disconnected or is connected to another device!`;
}

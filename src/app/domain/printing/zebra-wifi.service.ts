import { inject, Injectable } from '@angular/core';
import type { LabelPrinter } from '../../../common/printing/label-printer';
import { NetworkState, TcpSockets, type TcpSocket, WifiInfo } from '../../../platform/ports';
import { TrackService } from '../../core/log/track.service';
import {
  ASK_IP_ADDRESS,
  RESET_CONFIGURATION,
  RESET_NETWORK,
  toBytes,
  toText,
} from './printer-commands';
import { asJson } from './printer-failures';
import { type DisconnectHandler, isSamePrinter } from './printer-handle';

const PORT = 9100;
/** After this time the caller is told that the printer did not answer. */
const ANSWER_LIMIT = 30_000;
/** The attempt goes on that long: a printer that is just waking up is then connected for the next label. */
const ATTEMPT_SECONDS = 120;

/** Sends commands to one Zebra printer at a time over the local network. */
@Injectable({ providedIn: 'root' })
export class ZebraWifiService {
  private readonly sockets = inject(TcpSockets);
  private readonly wifi = inject(WifiInfo);
  private readonly network = inject(NetworkState);
  private readonly track = inject(TrackService);

  private ready = false;
  private socket: TcpSocket | null = null;
  private selectedPrinter: LabelPrinter | null = null;
  private disconnectEventHandler: DisconnectHandler = null;

  /** Printers share the phone's Wi-Fi: without it there is none to reach. */
  init(): boolean {
    this.ready ||= this.sockets.present && this.wifi.present;
    return this.ready;
  }

  /** False when the printer does not answer. */
  async connect(
    printer: LabelPrinter | null | undefined,
  ): Promise<boolean | { message: 'Already connected!' }> {
    const address = printer?.printerAddress;
    if (!address) {
      this.track.error('ZebraWifiService::connect', 'Printer address is not defined');
      throw new Error('Not a valid printer!');
    }
    if (await this.isConnected()) {
      if (isSamePrinter(this.selectedPrinter, printer)) return { message: 'Already connected!' };
      this.disconnect();
    }
    // Without Wi-Fi nothing answers, and somebody would wait for all of the limit.
    const isOutside = ['none', 'cellular'].includes(this.network.type());
    return this.ready && !isOutside && this.open(printer, address);
  }

  disconnect(): boolean {
    const page = 'ZebraWifiService::disconnect';
    const held = this.socket !== null;
    this.letGo();
    if (held) this.track.debug(page, 'Disconnected');
    else this.track.error(page, 'Not ready or printer object not defined');
    return held;
  }

  /** Whether the connection still carries traffic. */
  async isConnected(): Promise<boolean> {
    const { socket, selectedPrinter } = this;
    if (!this.isStaticConnected() || !socket) return false;
    if (!(await this.ping(selectedPrinter?.printerAddress ?? ''))) return false;
    try {
      await socket.write(toBytes(ASK_IP_ADDRESS));
    } catch (error) {
      this.track.debug('ZebraWifiService::isConnected', 'Connection test refused', asJson(error));
      return false;
    }
    return this.socket === socket;
  }

  /** Whether there is an open connection, without any traffic. One that is still opening is given up. */
  isStaticConnected(): boolean {
    const open = this.ready && this.socket?.isOpen === true;
    if (!open) this.letGo();
    this.track.debug('ZebraWifiService::isConnected', open ? 'Connected' : 'Not connected');
    return open;
  }

  /** Whom the socket belongs to, open or opening; null without one. */
  getSelectedPrinter(): LabelPrinter | null {
    return this.selectedPrinter;
  }

  print(command: string): Promise<'ok'> {
    return this.write(command);
  }

  sendWirelessConfiguration(command: string): Promise<'ok'> {
    return this.write(command);
  }

  resetPrinterConfig(): Promise<'ok'> {
    return this.write(RESET_CONFIGURATION);
  }

  resetNetworkConfig(): Promise<'ok'> {
    return this.write(RESET_NETWORK);
  }

  setOnDisconnect(handler: DisconnectHandler): void {
    this.disconnectEventHandler = handler;
  }

  private open(printer: LabelPrinter, address: string): Promise<boolean> {
    this.letGo();
    // A socket that has been let go may still open, close or break: only the present one counts.
    const isPresent = () => this.socket === socket;
    const ended = (log: () => void) => {
      if (!isPresent()) return;
      log();
      this.letGo();
      if (typeof this.disconnectEventHandler === 'function') this.disconnectEventHandler(true);
    };
    const socket = this.sockets.connect(address, PORT, ATTEMPT_SECONDS, {
      data: (bytes) => this.track.debug('ZebraWifiService::onData', 'Data', toText(bytes)),
      closed: () => ended(() => this.track.debug('ZebraWifiService::onClose', 'Closed')),
      failed: (error) =>
        ended(() =>
          this.track.error('ZebraWifiService::onError', 'On error is called', asJson(error)),
        ),
    });
    this.socket = socket;
    this.selectedPrinter = printer;

    return new Promise((answer) => {
      const late = setTimeout(() => answer(false), ANSWER_LIMIT);
      socket.opened
        .then(
          () => {
            this.track.debug('ZebraWifiService::connect', 'Socket connection is open');
            answer(isPresent());
          },
          (error) => {
            answer(false);
            if (!isPresent()) return;
            const description = 'Error while trying to open socket connection';
            this.track.error('ZebraWifiService::connect', description, asJson(error));
            this.letGo();
          },
        )
        .finally(() => clearTimeout(late));
    });
  }

  private letGo(): void {
    const { socket } = this;
    this.socket = null;
    this.selectedPrinter = null;
    socket?.close();
  }

  private async ping(address: string): Promise<boolean> {
    const answers = await this.sockets.ping(address, 2, 2).catch(() => false);
    this.track.debug('ZebraWifiService:ping', answers ? 'Answer' : 'No answer', address);
    return answers;
  }

  private async write(command: string): Promise<'ok'> {
    const page = 'ZebraWifiService::write';
    if (!command) {
      this.track.error(page, 'Command is not defined');
      return Promise.reject('Command is not defined!');
    }
    if (!this.socket?.isOpen) {
      this.letGo();
      this.track.error(page, 'Not ready or socket is null');
      return Promise.reject('noprinter');
    }
    try {
      await this.socket.write(toBytes(command));
    } catch (error) {
      this.track.error(page, 'Error while writing data on socket', asJson(error));
      throw error;
    }
    this.track.debug(page, 'Written');
    return 'ok';
  }
}

import { computed, inject, Injectable, signal } from '@angular/core';
import { DeviceFacts } from '../../../../../platform/ports';
import type { PopupOptions } from '../../../../core/dialogs/dialogs';
import { errorPopup } from '../../../../core/dialogs/error-popup';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { fitsIntoCommand } from '../../../../domain/printing/printer-commands';
import { ZunWifiService } from '../../../../domain/printing/zun-wifi.service';
import { EditorLog } from './editor-log';
import { passPhraseFault, prepareWirelessConfigCommand } from './wireless-command';

const SCAN_LIMIT = 15_000;

/** The network that a printer is to join, and its pass phrase. */
@Injectable()
export class WirelessSettings {
  private readonly phone = inject(ZunWifiService);
  private readonly work = inject(ScreenWork);
  private readonly log = inject(EditorLog, { optional: true });

  /** iOS shows its apps no networks. */
  readonly isTyped = inject(DeviceFacts).platform === 'ios';
  readonly networks = signal<readonly string[]>([]);
  readonly network = signal('');
  readonly password = signal('');
  /** Somebody has begun to type the pass phrase, or tried to save. */
  readonly passwordEdited = signal(false);
  readonly passwordFault = computed(() =>
    this.passwordEdited() ? passPhraseFault(this.password()) : null,
  );
  /** Somebody has chosen or typed a network, or tried to save. */
  readonly networkEdited = signal(false);

  /** Offers the networks around, with the printer's own or else the phone's chosen. */
  async prepare(printersNetwork: string | null | undefined): Promise<void> {
    this.networkEdited.set(false);
    this.password.set('');
    this.passwordEdited.set(false);
    this.network.set('');
    if (this.isTyped) return this.suggestOne(printersNetwork);
    const looking = this.lookAround(printersNetwork);
    const timeUp = new Promise<void>((resolve) => setTimeout(resolve, SCAN_LIMIT));
    await this.work.cover(() => Promise.race([looking, timeUp]), 'Scanning Wifi...');
  }

  setNetwork(name: string): void {
    this.networkEdited.set(true);
    this.network.set(name);
  }

  setPassword(phrase: string): void {
    this.passwordEdited.set(true);
    this.password.set(phrase);
  }

  /** What tells the printer to join the network. Null when something is missing, which is then said. */
  command(): string | null {
    this.passwordEdited.set(true);
    this.networkEdited.set(true);
    const network = this.network();
    if (passPhraseFault(this.password())) {
      this.note('Wifi setting form validateWifiRawPassword not valid!');
      return null;
    }
    if (!network) {
      this.note('Wifi setting form invalid!');
      return this.refuse('Please choose a network.');
    }
    if (!fitsIntoCommand(network)) {
      this.note('Wifi setting form prepareWirelessConfigCommand not valid!');
      return this.refuse(
        `Printers cannot join the network "${network}": its name has characters that they don't know.`,
      );
    }
    const key = this.phone.encryptPassword(network, this.password(), 'WPA');
    if (!key) {
      this.note('Wifi setting form password Encryption not valid!');
      return null;
    }
    const description = `Send printer Wifi connection command for: ${network}`;
    this.log?.debug('prepareWirelessConfigCommand', description);
    return prepareWirelessConfigCommand(network, key);
  }

  /** To be said when the printer has restarted and is still not there. */
  notJoined(network: string): PopupOptions {
    return errorPopup(`The printer is not on the network "${network}". Please check the password.`);
  }

  private refuse(text: string): null {
    this.work.say(errorPopup(text));
    return null;
  }

  private note(description: string): void {
    this.log?.debug('showWifiSettingsPopup', description);
  }

  private suggestOne(printersNetwork: string | null | undefined): void {
    const page = 'showWifiSettings';
    if (printersNetwork) {
      this.log?.debug(page, 'Existing iOS Wifi configuration', printersNetwork);
      return this.suggest(printersNetwork);
    }
    void this.phone.getConnectedSSID().then((name) => {
      const outcome = name ? 'iOS' : 'Error iOS';
      const description = `${outcome} Wifi network config after getConnectedSSID`;
      this.log?.debug(page, description, name);
      this.suggest(name);
    });
  }

  private async lookAround(printersNetwork: string | null | undefined): Promise<void> {
    const page = 'showWifiSettings';
    const found = await this.phone.scan().catch((error) => {
      this.log?.debug(page, 'Android Wifi scan error', error);
      return [];
    });
    this.log?.debug(page, 'Android Wifi network scan result', found);
    this.networks.set(found.map(({ SSID }) => SSID));
    if (printersNetwork) return this.suggest(printersNetwork);
    const name = await this.phone.getConnectedSSID();
    this.log?.debug(page, 'Android Wifi network config after getConnectedSSID', name);
    this.suggest(name);
  }

  /** The name can come late: what somebody has entered meanwhile stays. */
  private suggest(name: string | null): void {
    if (this.networkEdited() || !name) return;
    const isSame = (other: string) => other.toLowerCase() === name.toLowerCase();
    const offered = this.networks().includes(name) ? name : this.networks().find(isSame);
    const suggested = this.isTyped ? name : offered;
    if (suggested) this.network.set(suggested);
  }
}

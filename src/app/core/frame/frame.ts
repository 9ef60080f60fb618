import { inject, Injectable, signal } from '@angular/core';
import { MenuController } from '@ionic/angular/menu-controller';
import { MessageService } from '../../../common/messages/message.service';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { LatestRun } from '../async/latest-run';
import { RemoteDeviceService } from '../device/remote-device.service';
import { isTallIphone } from './tall-screen';

/** What the frame shares with the screens in its content area; it lives as long as the frame. */
@Injectable()
export class Frame {
  private readonly storage = inject(LocalStorageService);
  private readonly menu = inject(MenuController);
  private readonly messages = inject(MessageService);
  private readonly counts = new LatestRun();

  readonly displayUserName = signal('');
  /** The outlet that the selector shows as chosen. */
  readonly currCompanyId = signal(this.storage.get('currentCompanyId'));
  /** Unread messages; null until the first count arrives. */
  readonly badges = signal<number | null>(null);
  /** The device is a tall-screen iPhone: keypads and bars keep clear of its lower edge. */
  readonly iphoneXKeyboard = deviceIsTall();

  menuToggle(): void {
    this.readDisplayName();
    this.readOutlet();
    void this.menu.toggle();
  }

  readDisplayName(): void {
    this.displayUserName.set(this.storage.get('displayUserName') ?? '');
  }

  readOutlet(): void {
    this.currCompanyId.set(this.storage.get('currentCompanyId'));
  }

  messageArrived(): void {
    this.badges.update((badges) => (badges ?? 0) + 1);
  }

  /** A failed count leaves the badge as it is. */
  async countUnread(): Promise<void> {
    const isLatest = this.counts.start();
    const personId = this.storage.get('currentPersonId');
    const answer = await this.messages.getPage(personId, { pageSize: 10 }).catch(() => null);
    if (answer && isLatest()) this.badges.set(answer.unreadItems ?? 0);
  }
}

function deviceIsTall(): boolean {
  const device = inject(RemoteDeviceService);
  device.init();
  return isTallIphone(device.getModel());
}

import { inject, Injectable, Injector } from '@angular/core';
import { StateService } from '@uirouter/core';
import { withTextIds } from '../../../common/record-json';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import {
  DeviceFacts,
  type PushMessage,
  PushMessages,
  UsageAnalytics,
} from '../../../platform/ports';
import { Dialogs, type Popup } from '../dialogs/dialogs';
import { nameAsMarkup } from '../dialogs/name-as-markup';
import { EventBus } from '../event-bus';
import { messageTexts } from './push-message-texts';
import { RemoteDeviceService } from './remote-device.service';

/** The setting that holds the message that waits for the next sign-in. */
export const HELD_MESSAGE = 'backgroundNotification';

/** Push messages announce what has come to the person's inbox. */
@Injectable({ providedIn: 'root' })
export class PushNotificationsService {
  private readonly messages = inject(PushMessages);
  private readonly analytics = inject(UsageAnalytics);
  private readonly facts = inject(DeviceFacts);
  private readonly storage = inject(LocalStorageService);
  private readonly remoteDevice = inject(RemoteDeviceService);
  private readonly events = inject(EventBus);
  private readonly dialogs = inject(Dialogs);
  private readonly injector = inject(Injector);

  private ready = false;
  private authenticationRequired = true;
  private popup: Popup | undefined;

  /** Nobody is asked about a new message meanwhile. Who knows it is not part of the first load. */
  isToBeSilent = (): boolean => false;

  /** Called often; all but the device's identity is set up once. */
  init(): void {
    if (!this.facts.hasDevice || !this.messages.present) return;
    this.remoteDevice.init();
    if (this.ready) return;
    this.ready = true;
    this.analytics.startCollecting();
    attempt(this.messages.askPermission());
    attempt(this.messages.token().then((token) => this.tokenCame(token)));
    this.messages.onNewToken((token) => this.tokenCame(token));
    this.messages.onMessage((message) => this.messageCame(withTextIds(message)));
    const personId = this.storage.get('currentPersonId');
    if (personId) this.analytics.setUserId(personId);
  }

  /** While true, a tapped message waits for the next sign-in in place of opening. */
  setAuthenticationRequired(required: boolean): void {
    this.authenticationRequired = required;
    // Its "Open" would lead past the screen that asks who is there.
    if (required) this.popup?.close();
  }

  getBackgroundNotification(): PushMessage | false {
    if (!this.ready) return false;
    const held = this.storage.getObject<PushMessage | null>(HELD_MESSAGE);
    if (!held?.velmicMessageId) return false;
    const addressee = this.remoteDevice.getDeviceObject()?.userId;
    if (!addressee || addressee === this.storage.get('currentPersonId')) return held;
    // It was for the person before.
    this.storage.set(HELD_MESSAGE, null);
    return false;
  }

  /** Opens the message, or home when there is none to open. A message held before is dropped. */
  gotoMessage(message: PushMessage): void {
    if (!this.ready || !message?.velmicMessageId) return this.open('tab.home');
    this.storage.set(HELD_MESSAGE, null);
    this.show(message);
  }

  /** Sign-in, which needs this service, shows before there is a navigation. */
  private get states(): StateService {
    return this.injector.get(StateService);
  }

  private tokenCame(token: string): void {
    this.remoteDevice.setPushNotificationToken(token);
  }

  private messageCame(message: PushMessage): void {
    if (!message?.velmicMessageId) return;
    if (message.tap !== 'background') {
      if (!this.signInIsPending() && !this.isToBeSilent()) this.ask(message);
      this.events.emit('add-new-notification');
    } else if (this.signInIsPending()) {
      this.storage.set(HELD_MESSAGE, message);
    } else {
      this.gotoMessage(message);
    }
  }

  /** Some screens show before anybody has signed in and ask for nothing themselves. */
  private signInIsPending(): boolean {
    return this.authenticationRequired || !this.storage.get('accessToken');
  }

  private ask(message: PushMessage): void {
    this.popup?.close();
    const { title, body } = messageTexts(message, this.facts.platform);
    const popup = this.dialogs.open({
      title: 'Notification',
      subtitle: title,
      markup: `<b>${nameAsMarkup(body)}</b><br>Do you want to open message?`,
      buttons: [{ text: 'Cancel' }, { text: 'Open', main: true, tapped: () => this.show(message) }],
    });
    this.popup = popup;
    void popup.closed.then(() => {
      if (this.popup === popup) this.popup = undefined;
    });
  }

  private show(message: PushMessage): void {
    this.open('tab.message', { id: message.velmicMessageId });
  }

  /** A refused change of state is told by the navigation itself. */
  private open(state: string, parameters?: object): void {
    void this.states.go(state, parameters).catch(() => undefined);
  }
}

function attempt(step: Promise<unknown>): void {
  step.catch((error: unknown) => console.warn('Push messages:', error));
}

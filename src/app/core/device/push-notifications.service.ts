import { Injectable } from '@angular/core';

export interface PushMessage {
  velmicMessageId?: string;
  [field: string]: unknown;
}

@Injectable({ providedIn: 'root' })
export class PushNotificationsService {
  init(): void {}
  /** While true, a tapped message waits for the next sign-in in place of opening. */
  setAuthenticationRequired(_required: boolean): void {}
  getBackgroundNotification(): PushMessage | false {
    return false;
  }
  gotoMessage(_message: PushMessage): void {}
}

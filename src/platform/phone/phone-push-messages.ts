import { registerPlugin } from '@capacitor/core';
import type { FirebaseMessagingPlugin, Notification } from '@capacitor-firebase/messaging';
import type { PushMessage, PushMessages } from '../ports';

type Plugin = Pick<FirebaseMessagingPlugin, 'requestPermissions' | 'getToken' | 'addListener'>;

export class PhonePushMessages implements PushMessages {
  readonly present = true;

  /** The plugin's own entry would bring in a library that only browsers need. */
  constructor(private readonly plugin: Plugin = registerPlugin('FirebaseMessaging')) {}

  async askPermission(): Promise<void> {
    await this.plugin.requestPermissions();
  }

  async token(): Promise<string> {
    return (await this.plugin.getToken()).token;
  }

  onNewToken(listener: (token: string) => void): void {
    told(this.plugin.addListener('tokenReceived', ({ token }) => listener(token)));
  }

  onMessage(listener: (message: PushMessage) => void): void {
    told(
      this.plugin.addListener('notificationReceived', ({ notification }) =>
        listener(fields(notification)),
      ),
    );
    told(
      this.plugin.addListener('notificationActionPerformed', ({ actionId, notification }) => {
        if (actionId === 'tap') listener({ ...fields(notification), tap: 'background' });
      }),
    );
  }
}

/** The sender's own fields win over what the phone made of them. */
function fields({ title, body, data }: Notification): PushMessage {
  return { title, body, ...(data as Record<string, unknown> | undefined) };
}

function told(registration: Promise<unknown>): void {
  registration.catch((error: unknown) => console.warn('Push messages:', error));
}

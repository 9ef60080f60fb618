import type { FirebaseMessagingPlugin } from '@capacitor-firebase/messaging';
import type { PushMessage } from '../ports';
import { PhonePushMessages } from './phone-push-messages';

it('delivers messages as flat fields and tells a tap from the rest', () => {
  const listeners = new Map<string, (event: unknown) => void>();
  const push = new PhonePushMessages({
    addListener: async (name: string, listener: (event: never) => void) => {
      listeners.set(name, listener as (event: unknown) => void);
      return { remove: async () => undefined };
    },
  } as unknown as FirebaseMessagingPlugin);
  const messages: PushMessage[] = [];
  push.onMessage((message) => messages.push(message));

  const data = { velmicMessageId: '7', title: 'Chosen by the sender' };
  const notification = { title: 'Shown by the phone', body: 'Text', data };
  listeners.get('notificationReceived')!({ notification });
  listeners.get('notificationActionPerformed')!({ actionId: 'tap', notification: { data } });
  listeners.get('notificationActionPerformed')!({ actionId: 'dismiss', notification });
  expect(messages).toEqual([
    { ...data, body: 'Text' },
    { ...data, tap: 'background' },
  ]);
});

import { Listeners } from '../listeners';
import type { PushMessage, PushMessages } from '../ports';

/** The phone's push service, with what its senders and the person's finger do. */
export class SimulatedPush implements PushMessages {
  readonly present = true;
  private readonly messages = new Listeners<PushMessage>();
  private readonly tokens = new Listeners<string>();
  private beforeFirstListener: PushMessage[] = [];

  constructor(
    private readonly platform: 'android' | 'ios' = 'android',
    private currentToken = `${platform}-push-token`,
  ) {}

  /** The message reaches the open app. */
  send(message: PushMessage): void {
    const delivered = this.platform === 'ios' ? withAppleTexts(message) : message;
    if (this.messages.none) this.beforeFirstListener.push(delivered);
    else this.messages.tell(delivered);
  }

  /** The person taps the message in the system's tray, which opens the app. */
  tap(message: PushMessage): void {
    this.send({ ...message, tap: 'background' });
  }

  renewToken(token: string): void {
    this.currentToken = token;
    this.tokens.tell(token);
  }

  async askPermission(): Promise<void> {
    // The person says yes.
  }

  async token(): Promise<string> {
    return this.currentToken;
  }

  onNewToken(listener: (token: string) => void): void {
    this.tokens.add(listener);
  }

  onMessage(listener: (message: PushMessage) => void): void {
    this.messages.add(listener);
    for (const message of this.beforeFirstListener.splice(0)) listener(message);
  }
}

/** On an iPhone every message holds its texts in Apple's own field as well. */
function withAppleTexts(message: PushMessage): PushMessage {
  return { aps: { alert: { title: message['title'], body: message['text'] } }, ...message };
}

import { App } from '@capacitor/app';
import type { AppLifecycle } from '../ports';
import { stopListening } from './plugin-events';

export class PhoneLifecycle implements AppLifecycle {
  constructor(private readonly everythingWritten: () => Promise<unknown>) {}

  onResume(listener: () => void): () => void {
    return stopListening(App.addListener('resume', listener));
  }

  onPause(listener: () => void): () => void {
    return stopListening(App.addListener('pause', listener));
  }

  onBackButton(listener: () => void): () => void {
    return stopListening(App.addListener('backButton', listener));
  }

  /** The plugin keeps the address that started the app for the first listener. */
  onIncomingLink(listener: (url: string) => void): () => void {
    return stopListening(App.addListener('appUrlOpen', ({ url }) => listener(url)));
  }

  exit(): void {
    // An iPhone lets no app end itself.
    void this.everythingWritten().then(() => App.exitApp().catch(() => undefined));
  }
}

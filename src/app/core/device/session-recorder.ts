import { Injectable } from '@angular/core';

export interface RecordingOptions {
  maskTypedInput: boolean;
  mergeEmbeddedFrames: boolean;
}

/** Records what happens on screen for support. This build holds no such service. */
@Injectable({ providedIn: 'root' })
export class SessionRecorder {
  isPresent(): boolean {
    return false;
  }
  start(_applicationId: string, _options: RecordingOptions): void {}
  /** Names the person on show. Never hand it a token, a PIN or a password. */
  identify(_userId: string, _traits: Record<string, string | boolean>): void {}
}

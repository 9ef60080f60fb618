import { Injectable } from '@angular/core';

/** The logging facade that every screen and service calls. Never hand it a token, a PIN or a password. */
@Injectable({ providedIn: 'root' })
export class TrackService {
  init(): void {}
  configure(_who: { userId: string | null; version: string | null; deviceId: string }): void {}
  /** Hands an event to the error tracker, when there is one. */
  track(_event: string): void {}
  info(_page: string, _description: string, _content?: string, _line?: string): void {}
  debug(_page: string, _description: string, _content?: string, _line?: string): void {}
  warning(_page: string, _description: string, _content?: string, _line?: string): void {}
  error(_page: string, _description: string, _content?: string, _line?: string): void {}
  critical(_page: string, _description: string, _content?: string, _line?: string): void {}
}

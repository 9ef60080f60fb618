import { Injectable, signal } from '@angular/core';

/** Judges the kiosk flags, and holds those that the start sequence read. */
@Injectable({ providedIn: 'root' })
export class KioskMode {
  /** The device is a shared tablet. */
  readonly km = signal(false);
  readonly showClockScreen = signal(false);

  isSupported(): boolean {
    return true;
  }
  isKioskMode(_km: unknown): boolean {
    throw new Error('to be built');
  }
  doShowClockScreen(_flag: unknown): boolean {
    throw new Error('to be built');
  }
  isKioskPasswordSet(_value: unknown): boolean {
    throw new Error('to be built');
  }
  isValidKioskModePassword(_entered: string, _stored: string | undefined): boolean {
    throw new Error('to be built');
  }
  blitzKioskData(): void {
    throw new Error('to be built');
  }
}

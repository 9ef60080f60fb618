import { InjectionToken, type Signal } from '@angular/core';

export type LogRow =
  | 'config'
  | 'ipAddress'
  | 'socket'
  | 'wifi'
  | 'bleEnabled'
  | 'bleSearch'
  | 'bleAttempt'
  | 'bleConnected';
export type LogState = 'progress' | 'success' | 'error';

/** How the attempt to reach the printer has ended so far. */
export interface LogResult {
  isConnected: boolean;
  message: string;
}

/** What the view of the connection log shows and does. */
export interface ShownLog {
  readonly states: Signal<Partial<Record<LogRow, LogState>>>;
  readonly address: Signal<string>;
  readonly result: Signal<LogResult | null>;
  close(): void;
  tryAgain(): void;
}

export const LOG = new InjectionToken<ShownLog>('connection log');

/** What the state of a step says about the whole; null for one that decides nothing. */
export function resultOf(row: LogRow, state: LogState): LogResult | null {
  const isBluetooth = row === 'bleAttempt' || row === 'bleConnected';
  if (state === 'success' && (row === 'socket' || row === 'wifi')) {
    return {
      isConnected: true,
      message: 'Printer has connected over WiFi and allows for multiple devices to connect',
    };
  }
  if (state === 'success' && isBluetooth) {
    return {
      isConnected: true,
      message: 'Printer successfully connected over Bluetooth. Only this device can print labels.',
    };
  }
  if (state === 'error' && isBluetooth) {
    return {
      isConnected: false,
      message:
        'Printer failed to connect, please ensure the printer is turned on and if connecting over Bluetooth no other device is connected',
    };
  }
  return null;
}

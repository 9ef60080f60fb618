import { Injectable } from '@angular/core';
import type { LabelPrinter } from '../../../common/printing/label-printer';
import type { PrinterHandle } from './printer-handle';

/** Stands for every type of printer that the app cannot drive. */
@Injectable({ providedIn: 'root' })
export class DummyPrinter implements PrinterHandle {
  private printer: LabelPrinter | null = null;

  init(printer: LabelPrinter): void {
    this.printer = printer;
  }

  isConnected(): Promise<never> {
    return refusal();
  }

  connect(): Promise<never> {
    return refusal();
  }

  print(_command: string): Promise<never> {
    return refusal();
  }

  disconnect(): Promise<never> {
    return refusal();
  }

  /** There is never a connection that could drop. */
  setOnDisconnect(): void {}

  getConfig(): LabelPrinter | null {
    return this.printer;
  }
}

function refusal(): Promise<never> {
  const refused = Promise.reject(false);
  // Who disconnects waits for no answer.
  refused.catch(() => undefined);
  return refused;
}

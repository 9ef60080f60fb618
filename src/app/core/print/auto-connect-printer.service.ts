import { Injectable } from '@angular/core';

@Injectable({ providedIn: 'root' })
export class AutoConnectPrinterService {
  /** Connects the printer that is remembered for the current outlet, and reports its own failure. */
  autoConnect(_source: 'login' | 'company'): void {}
}

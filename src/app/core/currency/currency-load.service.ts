/*
 * Holds the currency symbol in a signal, shared through one root instance; it starts as a dollar
 * sign.
 */
import { Injectable, signal } from '@angular/core';

export interface CurrencyRecord {
  symbol: string;
  companyId: string;
  [field: string]: unknown;
}

@Injectable({ providedIn: 'root' })
export class CurrencyLoadService {
  /** The symbol of every amount on screen. */
  readonly symbol = signal('$');

  getCurrency(_outletId: string): Promise<CurrencyRecord> {
    throw new Error('to be built');
  }
}

import { CurrencyPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { CurrencyLoadService } from '../../../core/format/currency-load.service';
import type { DayCash } from './day-cash';

/** How it comes to what should go to the safe and to the bank. */
@Component({
  selector: 'day-cash-lines',
  imports: [CurrencyPipe],
  template: `
    <dl>
      <dt>Total Cash</dt>
      <dd>{{ cash().totalCash | currency: undefined : symbol() }}</dd>
      <dt>Total Tip Share</dt>
      <dd>{{ cash().totalTipShare | currency: undefined : symbol() }}</dd>
      <dt>Cash Paid From Safe</dt>
      <dd>{{ cash().paidFromSafe | currency: undefined : symbol() }}</dd>
      <dt>Cash Accountability</dt>
      <dd>{{ cash().accountability | currency: undefined : symbol() }}</dd>
    </dl>
  `,
  styleUrl: './amounts.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DayCashLines {
  readonly cash = input.required<DayCash>();

  protected readonly symbol = inject(CurrencyLoadService).symbol;
}

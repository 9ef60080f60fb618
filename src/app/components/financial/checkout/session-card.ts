import { CurrencyPipe } from '@angular/common';
import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  input,
} from '@angular/core';
import type { CheckoutSession } from '../../../../common/cash/checkout-records';
import { totalOf } from '../../../core/format/amounts';
import { CurrencyLoadService } from '../../../core/format/currency-load.service';
import { MomentFormatPipe } from '../../../core/format/display.pipes';
import { DayPartsService } from './day-parts.service';
import { fullName } from '../../../core/format/full-name';

/**
 * What somebody has sold and owes, with the reckoning behind it. What is marked as `name` stands in the name's place:
 *
 *     <session-card [session]="session"><ion-checkbox name>…</ion-checkbox></session-card>
 */
@Component({
  selector: 'session-card',
  imports: [CurrencyPipe, MomentFormatPipe],
  templateUrl: './session-card.view.html',
  styleUrls: ['../../../core/widgets/folding-groups.css', './amounts.css', './session-card.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SessionCard {
  private readonly dayParts = inject(DayPartsService);

  readonly session = input.required<CheckoutSession>();
  /** Of the cards with the same group only one shows its details. */
  readonly group = input<string>();
  /** Still to be checked out: the content says in which day part. */
  readonly isCurrent = input(false, { transform: booleanAttribute });

  protected readonly symbol = inject(CurrencyLoadService).symbol;
  protected readonly name = computed(() => fullName(this.session().person));
  protected readonly dayPart = computed(() => this.dayParts.getDayPart(this.session().dayPartId));
  protected readonly allTips = computed(() => {
    const { tips, autoGratuity } = this.session();
    return totalOf([tips, autoGratuity]);
  });
  protected readonly paidIn = computed(() => -(this.session().payouts ?? 0));
}

export function byCloseTime(a: CheckoutSession, b: CheckoutSession): number {
  const [first, second] = [a.closeTime ?? 0, b.closeTime ?? 0];
  return first < second ? -1 : Number(first > second);
}

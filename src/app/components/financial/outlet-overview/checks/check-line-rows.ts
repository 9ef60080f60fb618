import { DecimalPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { AdjustmentBadge } from '../adjustment-badge';
import type { ShownLine } from './check-lines';

/** A line of a check with what was done to its price, and with what went with it. */
@Component({
  selector: 'check-line-rows',
  imports: [AdjustmentBadge, DecimalPipe],
  template: `
    <span>{{ shown().line.quantity }}</span>
    <span>
      @if (shown().badge; as badge) {
        <adjustment-badge [type]="badge" />
      }
      {{ shown().line.description }}
    </span>
    <span class="figure">{{ shown().amount | number: '1.2-2' }}</span>
    @if (shown().adjustment; as adjustment) {
      <span></span>
      <span [class]="'small ' + adjustment.type">
        <adjustment-badge [type]="adjustment.type" />
        {{ adjustment.reason }}
      </span>
      <span [class]="'small figure ' + adjustment.type">
        {{ adjustment.amount | number: '1.2-2' }}
      </span>
    }
    @for (child of shown().children; track $index) {
      <check-line-rows class="child" [shown]="child" />
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: 32px minmax(0, 1fr) max-content;
      gap: var(--space-1) var(--space-2);
      align-items: baseline;
    }
    :host(.child) {
      grid-column: 1 / -1;
      padding-left: var(--space-4);
      font-size: 1rem;
      color: var(--ink-soft);
    }
    .small {
      font-size: 1rem;
    }
    .small.COMP {
      color: var(--info);
    }
    .small.PROMO {
      color: var(--promotion);
    }
    .small.WASTE {
      color: var(--success);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CheckLineRows {
  readonly shown = input.required<ShownLine>();
}

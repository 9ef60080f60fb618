import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/** What was done to a price, such as "VOID"; each kind has its colour. */
@Component({
  selector: 'adjustment-badge',
  template: '{{ text() || type() }}',
  styles: `
    :host {
      display: inline-block;
      padding: 1px 6px;
      font-size: var(--text-small);
      font-weight: 600;
      line-height: 1.4;
      color: var(--on-accent);
      white-space: nowrap;
      background: var(--ink-soft);
      border-radius: var(--radius-small);
    }
    :host(.VOID),
    :host(.REFUND) {
      background: var(--danger);
    }
    :host(.COMP),
    :host(.SERVICE_CHARGE),
    :host(.REVENUE_SVC_CHARGE) {
      background: var(--info);
    }
    :host(.PROMO) {
      background: var(--promotion);
    }
    :host(.WASTE) {
      background: var(--success);
    }
  `,
  host: { '[class]': 'type()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AdjustmentBadge {
  readonly type = input.required<string>();
  /** In place of the type itself. */
  readonly text = input('');
}

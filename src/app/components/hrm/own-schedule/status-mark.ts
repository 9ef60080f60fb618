import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/** A word about a row, in the colour of what it means. */
@Component({
  selector: 'status-mark',
  template: `<ng-content />`,
  styles: `
    :host {
      padding: 0 var(--space-2);
      font-size: var(--text-small);
      font-weight: 600;
      border-radius: var(--radius-small);
    }
    :host(.good) {
      color: var(--success);
      background: var(--success-soft);
    }
    :host(.waiting) {
      color: var(--warning);
      background: var(--warning-soft);
    }
    :host(.refused) {
      color: var(--danger);
      background: var(--danger-soft);
    }
  `,
  host: { '[class]': 'kind()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StatusMark {
  readonly kind = input.required<'good' | 'waiting' | 'refused'>();
}

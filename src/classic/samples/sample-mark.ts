import { ChangeDetectionStrategy, Component } from '@angular/core';

/** Begins a page whose people and figures are invented, so that nobody takes them for their own. */
@Component({
  selector: 'sample-mark',
  template: 'Sample data',
  styles: `
    :host {
      justify-self: start;
      padding: var(--space-1) var(--space-3);
      font-size: 1rem;
      font-weight: 600;
      color: var(--warning);
      background: var(--warning-soft);
      border-radius: var(--radius-small);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SampleMark {}

import { ChangeDetectionStrategy, Component } from '@angular/core';

/** What the screen says of payments may be out of date. */
@Component({
  selector: 'poll-warning',
  template: `
    Unable to poll payments at this time,<br />results will pull from the last payment read time
  `,
  styles: `
    :host {
      display: block;
      padding: var(--space-3) var(--space-4);
      background: var(--warning-soft);
      border-radius: var(--radius);
    }
  `,
  host: { role: 'status' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PollWarning {}

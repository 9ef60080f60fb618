import { inject, signal } from '@angular/core';
import { Clock } from '../../core/clock';
import { Dialogs } from '../../core/dialogs/dialogs';

/** What a log is searched for: a period of days, and a text. Create it where `inject` works. */
export class LogSearch {
  private readonly clock = inject(Clock);
  private readonly dialogs = inject(Dialogs);

  readonly isOpen = signal(false);
  readonly text = signal('');
  /** Days as "yyyy-MM-dd"; '' while a field is empty. */
  readonly from = signal('');
  readonly to = signal('');

  constructor() {
    this.startAnew();
  }

  /** The last week. */
  startAnew(): void {
    this.from.set(this.clock.today(-7));
    this.to.set(this.clock.today());
  }

  /** The last day that counts. */
  lastDay(): string {
    return this.to() || this.clock.today();
  }

  /** False, and said, when the period ends before it begins. */
  isPeriod(): boolean {
    const isBackwards = !!this.from() && !!this.to() && this.from() > this.to();
    if (isBackwards) void this.dialogs.alert(NO_PERIOD);
    return !isBackwards;
  }

  open(): void {
    this.text.set('');
    this.isOpen.set(true);
  }

  /** Everything is as at the start. */
  clear(): void {
    this.isOpen.set(false);
    this.text.set('');
    this.startAnew();
  }
}

const NO_PERIOD = {
  title: 'Error',
  text: 'Selected period of time is not valid. Please try again!',
};

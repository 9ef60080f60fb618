import { inject, Injectable } from '@angular/core';
import { PaymentsService } from '../../../../common/cash/payments.service';
import { Clock } from '../../../core/clock';
import { ScreenWork } from '../../../core/dialogs/screen-work';

/** Milliseconds between two questions how far the task is. */
const PAUSE = 5000;
const PATIENCE = 60_000;

/** Has the service read a day's payments from the tills. */
@Injectable()
export class PaymentPoll {
  private readonly payments = inject(PaymentsService);
  private readonly clock = inject(Clock);
  private readonly work = inject(ScreenWork);

  /** False when it has not ended well in time; rejects when it cannot begin. Without an end once the screen is left. */
  async run(companyId: string, date: string): Promise<boolean> {
    const task = await this.payments.startPoll(companyId, date);
    if (!task) throw new Error('There is no task');
    const end = this.clock.now() + PATIENCE;
    return new Promise((resolve) => {
      const stop = (isPolled?: boolean) => {
        clearInterval(timer);
        if (isPolled !== undefined) resolve(isPolled);
      };
      const timer = setInterval(() => {
        if (this.work.isOver) return stop();
        if (this.clock.now() >= end) return stop(false);
        this.payments.getPollStatus(task.id).then(
          (status) => status?.processed && status.success && stop(true),
          () => undefined,
        );
      }, PAUSE);
    });
  }
}

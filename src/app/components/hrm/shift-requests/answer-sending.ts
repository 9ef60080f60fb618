/*
 * Sends a batch of answers to shift requests in two waves, approvals first and rejections once all
 * approvals have succeeded, and tells whether everything worked. After a wave the day's requests
 * are loaded again, and their new statuses decide whether a call without a reply really failed. A
 * busy flag admits one batch at a time.
 */
import { inject, Injectable } from '@angular/core';
import { ShiftRequestService } from '../../../../common/hrm/shift-request.service';
import { idAs } from '../../../../common/record-json';
import { LocalStorageService } from '../../../../common/storage/local-storage.service';
import { Dialogs } from '../../../core/dialogs/dialogs';
import { errorPopup } from '../../../core/dialogs/error-popup';
import { ScreenWork } from '../../../core/dialogs/screen-work';
import { isRefusal } from '../../../core/server/refusal';
import { RosterWeek } from '../roster-week';
import { type Answer, isRejection } from './answers';
import { DayRequests } from './day-requests';
import { requesterName } from './request-texts';

/** Answers staff, and reads again what is left to answer. */
@Injectable()
export class AnswerSending {
  private readonly requests = inject(ShiftRequestService);
  private readonly dialogs = inject(Dialogs);
  private readonly work = inject(ScreenWork);
  private readonly week = inject(RosterWeek);
  private readonly ofDay = inject(DayRequests);
  /** Who opened the screen, also when somebody else enters a PIN meanwhile. */
  private readonly responderId = inject(LocalStorageService).get('currentPersonId') ?? '';
  /**
   * Covers both waves and their reloads. A second call meanwhile gets false without a message.
   */
  private isBusy = false;

  /** False when something failed, which is said. Nobody is refused before what is approved has succeeded. */
  async send(answers: readonly Answer[]): Promise<boolean> {
    if (this.isBusy) return false;
    this.isBusy = true;
    const hideLoading = this.dialogs.showLoading();
    const approvals = answers.filter((answer) => !isRejection(answer));
    let failed = await this.post(approvals);
    const isApproved = !failed.length;
    // Skipped after a failed approval, so the failures then consist of approvals alone.
    if (isApproved) failed = await this.post(answers.filter(isRejection));
    // Among several, who has withdrawn a request needs no refusal.
    if (isApproved && answers.length > 1)
      failed = failed.filter((one) => this.isOpenOrGranted(one));
    hideLoading();
    this.isBusy = false;
    this.week.loadIfLeft(this.work.isOver);

    if (!failed.length) return true;
    // An approved drop with a refused decline gets the message that lists names; a batch of
    // rejections alone gets the plain one.
    const isHalfDone = isApproved && approvals.length > 0;
    void this.dialogs.alert(isHalfDone ? notDeclined(failed) : { text: 'POST failed!' });
    return false;
  }

  /** What has not reached the service. */
  private async post(answers: readonly Answer[]): Promise<Answer[]> {
    // An empty wave spares the reload too.
    if (!answers.length) return [];
    // Waits for all calls even when one fails, and keeps their order, so the result at a place
    // belongs to the answer at that place.
    const results = await Promise.allSettled(
      answers.map(({ request, ...answer }) =>
        this.requests.respond({
          responderId: this.responderId,
          ...idAs('shiftRequestId', request),
          ...answer,
        }),
      ),
    );
    // Has to finish before the filter below, which reads the reloaded statuses.
    await Promise.all([this.ofDay.load(), this.week.getRosterPendingRequests()]);
    return answers.filter((answer, place) => {
      const result = results[place];
      if (result.status === 'fulfilled') return false;
      // An approval without a reply counts as sent if its request now reads APPROVED, and as
      // failed if it still reads PENDING.
      const outcome = isRejection(answer) ? 'REJECTED' : 'APPROVED';
      // It may have arrived though nothing came back.
      return isRefusal(result.reason) || this.ofDay.statusOf(answer.request) !== outcome;
    });
  }

  private isOpenOrGranted({ request }: Answer): boolean {
    const status = this.ofDay.statusOf(request);
    return status === 'PENDING' || status === 'APPROVED';
  }
}

function notDeclined(answers: readonly Answer[]) {
  const names = answers.map(({ request }) => requesterName(request));
  return errorPopup(
    ['The drop is approved, but these requests could not be declined:', ...names].join('\n'),
  );
}

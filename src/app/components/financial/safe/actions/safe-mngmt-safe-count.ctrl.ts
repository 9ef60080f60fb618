/*
 * Takes the count of a safe and has the service compare it before the step goes on. A count within
 * bounds passes at once; any other opens a popup that returns an explanation or the wish to count
 * again. Variance and note are stored in the entry, and only when the count is accepted.
 */
import { DecimalPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { SafeService } from '../../../../../common/cash/safe.service';
import { LatestRun } from '../../../../core/async/latest-run';
import { NotePopup } from '../../../../core/dialogs/note-popup';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { FrameEnd, FrameTitle } from '../../../../core/frame/title-bar';
import { AmountField } from '../../../../core/widgets/fields/amount-field';
import { hasMistyped } from '../../counted-money';
import { MoneyCountTable } from '../../money-count';
import { MISTYPED, NOT_SUBMITTED } from '../messages';
import { NextButton } from '../next-button';
import { SafeStep } from '../safe-step';
import { largeVariance } from './large-variance';

/** The money in the safe is counted. What differs by much is counted again, or explained. */
@Component({
  selector: 'safe-count',
  imports: [
    AmountField,
    DecimalPipe,
    FrameEnd,
    FrameTitle,
    IonContent,
    MoneyCountTable,
    NextButton,
  ],
  providers: [SafeStep, ScreenWork],
  templateUrl: './safe-mngmt-safe-count.view.html',
  styleUrl: './safe-mngmt-safe-count.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SafeMngmtSafeCountCtrl {
  private readonly client = inject(SafeService);
  private readonly notes = inject(NotePopup);
  private readonly work = inject(ScreenWork);
  /**
   * Tells the latest check from earlier ones, so that a late answer to an earlier tap is dropped.
   */
  private readonly checks = new LatestRun();

  protected readonly step = inject(SafeStep);
  protected readonly entry = this.step.entries.SAFE_COUNT;
  protected readonly total = computed(() => this.entry.total(this.step.config));

  /** How often the safe was counted again since the screen was opened. */
  private recounts = 0;

  protected async goToSubmission(): Promise<void> {
    const { entry } = this;
    if (hasMistyped(entry.money()) || Number.isNaN(entry.equivalentCounted())) {
      return this.work.say(MISTYPED);
    }
    const isLatest = this.checks.start();
    const { outletId, safe } = this.step.session;
    // Fixed before the request, so that check and popup speak of the same total even if a count
    // changes meanwhile.
    const total = this.total();
    const request = () => this.client.checkVariance(outletId, safe.id, total);
    // A failed request becomes null, which is reported below unless the screen is over or a newer
    // check has started.
    const check = await this.work.cover(request).catch(() => null);
    if (this.work.isOver || !isLatest()) return;
    if (!check) return this.work.say(NOT_SUBMITTED);
    let note: string | null = '';
    if (check.varianceStatus !== 'VARIANCE_OK') {
      // With a maximum of 2, the first and second large variance may be counted again, and the
      // third has to be explained. Without a maximum the first one already has to be.
      const mayRecount = this.recounts < (this.step.config.maxVarianceCount ?? 0);
      note = await this.notes.ask(largeVariance(total, check, this.step.config, mayRecount));
      // Null means that no explanation was given. It uses up one recount, and the entry keeps its
      // earlier variance and note.
      if (note === null) {
        this.recounts++;
        return;
      }
    }
    // Kept for the booking, which compares it with what the service says by then.
    entry.variance = check.variance ?? null;
    entry.varianceNote = note;
    this.step.goOnAfter('action', 'SAFE_COUNT');
  }
}

/*
 * Sends the chosen action as soon as the screen is created, and shows the result. A booked action
 * ends in a success message with summary lines, from where the menu opens with fresh entries. Any
 * other outcome is explained if need be, and leads back to the menu with the entries kept for
 * another attempt. The running post is held by the entry and not by the screen, and the posting
 * signal blocks leaving until the booking is known.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { StateService } from '@uirouter/core';
import { addIcons } from 'ionicons';
import { arrowBackOutline, checkmarkCircleOutline } from 'ionicons/icons';
import type { SafeSummary } from '../../../../../common/cash/safe-records';
import { SafeService } from '../../../../../common/cash/safe.service';
import { Dialogs, type PopupOptions } from '../../../../core/dialogs/dialogs';
import { errorPopup } from '../../../../core/dialogs/error-popup';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { MomentFormatPipe } from '../../../../core/format/display.pipes';
import { FrameStart, FrameTitle } from '../../../../core/frame/title-bar';
import { FrameControls } from '../../../../core/navigation/after-enter';
import { stayWhile } from '../../../../core/navigation/leave-question';
import type { ScreenMoments } from '../../../../core/navigation/screen-state';
import { NOT_SUBMITTED } from '../messages';
import { type BookedAction, SafeEntries } from '../safe-entries';
import { SafeStep } from '../safe-step';
import { SafePosts } from './safe-posts';
import { summaryLines } from './summary-lines';

addIcons({ arrowBackOutline, checkmarkCircleOutline });

/** Posts the action, and shows how the safe stands then. Until the answer nothing leads away. */
@Component({
  selector: 'safe-submission',
  imports: [FrameStart, FrameTitle, IonButton, IonContent, IonIcon, MomentFormatPipe],
  providers: [SafeStep, ScreenWork],
  templateUrl: './safe-mngmt-global-submission.view.html',
  styleUrls: ['../../figure-list.css', './safe-mngmt-global-submission.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SafeMngmtGlobalSubmission implements ScreenMoments {
  private readonly client = inject(SafeService);
  private readonly posts = inject(SafePosts);
  private readonly dialogs = inject(Dialogs);
  private readonly work = inject(ScreenWork);
  private readonly states = inject(StateService);
  private readonly controls = inject(FrameControls);
  protected readonly step = inject(SafeStep);

  /**
   * The captions are declared below the class, which works because they are read when an instance
   * is created and not when the class is defined.
   */
  protected readonly success = `${CAPTIONS[this.step.action]} successful!`;
  /**
   * True from the start, since the constructor already posts.
   */
  protected readonly posting = signal(true);
  private readonly summary = signal<SafeSummary | null>(null);
  /** Without a balance there is no more to tell than the success. */
  protected readonly time = computed(() =>
    this.summary()?.balance ? this.summary()!.transactionTimeMillis : null,
  );
  /**
   * Empty when a lost post was found to be booked after all: such an outcome carries no summary,
   * and just the success is shown.
   */
  protected readonly lines = computed(() => {
    const summary = this.summary();
    if (!summary?.balance || !this.step.config.showSummary) return [];
    return summaryLines(this.step.action, summary, this.step.symbol);
  });

  constructor() {
    // Set up before the post starts, so that there is no moment in which the screen could be left.
    stayWhile(this.posting);
    void this.post();
  }

  afterEnter(): void {
    // Back does the same as finishing, and therefore nothing while the post is running.
    this.controls.backAction.set(() => void this.submissionFinish());
  }

  left(): void {
    // The frame's controls outlive this screen, so its action has to be taken out again.
    this.controls.backAction.set(null);
  }

  /** The menu, with what the service knows of the safes by now. */
  protected async submissionFinish(): Promise<void> {
    if (this.posting()) return;
    const request = () => this.client.getConfig(this.step.session.outletId);
    // The configuration is fetched anew because the booking has changed the safe. If that fails,
    // the financial tab opens instead of a menu with old figures.
    const config = await this.work.cover(request).catch(() => null);
    if (this.work.isOver) return;
    // Fresh entries, so that what was just booked is not offered for booking once more.
    if (config) await this.step.openMenu(config, new SafeEntries());
    else void this.states.go('tab.financial', {}, { location: 'replace' });
  }

  private async post(): Promise<void> {
    const { step } = this;
    const entry = step.entries[step.action];
    // A post that is already under way for this entry is waited for, not sent a second time. After
    // a booking the promise stays, so the same entry cannot be posted again.
    entry.posting ??= this.posts.post(step.action, step);
    const posting = entry.posting;
    await this.work.cover(async () => {
      // A rejected post becomes null, which stands for no usable answer in the lines below.
      const outcome = await posting.catch(() => null);
      if (outcome?.is === 'booked') {
        this.summary.set(outcome.summary);
        step.isBooked = true;
        this.posting.set(false);
        return;
      }
      // Lets the next attempt post again. It comes before the check for a closed screen, as the
      // entry may outlive the screen.
      entry.posting = null;
      if (this.work.isOver) return;
      // Whoever declined to send the action again knows it already and gets no message.
      if (outcome?.is !== 'not sent') await this.dialogs.alert(this.messageAfter(outcome));
      // An outcome may bring a newer configuration, for example when a colleague was faster.
      // Otherwise the menu keeps the one it had.
      const config = outcome && 'config' in outcome ? outcome.config : step.config;
      // Asked again because the screen may have closed while the alert was open.
      if (!this.work.isOver) await step.openMenu(config, step.entries);
    }, 'Submitting safe information, please wait...');
  }

  private messageAfter(outcome: { is: string; text: string } | null): PopupOptions {
    if (outcome) {
      const title = outcome.is === 'overtaken' ? 'Not Booked' : 'Already Booked';
      return { icon: 'alert', title, text: outcome.text };
    }
    // Without an outcome it matters whether the service may have booked the action. Only a post
    // that is not in doubt is plainly called not submitted.
    return this.posts.isInDoubt(this.step.action, this.step) ? IN_DOUBT : NOT_SUBMITTED;
  }
}

const IN_DOUBT = errorPopup(
  'No answer came, and it may be booked all the same. You will be asked before it is sent again.',
);

const CAPTIONS: Record<BookedAction, string> = {
  SAFE_COUNT: 'Safe count',
  RECEIVE_CHANGE: 'Receive change',
  SAFE_LODGEMENT: 'Prepare deposit',
  SAFE_LODGEMENT_REMOVAL: 'Bank deposit',
  SAFE_PAYOUT: 'Safe Payout',
};

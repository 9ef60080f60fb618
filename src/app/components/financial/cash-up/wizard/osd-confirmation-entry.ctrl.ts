/*
 * Completes a cash sheet with its closing figures and posts it. A save lays the confirmed figures
 * over what the cash-up has gathered so far, has the service work out the variance, asks for a
 * note if that variance needs explaining, and only then posts. Long waits run under the screen's
 * work, and after each of them the code looks whether the screen is still there before it opens
 * something or navigates. The colour found while checking the variance is kept for both the note
 * popup and the closing alert.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonInput } from '@ionic/angular/ion-input';
import { StateService } from '@uirouter/core';
import type { CashSheetBody, CashVariance } from '../../../../../common/cash/cash-sheet-records';
import { OSDManagerService } from '../../../../../common/cash/osd-manager.service';
import { Dialogs } from '../../../../core/dialogs/dialogs';
import { errorPopup } from '../../../../core/dialogs/error-popup';
import { NotePopup } from '../../../../core/dialogs/note-popup';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { AmountField } from '../../../../core/widgets/fields/amount-field';
import { Fault } from '../../../../core/widgets/fields/fault';
import { faultFinder } from '../../../../core/widgets/fields/fault-finder';
import { LoadState } from '../../../../core/widgets/loading/load-state';
import { OutletChoice } from '../../../../domain/outlets/outlet-choice';
import { CashSheetPosts, dayHasSheet, HAS_EARLIER, type SheetOutcome } from '../cash-sheet-posts';
import { OsdManagerModel } from '../osd-manager-model';
import { figureFields, isSwitchedOn } from './confirmation';

/** The closing figures of the day complete the cash sheet, which is saved from here. */
@Component({
  selector: 'confirmation-entry',
  imports: [AmountField, Fault, IonButton, IonContent, IonInput, LoadState],
  providers: [ScreenWork],
  templateUrl: './osd-confirmation-entry.view.html',
  styleUrl: './step.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OsdConfirmationEntryController {
  private readonly cashUp = inject(OsdManagerModel);
  private readonly client = inject(OSDManagerService);
  private readonly posts = inject(CashSheetPosts);
  private readonly dialogs = inject(Dialogs);
  private readonly notes = inject(NotePopup);
  private readonly work = inject(ScreenWork);
  private readonly states = inject(StateService);
  private readonly showFault = faultFinder();

  protected readonly outletName = inject(OutletChoice).nameOf(this.cashUp.companyId());
  protected readonly date = this.cashUp.businessDate;
  protected readonly settings = this.cashUp.settings;
  protected readonly model = this.cashUp.entries.confirmation;
  protected readonly fields = computed(() => figureFields(this.settings.record()));
  protected readonly showsMissing = signal(false);
  /** Of the variance, once the service has told one. */
  private colour = '';
  /**
   * The last note that was given, offered again when a failed save is repeated.
   */
  private note = '';

  constructor() {
    this.settings.readMissing();
  }

  protected async saveCashSheet(): Promise<void> {
    // An earlier tap is at work.
    if (this.dialogs.loading()) return;
    // Nothing is sent while a figure is missing: the view is told to mark the gaps, and the first
    // tap ends here.
    const figures = this.model.confirmed(this.fields());
    if (!figures) {
      this.showsMissing.set(true);
      return this.showFault();
    }
    const companyId = this.cashUp.companyId();
    // The order counts: outlet, date and the figures just confirmed replace whatever osdObj holds
    // under the same names.
    const sheet = { ...this.cashUp.osdObj, companyId, date: this.date(), ...figures };
    try {
      const variance = await this.work.cover(() => this.varianceToExplain(sheet));
      // Without this the note popup would open over whatever screen came next.
      if (this.work.isOver) return;
      // Undefined and null differ here: undefined means that no note is needed and the sheet is
      // posted without one, null that the popup was closed without a note, so nothing is posted.
      const note = variance === null ? undefined : await this.askForNote(variance);
      // The screen was left.
      if (note === null) return;
      const { entries } = this.cashUp;
      await this.tell(await this.work.cover(() => this.posts.post({ ...sheet, note }, entries)));
    } catch {
      // A failed post ends here, and so does a failed look for an existing sheet. The entries are
      // not touched, so the save can be tapped again.
      this.work.say(NOT_SAVED, 'Close');
    }
  }

  /** Null when the sheet passes without a note, also when the service cannot tell. */
  private async varianceToExplain(sheet: CashSheetBody): Promise<number | null> {
    const { companyId, date } = sheet;
    // Of such a day it only remains to be said whose sheet it has.
    if (await this.posts.isCashedUp(companyId, date)) return null;
    // A failed query counts as an empty answer, so that a sheet can be saved even when no variance
    // can be had.
    const answer = await this.client
      .getVariance(companyId, date, sheet)
      .catch((): CashVariance => ({}));
    const variance = answer.variance?.variance ?? null;
    if (variance === null) return null;
    // With a setting of 5, a variance of -4.5 is coloured as a success and -6 as a danger. Without
    // a setting the allowance is 0, and only an exact match is a success.
    const allowed = Number(this.cashUp.varianceSetting.record() ?? 0);
    this.colour = Math.abs(variance) <= allowed ? 'var(--success)' : 'var(--danger)';
    // The service alone decides whether a note is needed, not the allowance above. An answer that
    // leaves withinAllowance out asks for a note too, even if the colour is that of success.
    return answer.withinAllowance === true ? null : variance;
  }

  private async askForNote(variance: number): Promise<string | null> {
    const note = await this.notes.ask({
      title: 'Variance Note Required',
      markup: this.varianceLine(variance),
      note: this.note,
      placeholder: 'Variance Note',
      save: 'Save Note',
      demand: 'Please enter a note.',
      closesWithScreen: true,
    });
    // Null keeps the former text, so closing the popup does not lose what was saved in it before.
    this.note = note ?? this.note;
    return note;
  }

  private async tell({ other, isEarlier, variance }: SheetOutcome): Promise<void> {
    // The day has a sheet already. The cash-up stays under way and the screen stays open.
    if (other) return this.work.say(dayHasSheet(other));
    // Another cash-up may have begun since this screen was left.
    if (!this.work.isOver) this.cashUp.isUnderWay = false;
    const text = isEarlier ? HAS_EARLIER : 'The cash sheet is now available to be viewed.';
    const markup = this.varianceLine(variance);
    await this.dialogs.alert(
      { title: 'Cash Sheet Saved', text, markup, closesWithScreen: true },
      'Close',
    );
    // Looked at again because the alert has been waited for, and the user may have gone elsewhere
    // meanwhile.
    if (!this.work.isOver) void this.states.go('tab.financial');
  }

  private varianceLine(variance: number | null | undefined): string | undefined {
    const isShown = isSwitchedOn(this.settings.record(), 'OSD_SHOW_VARIANCE');
    // A variance of 0 is shown; only a missing one is left out, or any when the setting is off.
    if (!isShown || variance === null || variance === undefined) return undefined;
    return `Variance: <b style="color: ${this.colour}">${variance}</b>`;
  }
}

const NOT_SAVED = errorPopup('An error occurred while saving Cash Sheet!');

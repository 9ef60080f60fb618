/*
 * Leads through the steps of a cash-up and gathers their lists into the body of the sheet. Each
 * finished step hands its list to next, which merges it into the model's osdObj and moves on, with
 * the settings deciding which step follows. The entries live in the model, which is reset when the
 * screen is left.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import type { CashSheetBody } from '../../../../../common/cash/cash-sheet-records';
import { guardFromDoubleTap } from '../../../../core/dialogs/double-tap-guard';
import { FrameTitle } from '../../../../core/frame/title-bar';
import { askBeforeLeaving } from '../../../../core/navigation/leave-question';
import type { ScreenMoments } from '../../../../core/navigation/screen-state';
import { OsdManagerModel } from '../osd-manager-model';
import { LineEntry } from './line-entry';
import { OsdCashEntryController } from './osd-cash-entry.ctrl';
import { OsdConfirmationEntryController } from './osd-confirmation-entry.ctrl';
import { OsdLodgmentEntryController } from './osd-lodgment-entry.ctrl';
import { FIRST_STEP, stepAfter } from './wizard-steps';

/** An outlet's day is cashed up in steps. Each is passed once, and leaves its list in the cash sheet. */
@Component({
  selector: 'cash-up-slides',
  imports: [
    FrameTitle,
    LineEntry,
    OsdCashEntryController,
    OsdConfirmationEntryController,
    OsdLodgmentEntryController,
  ],
  templateUrl: './osd-cash-up-slides.view.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OsdCashUpSlidesController implements ScreenMoments {
  private readonly cashUp = inject(OsdManagerModel);

  protected readonly entries = this.cashUp.entries;
  protected readonly step = signal(FIRST_STEP);

  constructor() {
    this.cashUp.settings.readMissing();
    this.cashUp.varianceSetting.readMissing();
    // A function, so that unsaved entries are looked for when somebody leaves and not now.
    askBeforeLeaving(() => this.cashUp.hasUnsaved());
  }

  left(): void {
    this.cashUp.reset();
  }

  protected next(lists: Partial<CashSheetBody>): void {
    // Copies the object and keeps the lists of earlier steps; a list under the same key replaces
    // the one before.
    this.cashUp.osdObj = { ...this.cashUp.osdObj, ...lists };
    // The settings are read at each move, so ones that arrived late still count for the steps
    // after. Until then stepAfter gets null.
    this.step.update((step) => stepAfter(step, this.cashUp.settings.record()));
    guardFromDoubleTap();
  }
}

/*
 * A single form that declares the cash of an outlet's current business date. Opening it or
 * changing the outlet loads the currency and the date, while the entries stay. Saving turns the
 * entries into a declaration and hands it to the shared posting service, which looks for a sheet
 * of that day first. The result is a failure, a colleague's sheet or a saved close, and only the
 * last one settles the form and leads to the next screen.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonInput } from '@ionic/angular/ion-input';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { StateService } from '@uirouter/core';
import type { CashDeclaration } from '../../../../../common/cash/cash-sheet-records';
import { idAsReceived } from '../../../../../common/record-json';
import { LocalStorageService } from '../../../../../common/storage/local-storage.service';
import type { UserInfo } from '../../../../../common/user-info';
import { LoadedRecord } from '../../../../core/async/loaded-record';
import { Dialogs } from '../../../../core/dialogs/dialogs';
import { errorPopup } from '../../../../core/dialogs/error-popup';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { listen } from '../../../../core/event-bus';
import { CurrencyLoadService } from '../../../../core/format/currency-load.service';
import { ConvertLocalDateToUserLocalePipe } from '../../../../core/format/display.pipes';
import { FrameEnd, FrameTitle } from '../../../../core/frame/title-bar';
import { askAboutChanges } from '../../../../core/navigation/form-changes';
import { stayWhile } from '../../../../core/navigation/leave-question';
import { AmountField } from '../../../../core/widgets/fields/amount-field';
import { LoadState } from '../../../../core/widgets/loading/load-state';
import { BusinessDates } from '../../../../domain/outlets/business-dates';
import { OutletChoice } from '../../../../domain/outlets/outlet-choice';
import { CashSheetPosts, dayHasSheet, HAS_EARLIER } from '../cash-sheet-posts';

/** The short way to close the cash of the current business date. */
@Component({
  selector: 'outlet-cash-close',
  imports: [
    AmountField,
    ConvertLocalDateToUserLocalePipe,
    FrameEnd,
    FrameTitle,
    IonButton,
    IonContent,
    IonInput,
    IonToggle,
    LoadState,
  ],
  providers: [ScreenWork],
  templateUrl: './outlet-cashup.view.html',
  styles: `
    h1 {
      margin: 0;
      font-size: var(--text-large);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OutletCashupCtrl {
  private readonly posts = inject(CashSheetPosts);
  private readonly dates = inject(BusinessDates);
  private readonly currency = inject(CurrencyLoadService);
  private readonly storage = inject(LocalStorageService);
  private readonly dialogs = inject(Dialogs);
  private readonly states = inject(StateService);
  private readonly work = inject(ScreenWork);

  private readonly outlets = inject(OutletChoice);
  private readonly companyId = signal('');
  protected readonly outletName = computed(() => this.outlets.nameOf(this.companyId()));
  /** After midnight the evening's takings still belong to the day before. */
  protected readonly businessDate = new LoadedRecord<string>();
  /** What nobody has touched is absent. */
  protected readonly entered = signal<Entered>({});

  private readonly changes = askAboutChanges(() => this.entered());
  private isSaving = false;

  constructor() {
    // Holds the user here while a save is running. The flag is read at the time of leaving, hence
    // a function.
    stayWhile(() => this.isSaving);
    listen('companyChanged', (outletId) => this.open(outletId));
    this.open(this.outlets.current() ?? '');
  }

  private open(outletId: string): void {
    this.companyId.set(outletId);
    // Without a currency the form can still be filled in and posted, so a failure here is not
    // reported.
    this.currency.getCurrency(outletId).catch(() => undefined);
    void this.readDate();
  }

  protected async readDate(): Promise<void> {
    // Kept in a constant so that the record's key and the request name the same outlet, even if
    // another is chosen meanwhile.
    const outletId = this.companyId();
    await this.businessDate.load(outletId, () => this.dates.told(outletId));
  }

  protected enter(entered: Entered): void {
    // Merges field by field: a later value replaces the earlier one of the same field, and fields
    // not named keep theirs.
    this.entered.update((before) => ({ ...before, ...entered }));
  }

  protected async saveOutletCashup(): Promise<void> {
    // An earlier tap is at work.
    if (this.dialogs.loading()) return;
    const businessDate = this.businessDate.record();
    // The amount is taken out because it is a number here and text in the declaration; the other
    // entries go along unchanged.
    const { cashTotal, ...entered } = this.entered();
    // The field says itself that it holds no amount.
    if (!businessDate || Number.isNaN(cashTotal)) return;
    // An amount of 12.5 is sent as "12.5", 0 as "0" and an emptied field as "". An untouched
    // amount adds no key at all, because spreading false adds nothing.
    const declaration: CashDeclaration = {
      corporateId: idAsReceived(this.storage.getObject<UserInfo>('userInfo'), 'corporateId'),
      companyId: this.companyId(),
      businessDate,
      userId: this.storage.get('currentPersonId') ?? '',
      ...entered,
      ...(cashTotal !== undefined && { cashTotal: String(cashTotal ?? '') }),
    };
    this.isSaving = true;
    // A rejection becomes null, so the lines below run in that case, too, and the flag cannot stay
    // set. The component itself is passed as the form: a second try from this screen counts as the
    // same form, while a newly opened screen is another one.
    const outcome = await this.work.cover(() =>
      this.posts.declare(declaration, this).catch(() => null),
    );
    // Has to be cleared before the navigation further down, which the question about a running
    // save would otherwise hold up.
    this.isSaving = false;
    // Also to who has left meanwhile: otherwise it would look saved.
    if (!outcome) return this.dialogs.alert(NOT_SAVED);
    // Returns before the changes are settled: nothing was saved, so the entries still count as
    // unsaved.
    if (outcome.other) return this.dialogs.alert(dayHasSheet(outcome.other));
    // From here on the entries count as saved, so leaving the form raises no question about them.
    this.changes.settle();
    if (outcome.isEarlier)
      await this.dialogs.alert({ title: 'Cash Close Saved', text: HAS_EARLIER });
    // Nothing leads back to a form that is booked.
    if (!this.work.isOver) {
      void this.states.go('tab.cashierSessionManagement', {}, { location: 'replace' });
    }
  }
}

/**
 * Each field is optional because absence has a meaning: only keys that exist are spread into the
 * declaration.
 */
interface Entered {
  /** Null for a field that was emptied, NaN for what is no amount. */
  cashTotal?: number | null;
  lodgementBagNumber?: string;
  /**
   * False is an answer of its own, given by switching the toggle on and off again, and is sent
   * like true.
   */
  lodgementSlipNumber?: boolean;
}

const NOT_SAVED = errorPopup('The cash close could not be saved. Please try again.');

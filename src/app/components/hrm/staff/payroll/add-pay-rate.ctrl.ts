/*
 * Runs the screen that adds one pay rate for a person handed over by another screen. It loads the
 * sections of the outlet to choose from, starts with today as the effective date and allows saving
 * once the entries are complete. The rate is then sent with its ids in the form in which the
 * server gave them, and the screen goes back when that has worked.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { arrowBackOutline } from 'ionicons/icons';
import { idAsReceived } from '../../../../../common/record-json';
import { Clock } from '../../../../core/clock';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { CurrencyLoadService } from '../../../../core/format/currency-load.service';
import { FrameStart, FrameTitle } from '../../../../core/frame/title-bar';
import { askAboutChanges } from '../../../../core/navigation/form-changes';
import { askBeforeLeaving } from '../../../../core/navigation/leave-question';
import { NavigationHistory } from '../../../../core/navigation/navigation-history';
import { AmountField } from '../../../../core/widgets/fields/amount-field';
import { ChoiceField } from '../../../../core/widgets/fields/choice-field';
import { DateField } from '../../../../core/widgets/fields/date-field';
import { NotLoaded } from '../../../../core/widgets/not-loaded';
import { PersonHandOver } from '../person-record/person-hand-over';
import { WhoseRecord } from '../person-record/whose-record';
import { POST_FAILED } from '../lists-and-forms/post-failed';
import { NewPayRates } from './new-pay-rates';
import { OutletSections } from './outlet-sections';

addIcons({ arrowBackOutline });

/** What somebody is paid in a section from a day on. */
@Component({
  selector: 'add-pay-rate',
  imports: [
    AmountField,
    ChoiceField,
    DateField,
    FrameStart,
    FrameTitle,
    IonButton,
    IonContent,
    IonIcon,
    NotLoaded,
    WhoseRecord,
  ],
  providers: [NewPayRates, OutletSections, ScreenWork],
  templateUrl: './add-pay-rate.view.html',
  styleUrl: './add-pay-rate.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AddPayRateCtrl {
  private readonly newPayRates = inject(NewPayRates);
  private readonly work = inject(ScreenWork);
  private readonly history = inject(NavigationHistory);
  private readonly handOver = inject(PersonHandOver);
  protected readonly person = this.handOver.take();

  protected readonly sections = inject(OutletSections);
  /**
   * Keeps the chosen object and not just its id, because idAsReceived needs the object to give the
   * id back in its first form.
   */
  protected readonly section = signal<{ id: string } | null>(null);
  protected readonly rate = signal<number | null>(null);
  protected readonly effectiveDate = signal(inject(Clock).today());
  /**
   * A rate of 0 is allowed. A missing one counts as -1 and fails, so null and 0 are not mixed up.
   */
  protected readonly canSave = computed(
    () => !!this.section() && (this.rate() ?? -1) >= 0 && !!this.effectiveDate(),
  );

  constructor() {
    askAboutChanges(() => [this.section()?.id, this.rate(), this.effectiveDate()]);
    // Only the payroll gives back the staff number that was typed there.
    const hasNumber = this.person?.staffNumber !== this.handOver.stored?.staffNumber;
    // Anywhere but the payroll, the number typed there would be lost. The comparison is made once,
    // when the screen opens.
    askBeforeLeaving((to) => hasNumber && to !== 'tab.staffPayroll');
    void this.sections.load();
    const currency = inject(CurrencyLoadService);
    // The form can be used without the currency, so a failed read is dropped here instead of
    // ending as an unhandled rejection.
    currency.getCurrency(this.sections.outletId).catch(() => undefined);
  }

  protected sectionSelected(id: string): void {
    this.section.set(this.sections.choices().find((section) => section.id === id)!);
  }

  /**
   * Relies on canSave: section and rate are taken as present. Without a person nothing is sent.
   */
  protected async addPayRate(): Promise<void> {
    if (!this.person) return;
    const { outletId } = this.sections;
    // Ids are compared as text in the app but sent as received, so section 13 goes out as the
    // number 13 and the casts only satisfy the type. The outlet's id is known just as text: "7"
    // becomes 7, while one with other characters stays as it is.
    const payRate = {
      rate: this.rate()!,
      effectiveDate: this.effectiveDate(),
      rosterSectionId: idAsReceived(this.section()!, 'id') as string,
      personId: idAsReceived(this.person, 'id') as string,
      companyId: /^\d+$/.test(outletId) ? Number(outletId) : outletId,
    };
    await this.work.change(
      () => this.newPayRates.add(payRate),
      POST_FAILED,
      () => this.goToPayrollList(),
    );
  }

  /** The payroll reads its rates anew. */
  protected goToPayrollList(): Promise<void> {
    return this.history.goBack();
  }
}

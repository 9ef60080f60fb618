/*
 * Shows a person's staff number and pay rates, and leads to the screen that adds a rate. Rates and
 * sections are loaded side by side when it opens; the sections supply the names for the ids in the
 * rates. A refused read of the rates is treated as an answer, while other failures stay failures.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { StateService } from '@uirouter/core';
import type { PayRate } from '../../../../../common/employees/employee-records';
import { PayRatesService } from '../../../../../common/employees/pay-rates.service';
import { RequestFailure } from '../../../../../common/http/server-http';
import { LoadedList } from '../../../../core/async/loaded-list';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { ConvertLocalDateToUserLocalePipe } from '../../../../core/format/display.pipes';
import { NotLoaded } from '../../../../core/widgets/not-loaded';
import { EditedPerson } from '../person-record/edited-person';
import { PersonField } from '../person-record/person-field';
import { PersonSaving } from '../person-record/person-saving';
import { RecordForm } from '../person-record/record-form';
import { OutletSections } from './outlet-sections';

/** Somebody's staff number, and what they are paid in each section. */
@Component({
  selector: 'staff-payroll',
  imports: [ConvertLocalDateToUserLocalePipe, IonButton, NotLoaded, PersonField, RecordForm],
  providers: [EditedPerson, OutletSections, PersonSaving, ScreenWork],
  templateUrl: './staff-payroll.view.html',
  styleUrl: './staff-payroll.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StaffPayrollCtrl {
  private readonly client = inject(PayRatesService);
  private readonly work = inject(ScreenWork);
  private readonly states = inject(StateService);

  protected readonly person = inject(EditedPerson);
  protected readonly sections = inject(OutletSections);
  protected readonly payRates = new LoadedList<PayRate>();
  /** Some managers may not know what people are paid. */
  protected readonly mayView = signal(true);

  constructor() {
    void this.loadPayRates();
    void this.sections.load();
  }

  protected async loadPayRates(): Promise<void> {
    const { id } = this.person.record();
    await this.work.read(() =>
      this.payRates.load(id, async () => {
        // Status 403 becomes an empty list, so the load succeeds and no error is reported.
        // Everything else is thrown again, because LoadedList has to see the failure for it to be
        // shown.
        try {
          return await this.client.getPayRates(id);
        } catch (failure) {
          const isRefused = failure instanceof RequestFailure && failure.status === 403;
          if (!isRefused) throw failure;
          this.mayView.set(false);
          return [];
        }
      }),
    );
  }

  protected goToAddPayRate(): void {
    // Has to come before the change of screen: the next one takes the person, with the staff
    // number typed here, as soon as it is created.
    this.person.giveAlong();
    void this.states.go('tab.addPayRate');
  }
}

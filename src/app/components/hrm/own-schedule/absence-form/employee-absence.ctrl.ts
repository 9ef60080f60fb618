/*
 * Runs the form for an absence: it loads the types that the person can choose at the outlet,
 * checks the dates and hands the finished request to NewAbsence. The outlet id comes from storage
 * and is replaced when the outlet changes, which clears the chosen type and loads the types again.
 * The setting that limits the first day is fetched beside the types, so the form can be filled in
 * before it arrives. Sending and cancelling both end in the same way back.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonInput } from '@ionic/angular/ion-input';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { ApiService } from '../../../../../common/api.service';
import type { AbsenceType } from '../../../../../common/hrm/absence-records';
import { ServerHttp } from '../../../../../common/http/server-http';
import { idAs } from '../../../../../common/record-json';
import { LocalStorageService } from '../../../../../common/storage/local-storage.service';
import type { UserInfo } from '../../../../../common/user-info';
import { LoadedList } from '../../../../core/async/loaded-list';
import { Clock } from '../../../../core/clock';
import { errorPopup } from '../../../../core/dialogs/error-popup';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { listen } from '../../../../core/event-bus';
import { ConvertLocalDateToUserLocalePipe } from '../../../../core/format/display.pipes';
import { FrameTitle } from '../../../../core/frame/title-bar';
import { askAboutChanges } from '../../../../core/navigation/form-changes';
import { NavigationHistory } from '../../../../core/navigation/navigation-history';
import type { CompanySetting } from '../../../../core/server/company-settings.service';
import { ChoiceField } from '../../../../core/widgets/fields/choice-field';
import { NotLoaded } from '../../../../core/widgets/not-loaded';
import { AbsenceTypes } from '../../absence-types';
import { NewAbsence } from '../../new-absence';
import { earliestDate } from './earliest-date';

/** The form in which the person asks to be absent. */
@Component({
  selector: 'employee-absence',
  imports: [
    ChoiceField,
    ConvertLocalDateToUserLocalePipe,
    FrameTitle,
    IonButton,
    IonContent,
    IonInput,
    IonTextarea,
    NotLoaded,
  ],
  providers: [NewAbsence, ScreenWork],
  templateUrl: './employee-absence.view.html',
  styleUrl: './employee-absence.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EmployeeAbsenceCtrl {
  private readonly storage = inject(LocalStorageService);
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);
  private readonly absenceTypes = inject(AbsenceTypes);
  private readonly newAbsence = inject(NewAbsence);
  private readonly clock = inject(Clock);
  private readonly work = inject(ScreenWork);
  private readonly history = inject(NavigationHistory);

  private readonly personId = this.storage.get('currentPersonId') ?? '';
  private outletId = this.storage.get('currentCompanyId') ?? '';

  protected readonly types = new LoadedList<AbsenceType>();
  protected readonly absenceTypeId = signal<string | null>(null);
  protected readonly startDate = signal('');
  protected readonly endDate = signal('');
  protected readonly message = signal('');
  /** Null while every day will do. */
  protected readonly minDate = signal<string | null>(null);

  /**
   * The dates are compared as text, which works because year-month-day strings sort in the order
   * of their days. Equal dates pass, so an absence of one day is possible. While either date is
   * empty this stays false.
   */
  protected readonly isEndBeforeStart = computed(
    () => !!this.startDate() && !!this.endDate() && this.endDate() < this.startDate(),
  );
  /**
   * Both dates must be filled in and neither may lie before the minimum. With a minimum of
   * 2024-05-20, a start on 2024-05-19 keeps the form from being sent, and one on 2024-05-20 does
   * not.
   */
  protected readonly canCreate = computed(
    () =>
      !!this.absenceTypeId() &&
      [this.startDate(), this.endDate()].every((date) => date && !this.isTooEarly(date)) &&
      !this.isEndBeforeStart(),
  );

  constructor() {
    // Handed over as a function, so that whoever calls it reads the values of that moment and not
    // those of the construction.
    askAboutChanges(() => [
      ...[this.absenceTypeId(), this.startDate(), this.endDate(), this.message()],
    ]);
    this.initController();
    void this.getCompanySettings(this.outletId, 'RESTRICT_ABSENCE_REQUESTS');
    listen('companyChanged', (outletId) => {
      this.outletId = outletId;
      this.initController();
    });
  }

  /**
   * A type chosen for the former outlet may not be offered at the new one, so the choice goes
   * before the new list is asked for. Dates and message stay as they were entered.
   */
  protected initController(): void {
    // The local copy keeps the key of the load and the outlet in its request the same, even if the
    // field changes in between.
    const { outletId } = this;
    this.absenceTypeId.set(null);
    void this.types.load(outletId, () => this.absenceTypes.choicesFor(this.personId, outletId));
  }

  /**
   * Without a minimum the comparison is with an empty string, and no text sorts before that, so no
   * date is too early. An empty date is not too early either; canCreate rejects it separately.
   */
  protected isTooEarly(date: string): boolean {
    return !!date && date < (this.minDate() ?? '');
  }

  protected async addAbsence(): Promise<void> {
    // The chosen id alone is not enough: the request takes its type id from the loaded record, so
    // that it goes back as the service sent it, for instance as the number 9 for the choice '9'.
    const type = this.types.entries()?.find(({ id }) => id === this.absenceTypeId());
    // Without loaded types or a choice among them, nothing is sent.
    if (!type) return;
    const request = {
      startDate: this.startDate(),
      endDate: this.endDate(),
      reason: this.message(),
      ...idAs('absenceTypeId', type),
    };
    // NewAbsence lives as long as this form and remembers the last try, so a second tap after a
    // lost answer first looks for what was stored.
    await this.work.change(
      () => this.newAbsence.request(this.personId, request),
      errorPopup('Failed to save absence request!'),
      () => this.goBack(),
    );
  }

  protected cancelAbsence(): void {
    void this.goBack();
  }

  private async getCompanySettings(outletId: string, key: string): Promise<void> {
    const { accessToken } = this.storage.getObject<Partial<UserInfo>>('userInfo');
    const url = this.api.getUrl(`settings/${encodeURIComponent(outletId)}/${key}`);
    const options = { params: { view: 'DETAILED' }, headers: { access_token: accessToken ?? '' } };
    // Without an answer nothing is restricted here; the service has the last word.
    const reply = await this.http.get<CompanySetting | null>(url, options).catch(() => null);
    // A failed call or an empty reply leaves the minimum at null. A value of '10' read on
    // 2024-05-15 sets it to 2024-05-25.
    if (reply?.data) this.minDate.set(earliestDate(reply.data.value, this.clock.today()));
  }

  private goBack(): Promise<void> {
    return this.history.goBack({ name: 'tab.myRequests', params: {} });
  }
}

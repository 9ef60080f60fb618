import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  signal,
  viewChild,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { StateService } from '@uirouter/core';
import { addIcons } from 'ionicons';
import { checkmarkOutline, searchOutline } from 'ionicons/icons';
import type { TemperatureLimit } from '../../../../common/haccp/haccp-records';
import { LocalStorageService } from '../../../../common/storage/local-storage.service';
import { LoadedList } from '../../../core/async/loaded-list';
import { Clock } from '../../../core/clock';
import { Dialogs, type PopupOptions } from '../../../core/dialogs/dialogs';
import { errorPopup } from '../../../core/dialogs/error-popup';
import { FrameEnd, FrameTitle } from '../../../core/frame/title-bar';
import { NavigationService } from '../../../core/menu/navigation.service';
import { CURRENT_SCREEN } from '../../../core/navigation/current-screen';
import { askAboutChanges } from '../../../core/navigation/form-changes';
import { NavigationHistory } from '../../../core/navigation/navigation-history';
import { NameChooser } from '../../../core/widgets/name-chooser/name-chooser';
import { CUSTOMER } from '../../../domain/haccp/body-check-posts';
import type { BodyCheck } from '../../../domain/haccp/body-check-sql.service';
import { EnteredTemperature } from '../../../domain/probes/entered-temperature';
import { ProbePicker } from '../../../domain/probes/probe-picker';
import { ProbeService } from '../../../domain/probes/probe.service';
import { TemperatureField } from '../../../domain/probes/temperature-field';
import { TemperatureMeasureUnitService } from '../../../domain/probes/temperature-measure-unit.service';
import { bodyTemperatureExample } from '../../../domain/probes/temperature-unit';
import { actionRequired, NOT_SAVED } from '../check-popups';
import { BODY_CHECK_LIST } from './body-check.states';
import { type BodyLimits, type Employee, HaccpBodyCheckService } from './haccp-body-check.service';

addIcons({ checkmarkOutline, searchOutline });

/** Takes the body temperature of an employee or a customer. */
@Component({
  selector: 'body-check-edit',
  imports: [
    FrameEnd,
    FrameTitle,
    IonButton,
    IonContent,
    IonIcon,
    IonInput,
    IonSegment,
    IonSegmentButton,
    IonTextarea,
    NameChooser,
    ProbePicker,
    TemperatureField,
  ],
  templateUrl: './body-check-edit.view.html',
  styleUrl: './body-check-edit.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HaccpBodyCheckEditCtrl {
  private readonly service = inject(HaccpBodyCheckService);
  private readonly here = inject(CURRENT_SCREEN);
  private readonly states = inject(StateService);
  private readonly history = inject(NavigationHistory);
  private readonly navigation = inject(NavigationService);
  private readonly dialogs = inject(Dialogs);
  private readonly clock = inject(Clock);
  private readonly probes = inject(ProbeService);
  private readonly units = inject(TemperatureMeasureUnitService);
  private readonly outletId = inject(LocalStorageService).get('currentCompanyId') ?? '';
  private readonly probe = viewChild.required(ProbePicker);

  protected readonly bodyCheckSources = ['Employee', 'Customer'] as const;
  protected readonly selectedSource = signal<'Employee' | 'Customer'>('Employee');
  /** A further check of somebody in the list. */
  protected readonly hasPrevCheck = signal(false);
  protected readonly employee = signal<Employee | null>(null);
  protected readonly employeeName = computed(() => this.employee()?.name ?? '');
  protected readonly entered = new EnteredTemperature();
  protected readonly temperature = this.entered.degrees;
  protected readonly note = signal('');

  protected readonly employees = new LoadedList<Employee>();
  protected readonly isChoosing = signal(false);
  protected readonly bluetoothDeviceConnected = computed(() => !!this.probes.getSelectedDevice());
  protected readonly temperaturePlaceHolder = computed(() =>
    bodyTemperatureExample(this.units.inUse()),
  );

  /** Asked for early; whoever types a temperature seldom waits for them. */
  private bodyLimits = this.service.getBodyLimitSettings();
  private isSubmitting = false;
  /** What has been saved. Where the way back was refused, the button tries that again. */
  private saved = '';
  private readonly changes = askAboutChanges(() => [this.entered.typed(), this.note()]);

  constructor() {
    void this.loadData();
  }

  protected async loadEmployees(): Promise<void> {
    await this.employees.load(this.outletId, () => this.service.getEmployees(this.outletId));
  }

  /** One at a time: a thermometer can be pressed over a popup too, and the way back takes its time. */
  protected async submitNewBodyCheck(): Promise<void> {
    if (this.isSubmitting) return;
    this.isSubmitting = true;
    // What is judged stays in sight, whatever the thermometer measures meanwhile.
    const { tempLock } = this.probe();
    const wasCaptured = tempLock();
    tempLock.set(true);
    const temperature = this.temperature();
    const problem = this.saved === this.entries() ? null : await this.submit(temperature);
    if (problem) {
      await this.dialogs.alert(problem, 'Ok');
      if (problem === NOT_SAVED) this.probes.getSelectedDevice()?.hold();
      // What was captured with the thermometer waits for the button; without a figure that would be for ever.
      tempLock.set(wasCaptured && temperature !== null);
    } else {
      this.saved = this.entries();
      if (this.here.shown()) await this.leave().catch(() => undefined);
    }
    this.isSubmitting = false;
  }

  private entries(): string {
    const entries = [this.selectedSource(), this.employee(), this.temperature(), this.note()];
    return JSON.stringify(entries);
  }

  /** Answers with what stands in the way; null when the check has been saved. */
  private async submit(temperature: number | null): Promise<PopupOptions | null> {
    const isCustomer = this.selectedSource() === 'Customer';
    if (temperature === null || (!isCustomer && !this.employee())) return MISSING_FIELDS;
    if (isCustomer) this.employee.set(null);

    const limit = await this.underOverlay(() =>
      this.limitFor(isCustomer ? 'customer' : 'employee'),
    );
    if (!limit) return NO_LIMIT;
    const judgement = await this.underOverlay(() => this.service.judge(temperature, limit));
    if (!judgement) return NO_ACTION;
    const { actionId, actionDescription, band } = judgement;
    const created = this.clock.now();
    const isSaved = await this.underOverlay(() =>
      this.service.saveBodyRecord({
        employeeId: this.employee()?.id ?? CUSTOMER,
        employeeName: this.employee()?.name ?? 'Customer',
        limitId: limit.id,
        companyId: this.outletId,
        actionId,
        actionDescription,
        temperature,
        note: this.note(),
        created,
        compliant: !band,
      }),
    );
    if (isSaved) this.changes.settle();
    // Only then: a tablet that is put down with the popup open goes to the next person.
    if (band) {
      const unit = ` ${this.units.inUse().shortName}`;
      await this.dialogs.alert(actionRequired(temperature, judgement, actionDescription, unit));
    }
    return isSaved ? null : NOT_SAVED;
  }

  /** Back to the list, or to the task that asked for the check. After a reload neither is known. */
  private async leave(): Promise<void> {
    if (this.history.backView()) return this.history.goBack();
    const seesList = await this.navigation.offers(BODY_CHECK_LIST);
    if (!this.here.shown()) return;
    const screen = seesList ? BODY_CHECK_LIST : 'tab.home';
    await this.states.go(screen, {}, { location: 'replace' });
  }

  /** What could not be had when the screen was opened is asked for again. */
  private async limitFor(person: keyof BodyLimits): Promise<TemperatureLimit | undefined> {
    if (!(await this.bodyLimits)) this.bodyLimits = this.service.getBodyLimitSettings();
    return (await this.bodyLimits)?.[person];
  }

  private async underOverlay<T>(work: () => Promise<T>): Promise<T> {
    const hideLoading = this.dialogs.showLoading();
    try {
      return await work();
    } finally {
      hideLoading();
    }
  }

  private async loadData(): Promise<void> {
    await this.underOverlay(() => this.loadEmployees());
    this.definePrevCheck(this.here.params['prevCheck'] as BodyCheck | null);
  }

  /** Somebody who is no longer among the staff has to be chosen anew. */
  private definePrevCheck(prevCheck: BodyCheck | null): void {
    if (!prevCheck?.employeeId) return;
    const isCustomer = prevCheck.employeeId === CUSTOMER;
    const employee = this.employees.entries()?.find(({ id }) => id === prevCheck.employeeId);
    if (isCustomer) this.selectedSource.set('Customer');
    this.employee.set(employee ?? null);
    this.hasPrevCheck.set(isCustomer || !!employee);
  }
}

const MISSING_FIELDS: PopupOptions = {
  icon: 'alert',
  title: 'Invalid Fields',
  text: 'Please fill out all required (*) fields.',
};
const NO_LIMIT: PopupOptions = {
  icon: 'alert',
  title: 'Invalid',
  text: 'Temperature limit is not defined for selected type of user.',
};
const NO_ACTION = errorPopup(
  'This temperature is outside its limit, but the corrective action for it is not on this device. The check was not saved.\n\nPlease check your connection and try again, or update the limit settings.',
);

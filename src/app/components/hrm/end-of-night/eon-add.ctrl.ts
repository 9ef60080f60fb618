import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonInput } from '@ionic/angular/ion-input';
import { StateService } from '@uirouter/core';
import type { EndOfNightType } from '../../../../common/hrm/end-of-night-records';
import { EndOfNightService } from '../../../../common/hrm/end-of-night.service';
import type { Department } from '../../../../common/hrm/roster-records';
import { LoadedList } from '../../../core/async/loaded-list';
import { LoadedRecord } from '../../../core/async/loaded-record';
import { Clock } from '../../../core/clock';
import { ScreenWork } from '../../../core/dialogs/screen-work';
import { listen } from '../../../core/event-bus';
import { momentFormat } from '../../../core/format/locale-dates';
import { FrameTitle } from '../../../core/frame/title-bar';
import { ChoiceField } from '../../../core/widgets/fields/choice-field';
import { Fault } from '../../../core/widgets/fields/fault';
import { NotLoaded } from '../../../core/widgets/not-loaded';
import { BusinessDates } from '../../../domain/outlets/business-dates';
import { OutletChoice } from '../../../domain/outlets/outlet-choice';
import { OutletSelect } from '../../../domain/outlets/outlet-select';

/** Which worked times a manager is going to confirm. */
@Component({
  selector: 'eon-add',
  imports: [
    ChoiceField,
    Fault,
    FrameTitle,
    IonButton,
    IonContent,
    IonInput,
    NotLoaded,
    OutletSelect,
  ],
  providers: [ScreenWork],
  templateUrl: './eon-add.view.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EONAddController {
  private readonly endOfNight = inject(EndOfNightService);
  private readonly choice = inject(OutletChoice);
  private readonly clock = inject(Clock);
  private readonly dates = inject(BusinessDates);
  private readonly work = inject(ScreenWork);
  private readonly states = inject(StateService);

  protected readonly types: { id: EndOfNightType; label: string }[] = [
    { id: 'FULL', label: 'Full' },
    { id: 'TIME', label: 'Up To Time' },
    { id: 'DEPARTMENT', label: 'By Department' },
    { id: 'DEPARTMENT_TIME', label: 'By Department & Time' },
  ];
  protected readonly outlets = this.choice.allowed();

  protected readonly outletId = signal<string | null>(null);
  /** After midnight the night that ends still belongs to the day before. */
  protected readonly businessDate = new LoadedRecord<string>();
  /** It stays at another outlet, too. */
  protected readonly chosenDate = signal<string | null>(null);
  protected readonly date = computed(() => this.chosenDate() ?? this.businessDate.record() ?? '');
  protected readonly time = signal(momentFormat(this.clock.now(), 'HH:mm'));
  protected readonly type = signal<EndOfNightType | null>(null);
  protected readonly departmentId = signal<string | null>(null);
  protected readonly departments = new LoadedList<Department>();
  protected readonly asksDepartment = computed(
    () => this.type() === 'DEPARTMENT' || this.type() === 'DEPARTMENT_TIME',
  );

  constructor() {
    this.preselect(this.choice.current());
    listen('companyChanged', (outletId) => this.preselect(outletId));
  }

  protected async onOutletChange(outletId: string): Promise<void> {
    this.outletId.set(outletId);
    this.departmentId.set(null);
    await this.work.cover(() =>
      Promise.all([
        this.readDate(),
        this.departments.load(outletId, () => this.endOfNight.loadDepartments(outletId)),
      ]),
    );
    if (this.outletId() !== outletId) return;
    this.departmentId.set(this.departments.entries()?.[0]?.id ?? null);
  }

  protected async readDate(): Promise<void> {
    const outletId = this.outletId()!;
    // A day that was chosen and emptied again is none.
    if (!this.chosenDate()) this.chosenDate.set(null);
    await this.work.cover(() => this.businessDate.load(outletId, () => this.dates.told(outletId)));
  }

  protected submitEon(): void {
    const [companyId, date, time, type] = [this.outletId(), this.date(), this.time(), this.type()];
    const department = this.asksDepartment() ? this.departmentId() : undefined;
    if (!companyId || !date || !time || !type || department === null) {
      this.work.say({ title: 'Invalid fields', text: 'All fields are required' });
      return;
    }
    // 09:05 goes out as "9:5".
    const closingTime = time.split(':').map(Number).join(':');
    const night = { companyId, date, closingTime, type, department };
    void this.states.go('tab.eon', night, { inherit: false });
  }

  private preselect(outletId: string | null): void {
    const outlet = this.outlets.find(({ id }) => id === outletId);
    if (outlet) void this.onOutletChange(outlet.id);
  }
}

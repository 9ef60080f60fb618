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
import { StateService } from '@uirouter/core';
import { addIcons } from 'ionicons';
import { alertCircle, checkmarkOutline, searchOutline } from 'ionicons/icons';
import { LocalStorageService } from '../../../../common/storage/local-storage.service';
import { LoadedList } from '../../../core/async/loaded-list';
import { listen } from '../../../core/event-bus';
import { FrameEnd, FrameTitle } from '../../../core/frame/title-bar';
import { CURRENT_SCREEN } from '../../../core/navigation/current-screen';
import { ChoiceField } from '../../../core/widgets/fields/choice-field';
import { NameChooser } from '../../../core/widgets/name-chooser/name-chooser';
import type { FoodProcess, FoodRecord, FoodType } from '../../../domain/haccp/haccp-tables';
import { HACCPService } from '../../../domain/haccp/haccp.service';
import { ProbePicker } from '../../../domain/probes/probe-picker';
import { TemperatureField } from '../../../domain/probes/temperature-field';
import { HaccpCommonService } from '../haccp-common.service';
import { LimitCheck } from '../limit-check';
import { batchIn, FoodChecks, type MeasuredFood, NONE, processesOf } from './food-checks';

addIcons({ alertCircle, checkmarkOutline, searchOutline });

/** Takes the temperature of a food: of one that is followed already, or of another one from now on. */
@Component({
  selector: 'food-check-edit',
  imports: [
    ChoiceField,
    FrameEnd,
    FrameTitle,
    IonButton,
    IonContent,
    IonIcon,
    IonInput,
    NameChooser,
    ProbePicker,
    TemperatureField,
  ],
  templateUrl: './food-check-edit.view.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HACCPFoodCheckEditCtrl {
  private readonly checks = inject(FoodChecks);
  private readonly common = inject(HaccpCommonService);
  private readonly store = inject(HACCPService);
  private readonly states = inject(StateService);
  private readonly probe = viewChild.required(ProbePicker);

  private readonly prevCheck = inject(CURRENT_SCREEN).params['prevCheck'] as
    FoodRecord | typeof NONE | null;
  private readonly outletId = signal(inject(LocalStorageService).get('currentCompanyId') ?? '');
  /** What is checked again; null for a new record. A record belongs to one outlet. */
  protected readonly record = computed(() => {
    const record = this.prevCheck === NONE ? null : this.prevCheck;
    return record?.company_id === this.outletId() ? record : null;
  });

  protected readonly foodTypes = new LoadedList<FoodType>();
  protected readonly isChoosing = signal(false);
  protected readonly chosenFoodId = signal<string | null>(null);
  protected readonly food = computed(() => {
    const record = this.record();
    if (record) return { id: record.food_type_id ?? '', name: record.food_type_name };
    return this.inOutlet(this.chosenFoodId());
  });

  private readonly processes = signal<readonly FoodProcess[]>([]);
  protected readonly foodProcessesList = computed(() =>
    processesOf(this.inOutlet(this.food()?.id), this.processes()),
  );
  protected readonly chosenProcessId = signal(this.record()?.food_operation_id ?? null);
  /** None when the food does not go through the chosen one. */
  protected readonly processType = computed(() =>
    this.foodProcessesList().find(({ id }) => id === this.chosenProcessId()),
  );
  protected readonly isProcessLeft = signal(false);
  protected readonly batchNo = signal('');

  private readonly measured = computed<MeasuredFood | null>(() => {
    const [food, process] = [this.food(), this.processType()];
    return food && process
      ? { record: this.record(), food, process, batchNo: this.batchNo() }
      : null;
  });
  protected readonly check = new LimitCheck({
    measures: 'food',
    probe: this.probe,
    // A press on the thermometer while the food is being chosen is not meant for the one before.
    isComplete: () => !this.isChoosing() && !!this.measured(),
    typed: () => this.batchNo(),
    limitId: (outletId) => this.checks.getLimitId(outletId, this.measured()!),
    store: (check) => this.checks.add(check, this.measured()!),
    leave: () => void this.states.go('tab.haccpFoodCheckList', {}, { location: 'replace' }),
  });

  protected readonly batchIn = batchIn;

  constructor() {
    this.initController();
    listen('companyChanged', (outletId) => {
      this.outletId.set(outletId);
      this.initController();
    });
    // Without foods their download is offered, which may end on this screen.
    listen('haccpDataStored', () => void this.loadFoodTypes());
  }

  protected async loadFoodTypes(): Promise<void> {
    const outletId = this.outletId();
    await this.foodTypes.load(outletId, async () => {
      await this.common.createTables();
      this.processes.set(await this.store.getAllFoodProcesses());
      return this.store.getAllFoodTypes(outletId);
    });
  }

  private inOutlet(foodTypeId: string | null | undefined): FoodType | undefined {
    return this.foodTypes.entries()?.find(({ id }) => id === foodTypeId);
  }

  private initController(): void {
    this.isChoosing.set(!this.record());
    void this.loadFoodTypes();
  }
}

import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { StateService } from '@uirouter/core';
import { addIcons } from 'ionicons';
import { addOutline, callOutline, mailOutline, syncOutline } from 'ionicons/icons';
import type { StaffListRecord } from '../../../../../common/employees/employee-records';
import { EmployeesService } from '../../../../../common/employees/employees.service';
import { inTime } from '../../../../core/async/in-time';
import { LoadedList } from '../../../../core/async/loaded-list';
import { Clock } from '../../../../core/clock';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { listen } from '../../../../core/event-bus';
import { FrameEnd, FrameTitle } from '../../../../core/frame/title-bar';
import { LongList } from '../../../../core/widgets/long-list';
import { NotLoaded } from '../../../../core/widgets/not-loaded';
import { ListSearch } from '../../../../core/widgets/search-bar/list-search';
import { matching } from '../../../../core/widgets/search-bar/matching';
import { SearchBar } from '../../../../core/widgets/search-bar/search-bar';
import { SearchButton } from '../../../../core/widgets/search-bar/search-button';
import { PersonPhoto } from '../../../../domain/employees/person-photo';
import { OutletChoice } from '../../../../domain/outlets/outlet-choice';
import { OutletSelect } from '../../../../domain/outlets/outlet-select';
import { photosInRecords } from '../photos-in-records';
import { StaffSync } from '../staff-sync';
import { EmployeeSync } from './employee-sync';
import { byFirstName, contactOf } from './staff-rows';

addIcons({ addOutline, callOutline, mailOutline, syncOutline });

/** The staff of the current outlet, where every staff record is opened. */
@Component({
  selector: 'staff-list',
  imports: [
    FrameEnd,
    FrameTitle,
    IonButton,
    IonContent,
    IonIcon,
    IonItem,
    IonLabel,
    IonList,
    LongList,
    NotLoaded,
    OutletSelect,
    PersonPhoto,
    SearchBar,
    SearchButton,
  ],
  providers: [EmployeeSync, ScreenWork],
  templateUrl: './staff-list.view.html',
  styleUrls: ['../../row-list.css', './staff-list.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StaffListCtrl {
  private readonly client = inject(EmployeesService);
  private readonly outletChoice = inject(OutletChoice);
  private readonly work = inject(ScreenWork);
  private readonly states = inject(StateService);
  private readonly clock = inject(Clock);
  private isOutletChosenHere = false;

  protected readonly externalStaff = inject(StaffSync);
  protected readonly sync = inject(EmployeeSync);
  protected readonly outlets = this.outletChoice.allowed();
  protected readonly outletId = signal(this.outletChoice.current() ?? '');
  protected readonly staff = new LoadedList<StaffListRecord>();
  protected readonly search = new ListSearch('Search employee', true);
  protected readonly found = computed(() =>
    matching(this.staff.entries() ?? [], this.search.text(), { excludes: true }).toSorted(
      byFirstName,
    ),
  );
  protected readonly photosInRecords = photosInRecords();
  /** A photo may have changed since the last load. */
  protected readonly loadedAt = signal(this.clock.now());
  protected readonly contactOf = contactOf;

  constructor() {
    void this.load();
    listen('companyChanged', (outletId) => {
      this.outletId.set(outletId);
      void this.load();
    });
  }

  protected chooseOutlet(outletId: string): void {
    this.isOutletChosenHere = true;
    this.outletChoice.choose(outletId);
    this.outletId.set(outletId);
    void this.load();
  }

  protected async load(): Promise<void> {
    const outletId = this.outletId();
    this.loadedAt.set(this.clock.now());
    await this.work.read(() =>
      Promise.all([
        this.staff.load(outletId, () => this.client.getCompanyCurrentStaffList(outletId)),
        // Its button takes the place of another: better before somebody can tap there.
        inTime(this.externalStaff.check()),
      ]),
    );
  }

  protected open(person: StaffListRecord): void {
    void this.states.go('tab.staffDetail', { id: person.id, employeeDetails: person });
  }

  protected addEmployee(): void {
    this.externalStaff.forget();
    void this.states.go('tab.newEmployee');
  }

  /** Of the outlet that was asked about the other system, and of the one chosen here since: that question lies on top. */
  protected syncEmployees(): void {
    const [first] = this.outlets;
    const chosen = this.outlets.find(({ id }) => id === this.outletId());
    void this.offerSync(first, SYNC_FIRST);
    if (this.isOutletChosenHere && chosen && chosen !== first) {
      void this.offerSync(chosen, SYNC_CHOSEN);
    }
  }

  private async offerSync(...offer: Parameters<EmployeeSync['offer']>): Promise<void> {
    if ((await this.sync.offer(...offer)) && !this.work.isOver) await this.load();
  }
}

const SYNC_FIRST = `The syncing with the external
employee data source may take
several minutes to complete.

Are you sure you wish to
continue?`;
const SYNC_CHOSEN = `The syncing with the external employee data source
may take several minutes to complete.
Are you sure you wish to
continue?`;

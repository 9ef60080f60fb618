import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { StateService } from '@uirouter/core';
import { addIcons } from 'ionicons';
import { callOutline, cameraOutline, mailOutline } from 'ionicons/icons';
import type {
  PersonRecord,
  StaffListRecord,
} from '../../../../../common/employees/employee-records';
import { EmployeesService } from '../../../../../common/employees/employees.service';
import { inTime } from '../../../../core/async/in-time';
import { LoadedRecord } from '../../../../core/async/loaded-record';
import { Clock } from '../../../../core/clock';
import { Dialogs } from '../../../../core/dialogs/dialogs';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { DevicePhotos } from '../../../../core/documents/device-photos';
import { PhotoMenu } from '../../../../core/documents/photo-menu';
import { RecordPhotos } from '../../../../core/documents/record-photos';
import { FrameTitle } from '../../../../core/frame/title-bar';
import { CURRENT_SCREEN } from '../../../../core/navigation/current-screen';
import { CompanySettings } from '../../../../core/server/company-settings.service';
import { NotLoaded } from '../../../../core/widgets/not-loaded';
import { PersonPhoto } from '../../../../domain/employees/person-photo';
import { OutletChoice } from '../../../../domain/outlets/outlet-choice';
import { PersonHandOver } from '../person-record/person-hand-over';
import { UnfinishedTerminations } from '../termination/unfinished-terminations';
import { photosInRecords } from '../photos-in-records';
import { StaffSync } from '../staff-sync';
import { mayBeTerminated, withPin } from './opened-person';
import { APPRAISAL, RECORD_SECTIONS, type RecordSection, TERMINATION } from './record-sections';

addIcons({ callOutline, cameraOutline, mailOutline });

/** How the document store files the photo of somebody. */
const EMPLOYEE = 100;
const PHOTO = 10001;

/** One member of staff: who it is, and the way to every section of the record. */
@Component({
  selector: 'staff-detail',
  imports: [
    FrameTitle,
    IonButton,
    IonContent,
    IonIcon,
    IonItem,
    IonLabel,
    IonList,
    NotLoaded,
    PersonPhoto,
    PhotoMenu,
  ],
  providers: [ScreenWork],
  templateUrl: './staff-detail.view.html',
  styleUrls: ['../../row-list.css', './staff-detail.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StaffDetailCtrl {
  private readonly params = inject(CURRENT_SCREEN).params;
  private readonly client = inject(EmployeesService);
  private readonly settings = inject(CompanySettings);
  private readonly handOver = inject(PersonHandOver);
  private readonly externalStaff = inject(StaffSync);
  private readonly work = inject(ScreenWork);
  private readonly dialogs = inject(Dialogs);
  private readonly states = inject(StateService);
  private readonly clock = inject(Clock);
  private readonly unfinished = inject(UnfinishedTerminations);
  private readonly outletId = inject(OutletChoice).current() ?? '';
  private readonly personId = String(this.params['id']);
  /** The row of the staff list that opened the screen, if one did. */
  private readonly listed = this.handOver.rowOf(
    this.personId,
    (this.params['employeeDetails'] || null) as StaffListRecord | null,
  );

  protected readonly person = new LoadedRecord<PersonRecord>();
  private readonly isSynced = signal(true);
  private readonly hasAppraisals = signal(false);
  protected readonly sections = computed(() =>
    RECORD_SECTIONS.filter((section) => section !== APPRAISAL || this.hasAppraisals()),
  );
  protected readonly TERMINATION = TERMINATION;
  /** A termination that was begun on this device is still to be finished. */
  private readonly isBegun = computed(() => {
    const person = this.person.record();
    return !!person && this.unfinished.isStoredIn(person);
  });
  protected readonly canTerminate = computed(
    () => !this.isSynced() && (mayBeTerminated(this.listed) || this.isBegun()),
  );

  protected readonly photosInRecords = photosInRecords();
  protected readonly canTakePhotos = inject(DevicePhotos).present;
  protected readonly loadedAt = signal(this.clock.now());
  protected readonly photos = new RecordPhotos({
    type: EMPLOYEE,
    subtypes: [],
    picture: { quality: 100, width: 450, height: 450 },
    uploaded: () => this.loadPerson(),
  });

  constructor() {
    void this.load();
    // For a photo that could not be sent at an earlier visit.
    void this.photos.load(this.personId);
  }

  protected async load(): Promise<void> {
    // What the settings add to the screen is better there before somebody can tap.
    await this.work.read(() =>
      Promise.all([
        this.loadPerson(),
        inTime(this.readSyncing()),
        inTime(this.readAppraisals()),
        // The staff list has asked already.
        !this.listed && inTime(this.externalStaff.check()),
      ]),
    );
  }

  /** The section gets the person as the service has them by now: it sends back the whole record. */
  protected async open({ screen, parameters }: RecordSection): Promise<void> {
    const known = this.person.record();
    if (!known || this.dialogs.busy()) return;
    const now = await this.work.cover(() => inTime(this.readPerson()).catch(() => null));
    if (this.work.isOver) return;
    const person = now ?? known;
    this.handOver.give(person);
    void this.states.go(screen, parameters?.(person));
  }

  protected showPhotoMenu(): void {
    const place = { companyId: this.outletId, objectId: this.personId, subtype: PHOTO };
    this.photos.showMenu(async (file) => {
      // The service may show the new photo a little later.
      if (await this.photos.upload(file, place)) await this.loadPerson();
    });
  }

  private async loadPerson(): Promise<void> {
    this.loadedAt.set(this.clock.now());
    await this.person.load(this.personId, () => this.readPerson());
  }

  private async readPerson(): Promise<PersonRecord | null> {
    const person = await this.client.getPerson(this.personId);
    return person && withPin(person);
  }

  private async readSyncing(): Promise<void> {
    const value = await this.setting('ENABLE_EMPLOYEE_SYNCING');
    if (value !== null) this.isSynced.set(value === 'true');
  }

  private async readAppraisals(): Promise<void> {
    const value = await this.setting('TIME_AND_ATTENDANCE_EMPLOYEE_MANAGEMENT');
    this.hasAppraisals.set(value === true || value === 'true');
  }

  /** Undefined without a value, null when it could not be read. */
  private async setting(key: string) {
    try {
      return (await this.settings.getSettingPromise(this.outletId, key))?.value ?? undefined;
    } catch {
      return null;
    }
  }
}

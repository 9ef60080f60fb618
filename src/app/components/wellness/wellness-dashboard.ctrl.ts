/*
 * Loads the staff of the current outlet with their clock status and today's checks, and derives
 * the counts and the two sections from that one list. The questionnaire is loaded alongside, so
 * that pressing a name can open it at once. Loading happens on creation, when the outlet changes,
 * and when the device wakes on another day than that of the last load. The chosen member goes to
 * the questionnaire screen through WellnessDataService.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonBadge } from '@ionic/angular/ion-badge';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { StateService } from '@uirouter/core';
import { addIcons } from 'ionicons';
import {
  addOutline,
  chevronDownOutline,
  chevronUpOutline,
  informationCircleOutline,
  syncOutline,
} from 'ionicons/icons';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { WellnessService } from '../../../common/wellness/wellness.service';
import { LoadedList } from '../../core/async/loaded-list';
import { calendarDay, Clock } from '../../core/clock';
import { errorPopup } from '../../core/dialogs/error-popup';
import { ScreenWork } from '../../core/dialogs/screen-work';
import { listen } from '../../core/event-bus';
import { FrameEnd, FrameTitle } from '../../core/frame/title-bar';
import { LongList } from '../../core/widgets/long-list';
import { NameChooser } from '../../core/widgets/name-chooser/name-chooser';
import { NotLoaded } from '../../core/widgets/not-loaded';
import { PersonPhoto } from '../../domain/employees/person-photo';
import { WellnessDataService } from './wellness-data.service';
import { countsOf, staffFrom, type StaffWellness } from './wellness-staff';

addIcons({
  addOutline,
  chevronDownOutline,
  chevronUpOutline,
  informationCircleOutline,
  syncOutline,
});

/** The outlet's wellness checks of today, and who has not been checked. */
@Component({
  selector: 'wellness-dashboard',
  imports: [
    FrameEnd,
    FrameTitle,
    IonBadge,
    IonButton,
    IonContent,
    IonIcon,
    IonItem,
    IonLabel,
    IonList,
    LongList,
    NameChooser,
    NotLoaded,
    PersonPhoto,
  ],
  providers: [ScreenWork],
  templateUrl: './wellness-dashboard.view.html',
  styleUrl: './wellness-dashboard.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class WellnessDashboardController {
  private readonly data = inject(WellnessDataService);
  private readonly client = inject(WellnessService);
  private readonly storage = inject(LocalStorageService);
  private readonly clock = inject(Clock);
  private readonly states = inject(StateService);
  private readonly work = inject(ScreenWork);

  protected readonly employees = new LoadedList<StaffWellness>();
  /**
   * Before the first load there are no entries, and an empty list stands in for them.
   */
  protected readonly counts = computed(() => countsOf(this.employees.entries() ?? []));
  /**
   * A member who is clocked in and has a check belongs to neither section. One who is not clocked
   * in is in the second, with or without checks: a badge of 2 is shown there.
   */
  protected readonly sections = computed(() => {
    const staff = this.employees.entries() ?? [];
    return [
      {
        title: 'Employees clocked in without Wellness Check',
        none: 'There are currently no employees clocked in without Wellness Check.',
        staff: staff.filter(({ hasClockedIn, badge }) => hasClockedIn && !badge),
        showsChecks: false,
      },
      {
        title: 'Employees not clocked in yet',
        none: 'All employees are clocked in.',
        staff: staff.filter(({ hasClockedIn }) => !hasClockedIn),
        showsChecks: true,
      },
    ];
  });
  /**
   * Holds the titles of the open sections, which therefore have to differ from each other.
   */
  protected readonly expanded = signal<readonly string[]>([]);
  protected readonly isChoosing = signal(false);
  /** Photos are fetched anew with each load. */
  protected readonly loadTime = signal(0);

  constructor() {
    listen('companyChanged', () => void this.loadEmployeesList());
    listen('app-resume-event', () => {
      // Until a load has succeeded the time is 0, a day in the distant past, so waking the device
      // tries again.
      const isOfToday = calendarDay(new Date(this.loadTime())) === this.clock.today();
      if (!isOfToday) void this.loadEmployeesList();
    });
    void this.loadEmployeesList();
  }

  protected async loadEmployeesList(): Promise<void> {
    // Read anew at each load, as the outlet may have changed since the last one.
    const outletId = this.storage.get('currentCompanyId') ?? '';
    // Both requests run side by side under one cover, but the first outcome alone decides about
    // the popup. Why there are no questions is told later, when somebody is chosen.
    const [isLoaded] = await this.work.cover(() =>
      Promise.all([
        this.employees.load(outletId, () => this.loadStaff(outletId)),
        this.data.loadQuestions(outletId),
      ]),
    );
    if (!isLoaded) this.work.say(errorPopup('Could not load employees for this outlet!'));
  }

  protected toggle(title: string): void {
    // Builds a new array each time, since a signal does not notice a change inside the old one.
    this.expanded.update((titles) =>
      titles.includes(title) ? titles.filter((other) => other !== title) : [...titles, title],
    );
  }

  protected goToUserWellness(member: StaffWellness): void {
    // Set before the navigation, because the questionnaire reads the person once, as it is
    // created.
    this.data.set(member);
    if (this.data.getQuestions()) void this.states.go('tab.user-wellness');
    else this.work.say(this.data.whyNoQuestions());
  }

  private async loadStaff(outletId: string): Promise<StaffWellness[]> {
    const staff = staffFrom(await this.client.outletClockStatusWithWellnessCheckToday(outletId));
    // Reached after the answer has come. A failed load keeps the former time, so the next wake on
    // a later day still fetches.
    this.loadTime.set(this.clock.now());
    return staff;
  }
}

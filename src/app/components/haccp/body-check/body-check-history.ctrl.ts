import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItemDivider } from '@ionic/angular/ion-item-divider';
import { IonList } from '@ionic/angular/ion-list';
import { addIcons } from 'ionicons';
import { searchOutline, timeOutline } from 'ionicons/icons';
import { UserLocaleDatePipe } from '../../../core/format/display.pipes';
import { FrameEnd, FrameTitle } from '../../../core/frame/title-bar';
import { AfterEnter } from '../../../core/navigation/after-enter';
import { CURRENT_SCREEN } from '../../../core/navigation/current-screen';
import type { ScreenMoments } from '../../../core/navigation/screen-state';
import { matching } from '../../../core/search/matching';
import type { BodyCheck } from '../../../core/stores/body-check-sql.service';
import { isTrue, numberIn } from '../../../core/stores/rows';
import { SearchBar } from '../../../core/widgets/search-bar/search-bar';
import { CheckRow } from '../check-row';
import { ListSearch } from '../list-search';
import { HaccpBodyCheckService } from './haccp-body-check.service';

addIcons({ searchOutline, timeOutline });

/** The body temperatures of one person, or of all customers, taken on this device. */
@Component({
  selector: 'body-check-history',
  imports: [
    CheckRow,
    FrameEnd,
    FrameTitle,
    IonButton,
    IonContent,
    IonIcon,
    IonItemDivider,
    IonList,
    SearchBar,
    UserLocaleDatePipe,
  ],
  templateUrl: './body-check-history.view.html',
  styleUrls: ['./body-check-list.css', './body-check-history.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HaccpBodyCheckHistoryCtrl implements ScreenMoments {
  private readonly sideMenu = inject(AfterEnter);
  private readonly person = inject(CURRENT_SCREEN).params as {
    employeeId: string | null;
    employeeName: string | null;
  };

  protected readonly employeeName = this.person.employeeName;
  protected readonly search = new ListSearch();
  protected readonly checkHistory = signal<readonly BodyCheck[]>([]);
  protected readonly found = computed(() => matching(this.checkHistory(), this.search.text()));

  protected readonly isTrue = isTrue;
  protected readonly numberIn = numberIn;

  constructor() {
    // Unreadable, they stay out.
    inject(HaccpBodyCheckService)
      .getEmployeeBodyChecks(this.person.employeeId ?? '')
      .then(
        (checks) => this.checkHistory.set(checks),
        () => undefined,
      );
  }

  afterEnter(): void {
    this.sideMenu.getSideMenuConfig();
  }
}

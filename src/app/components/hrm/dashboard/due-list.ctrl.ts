/*
 * Shows the title and the column headings of a list that has no rows, for both appraisals and
 * permits. Which of the two it is follows from the state that opened the screen: its name selects
 * the headings and its title goes into the title bar. The back button leads to the staff
 * dashboard.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { StateService } from '@uirouter/core';
import { addIcons } from 'ionicons';
import { arrowBackOutline } from 'ionicons/icons';
import { FrameStart, FrameTitle } from '../../../core/frame/title-bar';
import { CURRENT_SCREEN } from '../../../core/navigation/current-screen';
import { LocalizationTranslatePipe } from '../../../core/vocabulary/localization-translate.pipe';

// The template names the icon "arrow-back-outline"; ion-icon finds it by that name only once it is
// registered.
addIcons({ arrowBackOutline });

/**
 * The keys are state names. A further state that uses this screen needs an entry here, or its
 * table has no headings.
 */
const COLUMNS: Record<string, string[]> = {
  'tab.appraisals': ['Name', 'Date', 'Next Appraisal'],
  'tab.permits': ['Outlet', 'Name', 'Expiration'],
};

/** What the dashboard counts for the month. The service has no list of either yet. */
@Component({
  selector: 'due-list',
  imports: [FrameStart, FrameTitle, IonButton, IonContent, IonIcon, LocalizationTranslatePipe],
  template: `
    <ng-container *frameTitle>{{ title }}</ng-container>
    <ion-button *frameStart aria-label="Back" (click)="goToHRMDashboard()">
      <ion-icon slot="icon-only" name="arrow-back-outline" aria-hidden="true" />
    </ion-button>
    <ion-content>
      <div class="column">
        <table>
          <thead>
            <tr>
              @for (column of columns; track column) {
                <th scope="col">{{ column | localizationTranslate: 'sentence' }}</th>
              }
            </tr>
          </thead>
        </table>
        <p class="empty-note">Nothing to show</p>
      </div>
    </ion-content>
  `,
  styles: `
    th {
      width: 33%;
      padding: var(--space-3) var(--space-2);
      text-align: start;
      border-bottom: 1px solid var(--line);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DueListCtrl {
  /**
   * Has to stand before title and columns, whose initializers read it.
   */
  private readonly state = inject(CURRENT_SCREEN).state;
  private readonly states = inject(StateService);

  protected readonly title = this.state.title;
  protected readonly columns = COLUMNS[this.state.name];

  protected goToHRMDashboard(): void {
    // Replaces the current history entry, so that going back from the dashboard does not lead to
    // this list again.
    void this.states.go('tab.hrm-dashboard', {}, { location: 'replace' });
  }
}

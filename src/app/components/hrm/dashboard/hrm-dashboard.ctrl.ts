/*
 * Shows the tiles of the staff area and the number of the person's own absence requests. The tiles
 * follow the navigation service's signal, while the number is fetched anew each time beforeEnter
 * is called. Both outcomes of the fetch end the loading display, but only a success changes the
 * number.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { StateService } from '@uirouter/core';
import { AbsenceService } from '../../../../common/hrm/absence.service';
import { LocalStorageService } from '../../../../common/storage/local-storage.service';
import { Dialogs } from '../../../core/dialogs/dialogs';
import { FrameTitle } from '../../../core/frame/title-bar';
import { NavigationService } from '../../../core/menu/navigation.service';
import { AppLinks } from '../../../core/navigation/app-link';
import type { ScreenMoments } from '../../../core/navigation/screen-state';
import { ActionTiles } from '../../../core/widgets/action-tiles/action-tiles';

/** The start screen of the staff area. */
@Component({
  selector: 'hrm-dashboard',
  imports: [ActionTiles, FrameTitle, IonContent],
  templateUrl: './hrm-dashboard.view.html',
  styleUrl: './hrm-dashboard.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HrmDashboardCtrl implements ScreenMoments {
  private readonly absences = inject(AbsenceService);
  private readonly navigation = inject(NavigationService);
  private readonly storage = inject(LocalStorageService);
  private readonly dialogs = inject(Dialogs);
  private readonly links = inject(AppLinks);
  private readonly states = inject(StateService);

  /**
   * No rows are shown as long as the navigation has none to give.
   */
  protected readonly rows = computed(() => this.navigation.hrmNav() ?? []);
  /** The person's own, in every state; null until they could be counted. */
  protected readonly absenceRequests = signal<number | null>(null);

  beforeEnter(): void {
    // Nobody waits for the count: the screen can be entered at once, and a failed request is
    // caught inside.
    void this.fetchAbsenceRequestCount();
  }

  /** Those of the whole outlet. */
  protected openRequests(): void {
    this.links.open('tab.staffRequests');
  }

  /**
   * Expects the name of a state, not a URL.
   */
  protected open(screen: string): void {
    void this.states.go(screen);
  }

  private async fetchAbsenceRequestCount(): Promise<void> {
    const personId = this.storage.get('currentPersonId') ?? '';
    const hideLoading = this.dialogs.showLoading();
    try {
      // Both lists are needed for a true total. If either request fails, the whole step rejects
      // and the set below is skipped.
      const requests = await Promise.all([
        this.absences.getPersonRequests(personId, 'upcoming'),
        this.absences.getPersonRequests(personId, 'past'),
      ]);
      // Joins the two lists before counting: two upcoming and one past give 3.
      this.absenceRequests.set(requests.flat().length);
    } catch {
      // The last known number stays.
    } finally {
      // Runs after a failure too; otherwise the loading display would stay.
      hideLoading();
    }
  }
}

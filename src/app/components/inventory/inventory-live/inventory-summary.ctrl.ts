/*
 * Lists the latest results and opens the overview of the row that is chosen. The table gets an
 * empty array until the results are known. The note about missing results asks for a known length
 * of 0 instead, so it stays hidden while loading and after a failure, when the signal is null.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { StateService } from '@uirouter/core';
import type { CountResult } from '../../../../common/inventory/count-records';
import { FrameTitle } from '../../../core/frame/title-bar';
import { latestResults } from './latest-results';
import { ResultsTable } from './results-table';

/** What the latest counts of the corporate's outlets come to. */
@Component({
  selector: 'inventory-summary',
  imports: [FrameTitle, IonContent, ResultsTable],
  template: `
    <ng-container *frameTitle>Latest Results</ng-container>
    <ion-content>
      <div class="column">
        <results-table [results]="results() ?? []" (chosen)="openOverview($event)" />
        @if (results()?.length === 0) {
          <p class="empty-note">There are no count results yet</p>
        }
      </div>
    </ion-content>
  `,
  styleUrl: '../../../core/widgets/figures.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InventorySummaryCtrl {
  private readonly states = inject(StateService);
  protected readonly results = latestResults();

  protected openOverview(result: CountResult): void {
    // Only the id is handed on; the overview reads the results for itself and finds the row by it.
    const id = result['stock-take-summary-id'];
    void this.states.go('tab.inventory-result-overview', { id });
  }
}

/*
 * Shows the one result whose id stands in the screen's parameters, by reading the latest results
 * again and filtering them by that id. The table draws the row, and a list below it repeats the
 * amounts. Choosing the row leads back to all the results.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { StateService } from '@uirouter/core';
import { FrameTitle } from '../../../core/frame/title-bar';
import { CURRENT_SCREEN } from '../../../core/navigation/current-screen';
import { latestResults } from './latest-results';
import { ResultsTable } from './results-table';

/** One outlet's result, with the amounts that its row leaves out on a narrow screen. */
@Component({
  selector: 'inventory-overview',
  imports: [FrameTitle, IonContent, ResultsTable],
  template: `
    <ng-container *frameTitle>Overview</ng-container>
    <ion-content>
      <div class="column">
        <results-table [results]="results()" (chosen)="openLatest()" />
        @for (result of results(); track $index) {
          <dl class="narrow">
            <dt>Gross Profit</dt>
            <dd class="figure">{{ result.grossProfit }}</dd>
            <dt>Net Sales</dt>
            <dd class="figure">{{ result.netSales }}</dd>
            <dt>Purchases</dt>
            <dd class="figure">{{ result.purchases }}</dd>
            <dt>Close Value</dt>
            <dd class="figure">{{ result.closeValue }}</dd>
          </dl>
        }
      </div>
    </ion-content>
  `,
  styleUrl: '../../../core/widgets/figures.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InventoryOverviewCtrl {
  private readonly states = inject(StateService);
  private readonly summaryId = inject(CURRENT_SCREEN).params['id'];
  /**
   * Has to run while the fields are initialized, because latestResults injects its services.
   */
  private readonly latest = latestResults();

  /**
   * Gives an empty array both while the results are unknown and when no row has the id, so the
   * table is then empty and no amounts follow. The comparison is strict: an id has to match in
   * type as well as in value.
   */
  protected readonly results = computed(() =>
    (this.latest() ?? []).filter((row) => row['stock-take-summary-id'] === this.summaryId),
  );

  protected openLatest(): void {
    void this.states.go('tab.latest');
  }
}

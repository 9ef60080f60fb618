import {
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  inject,
  signal,
} from '@angular/core';
import { FigureChart } from '../../app/core/widgets/chart/figure-chart';
import { FETCH } from '../../common/http/server-http';
import { type GrossProfitTable, grossProfitFigures, NO_PERIODS } from './gross-profit-table';
import { OutletFilterService } from './outlet-filter.service';

/** The gross profit of each period beside what it should have been. The figures come with the app. */
@Component({
  selector: 'gross-profit-graph',
  imports: [FigureChart],
  template: `
    <h2>Gross Profit - Theoretical vs Actual by period</h2>
    @if (figures(); as figures) {
      <figure-chart id="grossProfitGraph" [figures]="figures" />
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class GPController {
  private readonly fetch = inject(FETCH);
  private readonly filter = inject(OutletFilterService);
  /** Null until the file has answered. */
  private readonly table = signal<GrossProfitTable | null>(null);

  protected readonly figures = computed(() => {
    const table = this.table();
    return table && grossProfitFigures(table, this.filter.selectedFilterOption()?.display);
  });

  constructor() {
    effect(() => {
      if (this.filter.allowedCompanies().length) void this.loadTable();
    });
  }

  private async loadTable(): Promise<void> {
    const answer = await this.fetch('gp_act_theo.data').catch(() => null);
    // In place of a file that is missing, a server may send the start page.
    const table =
      answer?.ok && ((await answer.json().catch(() => null)) as GrossProfitTable | null);
    this.table.set(table || NO_PERIODS);
  }
}

/*
 * Draws the given results as a table and emits the one whose row is clicked; it neither loads nor
 * navigates. The results pass through longList, and the rows that it returns are the ones drawn.
 * They are tracked by summary id, which therefore has to be unique within the list. The button in
 * the first cell has no handler of its own: its click bubbles up to the row, so the keyboard can
 * choose a row too.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import type { CountResult } from '../../../../common/inventory/count-records';
import { LocalizationTranslatePipe } from '../../../core/vocabulary/localization-translate.pipe';
import { LongList } from '../../../core/widgets/long-list';

/** What the outlets' latest counts come to; narrow screens leave out the amounts. */
@Component({
  selector: 'results-table',
  imports: [LocalizationTranslatePipe, LongList],
  template: `
    <table>
      <thead>
        <tr>
          <th>{{ 'OUTLET' | localizationTranslate }}</th>
          <th>From</th>
          <th>To</th>
          <th class="figure">GP%</th>
          <th class="figure wide">Gross Profit</th>
          <th class="figure wide">Net Sales</th>
          <th class="figure wide">Purchases</th>
          <th class="figure wide">Close Value</th>
        </tr>
      </thead>
      <tbody [longList]="results()" #near="longList">
        @for (result of near.rows(); track result['stock-take-summary-id']) {
          <tr (click)="chosen.emit(result)">
            <td>
              <button type="button">{{ result.companyName }}</button>
            </td>
            <td>{{ result.periodStartDate }}</td>
            <td>{{ result.periodEndDate }}</td>
            <td class="figure">{{ result.grossProfitPercent }}</td>
            <td class="figure wide">{{ result.grossProfit }}</td>
            <td class="figure wide">{{ result.netSales }}</td>
            <td class="figure wide">{{ result.purchases }}</td>
            <td class="figure wide">{{ result.closeValue }}</td>
          </tr>
        }
      </tbody>
    </table>
  `,
  styleUrl: '../../../core/widgets/figures.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ResultsTable {
  /**
   * Takes no null, so a parent that is still waiting for its results passes an empty array.
   */
  readonly results = input.required<readonly CountResult[]>();
  /**
   * Carries the whole record: the summary takes the id from it, while the overview ignores it.
   */
  readonly chosen = output<CountResult>();
}

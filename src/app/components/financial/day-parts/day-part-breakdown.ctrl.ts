import { DecimalPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { StateService } from '@uirouter/core';
import { FrameTitle } from '../../../core/frame/title-bar';
import { CURRENT_SCREEN } from '../../../core/navigation/current-screen';
import { LoadState } from '../../../core/widgets/loading/load-state';
import { DAY_PART_HOURS, getTotal, inColumns, withoutTax } from './day-part-columns';
import { DayPartReport } from './day-part-report';
import { inOrderOf } from '../../../core/format/in-order-of';

/** An outlet's sales of a day by category and part of the day, without tax. */
@Component({
  selector: 'day-part-breakdown',
  imports: [DecimalPipe, FrameTitle, IonContent, LoadState],
  templateUrl: './day-part-breakdown.view.html',
  styleUrls: ['../../../core/widgets/figures.css', './day-parts.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LiveSalesDetailCtrl {
  private readonly states = inject(StateService);
  private readonly params = inject(CURRENT_SCREEN).params as { id: string; date: string };

  protected readonly report = new DayPartReport(this.params.id, this.params.date);
  protected readonly rows = computed(() => {
    const rows = this.report.rows.entries();
    return rows && inColumns(rows.toSorted(inOrderOf(({ description }) => description)));
  });
  protected readonly hours = DAY_PART_HOURS;
  protected readonly withoutTax = withoutTax;
  protected readonly getTotal = getTotal;

  protected openCategory(id: string | null | undefined): void {
    const { id: companyId, date } = this.params;
    void this.states.go('tab.dayPartBreakdownDetail', { companyId, date, id });
  }
}

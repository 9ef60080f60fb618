import { DecimalPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { StateService } from '@uirouter/core';
import { MomentFormatPipe } from '../../../../core/format/display.pipes';
import { FrameTitle } from '../../../../core/frame/title-bar';
import { LocalizationTranslatePipe } from '../../../../core/vocabulary/localization-translate.pipe';
import { ChoiceField } from '../../../../core/widgets/fields/choice-field';
import { LoadState } from '../../../../core/widgets/loading/load-state';
import { ZunLoading } from '../../../../core/widgets/loading/zun-loading';
import { countDiscounts } from '../../../../domain/sales/check-sums';
import { OutletDay } from '../../outlet-day';
import { ChangeMark } from '../change-mark';
import { DayHeading } from '../day-heading';
import { forEachDay } from '../for-each-day';
import { comparedTotals, dayTotals } from './day-totals';
import { inOrderOf } from '../../../../core/format/in-order-of';

/** The day of an outlet at a glance. Each tile opens what lies behind it. */
@Component({
  selector: 'outlet-day-overview',
  imports: [
    ChangeMark,
    ChoiceField,
    DayHeading,
    DecimalPipe,
    FrameTitle,
    IonContent,
    LoadState,
    LocalizationTranslatePipe,
    MomentFormatPipe,
    ZunLoading,
  ],
  templateUrl: './outlet-day-overview.view.html',
  styleUrl: './outlet-day-overview.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OutletDayOverviewCtrl {
  private readonly states = inject(StateService);
  protected readonly day = inject(OutletDay);

  protected readonly comparisons = this.day.comparisonOptions.toSorted(
    inOrderOf(({ display }) => display),
  );
  protected readonly isLoading = computed(
    () => this.day.salesAndWagesForDate.loading() && !this.totals(),
  );
  protected readonly totals = computed(() => {
    const figures = this.day.figures();
    return figures && dayTotals(figures);
  });
  protected readonly compared = computed(() => {
    const [totals, comparison] = [this.totals(), this.day.comparison()];
    return totals && comparison && comparedTotals(totals, comparison);
  });
  protected readonly discounts = computed(() => {
    const discounts = this.day.discountsData.entries();
    return discounts && countDiscounts(discounts);
  });
  protected readonly digits = computed(
    () => `1.${this.day.decimalPlaces()}-${this.day.decimalPlaces()}`,
  );

  constructor() {
    forEachDay(() => this.loadChecks());
  }

  /** Who has no connection taps once, not for each part. */
  protected reload(): void {
    this.day.moveTo();
    this.loadChecks();
  }

  protected compareWith(code: string): void {
    this.day.nextComparison(this.comparisons.find((option) => option.code === code)!);
  }

  protected open(state: string): void {
    void this.states.go(state);
  }

  private loadChecks(): void {
    void this.day.loadCheckSummary();
    void this.day.getDiscountsData();
  }
}

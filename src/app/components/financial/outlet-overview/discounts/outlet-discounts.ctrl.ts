import { DecimalPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import type { Discount } from '../../../../../common/sales/sales-report-records';
import { FrameEnd, FrameTitle } from '../../../../core/frame/title-bar';
import { LoadState } from '../../../../core/widgets/loading/load-state';
import { ListSearch } from '../../../../core/widgets/search-bar/list-search';
import { matching } from '../../../../core/widgets/search-bar/matching';
import { SearchBar } from '../../../../core/widgets/search-bar/search-bar';
import { SearchButton } from '../../../../core/widgets/search-bar/search-button';
import { COUNTED_DISCOUNTS } from '../../../../domain/sales/check-sums';
import { OutletDay } from '../../outlet-day';
import { AdjustmentBadge } from '../adjustment-badge';
import { DayHeading } from '../day-heading';
import { forEachDay } from '../for-each-day';
import { ListOrder } from '../list-order';
import { SortHeading } from '../sort-heading';

/** What was taken off the prices on the day. */
@Component({
  selector: 'outlet-discounts',
  imports: [
    AdjustmentBadge,
    DayHeading,
    DecimalPipe,
    FrameEnd,
    FrameTitle,
    IonContent,
    LoadState,
    SortHeading,
    SearchBar,
    SearchButton,
  ],
  templateUrl: './outlet-discounts.view.html',
  styleUrl: '../../../../core/widgets/figures.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OutletDiscountsCtrl {
  protected readonly day = inject(OutletDay);

  protected readonly search = new ListSearch('Filter Discounts', true);
  protected readonly order = new ListOrder<Discount>('compName');
  protected readonly discounts = computed(() => {
    const discounts = this.day.discountsData.entries();
    return discounts && this.order.sorted(matching(discounts, this.search.text()));
  });

  constructor() {
    forEachDay(() => void this.day.getDiscountsData());
  }

  /** What the overview does not count stays grey. */
  protected colourOf(type: string): string {
    return COUNTED_DISCOUNTS.includes(type) ? type : '';
  }
}

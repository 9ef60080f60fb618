import { DecimalPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import type { CategorySales } from '../../../../../common/sales/sales-report-records';
import { FrameEnd, FrameTitle } from '../../../../core/frame/title-bar';
import { WindowSize } from '../../../../core/frame/window-size';
import { LocalizationTranslatePipe } from '../../../../core/vocabulary/localization-translate.pipe';
import { LoadState } from '../../../../core/widgets/loading/load-state';
import { ListSearch } from '../../../../core/widgets/search-bar/list-search';
import { matching } from '../../../../core/widgets/search-bar/matching';
import { SearchBar } from '../../../../core/widgets/search-bar/search-bar';
import { SearchButton } from '../../../../core/widgets/search-bar/search-button';
import { getCategoryTotalNet, getCategoryTotalQty } from '../../../../domain/sales/check-sums';
import { OutletDay } from '../../outlet-day';
import { DayHeading } from '../day-heading';
import { forEachDay } from '../for-each-day';
import { ListOrder } from '../list-order';
import { SortHeading } from '../sort-heading';

/** What was sold on the day, by category. */
@Component({
  selector: 'outlet-sales',
  imports: [
    DayHeading,
    DecimalPipe,
    FrameEnd,
    FrameTitle,
    IonContent,
    LoadState,
    LocalizationTranslatePipe,
    SortHeading,
    SearchBar,
    SearchButton,
  ],
  templateUrl: './outlet-sales.view.html',
  styleUrl: '../../../../core/widgets/figures.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OutletSalesCtrl {
  protected readonly day = inject(OutletDay);
  protected readonly isPortrait = inject(WindowSize).isPortrait;

  protected readonly search = new ListSearch('Filter Category', true);
  protected readonly order = new ListOrder<CategorySales>('netSales');
  protected readonly categories = computed(() => {
    const all = this.day.salesDataByCategory.entries();
    return all && this.order.sorted(matching(all, this.search.text()));
  });
  /** Of every category, whatever is searched for. */
  protected readonly totals = computed(() => {
    const all = this.day.salesDataByCategory.entries() ?? [];
    return { quantity: getCategoryTotalQty(all), net: getCategoryTotalNet(all) };
  });

  constructor() {
    forEachDay(() => void this.day.getSalesByCategory());
  }
}

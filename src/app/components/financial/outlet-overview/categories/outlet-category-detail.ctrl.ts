import { DecimalPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { FrameTitle } from '../../../../core/frame/title-bar';
import { LoadState } from '../../../../core/widgets/loading/load-state';
import { LongList } from '../../../../core/widgets/long-list';
import { getCategoryItemsQty, getCategoryItemsTotal } from '../../../../domain/sales/check-sums';
import { OutletDay } from '../../outlet-day';
import { DayHeading } from '../day-heading';
import { forEachDay } from '../for-each-day';
import { inOrderOf } from '../../../../core/format/in-order-of';

/** What was sold of the day's chosen category. */
@Component({
  selector: 'outlet-category-detail',
  imports: [DayHeading, DecimalPipe, FrameTitle, IonContent, LoadState, LongList],
  templateUrl: './outlet-category-detail.view.html',
  styleUrls: ['../../../../core/widgets/figures.css', './outlet-category-detail.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OutletCategoryDetailCtrl {
  protected readonly day = inject(OutletDay);

  protected readonly items = computed(() =>
    this.day.categorySalesDetails.entries()?.toSorted(inOrderOf(({ description }) => description)),
  );
  protected readonly getCategoryItemsQty = getCategoryItemsQty;
  protected readonly getCategoryItemsTotal = getCategoryItemsTotal;

  constructor() {
    forEachDay(() => this.load());
  }

  protected load(): void {
    const category = this.day.category();
    if (category) void this.day.getCategoryDetails(category);
  }
}

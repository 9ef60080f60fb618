import { DecimalPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { StateService } from '@uirouter/core';
import type { Check } from '../../../../../common/sales/check-records';
import { FrameEnd, FrameTitle } from '../../../../core/frame/title-bar';
import { LoadState } from '../../../../core/widgets/loading/load-state';
import { LongList } from '../../../../core/widgets/long-list';
import { ListSearch } from '../../../../core/widgets/search-bar/list-search';
import { matching } from '../../../../core/widgets/search-bar/matching';
import { SearchBar } from '../../../../core/widgets/search-bar/search-bar';
import { SearchButton } from '../../../../core/widgets/search-bar/search-button';
import { getTotalChecksNetSales } from '../../../../domain/sales/check-sums';
import { OutletDay } from '../../outlet-day';
import { AdjustmentBadge } from '../adjustment-badge';
import { DayHeading } from '../day-heading';
import { forEachDay } from '../for-each-day';
import { ListOrder } from '../list-order';
import { SortHeading } from '../sort-heading';

/** The closed checks of the day. A tap on one opens it. */
@Component({
  selector: 'outlet-checks',
  imports: [
    AdjustmentBadge,
    DayHeading,
    DecimalPipe,
    FrameEnd,
    FrameTitle,
    IonContent,
    LoadState,
    LongList,
    SortHeading,
    SearchBar,
    SearchButton,
  ],
  templateUrl: './outlet-checks.view.html',
  styleUrls: ['../../../../core/widgets/figures.css', './outlet-checks.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OutletChecksCtrl {
  private readonly states = inject(StateService);
  protected readonly day = inject(OutletDay);

  protected readonly search = new ListSearch('Filter Checks', true);
  protected readonly order = new ListOrder<Check>('checkNumber', { staffName: 'staffNumber' });
  protected readonly checks = computed(() => {
    const all = this.day.checksData.entries();
    return all && this.order.sorted(matching(all, this.search.text()));
  });
  /** Of every check, whatever is searched for. */
  protected readonly total = computed(() =>
    getTotalChecksNetSales(this.day.checksData.entries() ?? []),
  );

  constructor() {
    forEachDay(() => void this.day.loadChecksData());
  }

  protected loadCheckDetails(check: Check): void {
    this.day.check.set(check);
    void this.states.go('tab.outletCheckDetail');
  }
}

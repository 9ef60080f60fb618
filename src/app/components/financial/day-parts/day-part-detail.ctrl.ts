import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { FrameTitle } from '../../../core/frame/title-bar';
import { CURRENT_SCREEN } from '../../../core/navigation/current-screen';
import { LoadState } from '../../../core/widgets/loading/load-state';
import { LongList } from '../../../core/widgets/long-list';
import { matching } from '../../../core/widgets/search-bar/matching';
import { DAY_PART_HOURS, inColumns } from './day-part-columns';
import { DayPartReport } from './day-part-report';

/** The products of one category by part of the day, tax included. */
@Component({
  selector: 'day-part-detail',
  imports: [FrameTitle, IonContent, IonSearchbar, LoadState, LongList],
  templateUrl: './day-part-detail.view.html',
  styleUrls: ['../../../core/widgets/figures.css', './day-parts.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DayPartDetailCtrl {
  private readonly params = inject(CURRENT_SCREEN).params as Record<string, string>;

  protected readonly report = new DayPartReport(
    this.params['companyId'],
    this.params['date'],
    this.params['id'],
  );
  protected readonly text = signal('');
  protected readonly rows = computed(() => {
    const rows = this.report.rows.entries();
    return rows && matching(inColumns(rows), this.text());
  });
  protected readonly hours = DAY_PART_HOURS;
}

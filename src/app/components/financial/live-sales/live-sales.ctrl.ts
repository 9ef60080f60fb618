import { DecimalPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { StateService } from '@uirouter/core';
import { addIcons } from 'ionicons';
import { chevronForward, informationCircleOutline } from 'ionicons/icons';
import { LatestRun } from '../../../core/async/latest-run';
import { Dialogs } from '../../../core/dialogs/dialogs';
import { listen } from '../../../core/event-bus';
import { MomentFormatPipe } from '../../../core/format/display.pipes';
import { FrameEnd, FrameTitle } from '../../../core/frame/title-bar';
import { WindowSize } from '../../../core/frame/window-size';
import { NavigationHistory } from '../../../core/navigation/navigation-history';
import type { ScreenMoments } from '../../../core/navigation/screen-state';
import { LocalizationTranslatePipe } from '../../../core/vocabulary/localization-translate.pipe';
import { LoadingImage } from '../../../core/widgets/loading/loading-image';
import { LongList } from '../../../core/widgets/long-list';
import { NotLoaded } from '../../../core/widgets/not-loaded';
import { ListSearch } from '../../../core/widgets/search-bar/list-search';
import { matching } from '../../../core/widgets/search-bar/matching';
import { SearchBar } from '../../../core/widgets/search-bar/search-bar';
import { SearchButton } from '../../../core/widgets/search-bar/search-button';
import { OutletDay } from '../outlet-day';
import { LiveSalesFeed } from './live-sales-feed';
import { type OutletRow, totalsOf } from './outlet-sales';

const DRILL_DOWN = 'tab.outletOverview';
/** The browser can return from each of the screens behind an outlet in one step. */
const BEHIND_OUTLET =
  /^tab\.outlet(Overview|Hourly|Staff|Discounts|Checks|CheckDetail|Sales|CategoryDetail)$/;
const REFRESH_TIME = 1500;

addIcons({ chevronForward, informationCircleOutline });

/** What every outlet has taken today. A tap on one opens the day behind its figures. */
@Component({
  selector: 'live-sales',
  imports: [
    DecimalPipe,
    FrameEnd,
    FrameTitle,
    IonContent,
    IonIcon,
    IonRefresher,
    IonRefresherContent,
    IonSpinner,
    LoadingImage,
    LocalizationTranslatePipe,
    LongList,
    MomentFormatPipe,
    NotLoaded,
    SearchBar,
    SearchButton,
  ],
  providers: [LiveSalesFeed],
  templateUrl: './live-sales.view.html',
  styleUrls: ['../../../core/widgets/figures.css', './live-sales.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LiveSalesCtrl implements ScreenMoments {
  private readonly day = inject(OutletDay);
  private readonly states = inject(StateService);
  private readonly history = inject(NavigationHistory);
  private readonly dialogs = inject(Dialogs);
  private readonly taps = new LatestRun();

  protected readonly feed = inject(LiveSalesFeed);
  protected readonly isPortrait = inject(WindowSize).isPortrait;
  protected readonly search = new ListSearch('Filter Outlets', true);
  /** The outlet that was tapped, until its day is there. */
  protected readonly opening = signal<OutletRow | null>(null);

  protected readonly rows = computed(() => {
    const rows = this.feed.rows();
    return rows && matching(rows, this.search.text(), { excludes: true });
  });
  protected readonly totals = computed(() => {
    const rows = this.rows();
    return rows && totalsOf(rows);
  });
  protected readonly totalLines = computed(() => {
    const totals = this.totals();
    return [
      { name: 'Total Net Sales', amount: totals?.net },
      { name: 'Total Tax', amount: totals?.tax },
      { name: 'Total Discounts', amount: totals?.discounts },
      { name: 'Total Gross Sales', amount: totals?.gross },
    ];
  });

  constructor() {
    listen('app-resume-event', () => this.keepUp());
  }

  afterEnter(): void {
    // The history learns of a screen after it has been placed.
    if (!BEHIND_OUTLET.test(this.history.previousState())) {
      this.search.clear();
      this.feed.clear();
    }
    this.keepUp();
  }

  left(): void {
    this.taps.cancel();
    this.opening.set(null);
  }

  protected doRefresh(pulled: Event): void {
    this.feed.load();
    const refresher = pulled.target as HTMLIonRefresherElement;
    setTimeout(() => void refresher.complete(), REFRESH_TIME);
  }

  /** The last tap counts, and only while the list shows. */
  protected async loadData(outlet: OutletRow): Promise<void> {
    const isLatest = this.taps.start();
    this.opening.set(outlet);
    const load = await this.day.open(outlet.id, this.feed.date());
    if (!isLatest()) return;
    this.opening.set(null);
    if (load === 'loaded') void this.states.go(DRILL_DOWN);
    if (load === 'failed') {
      const text = `The sales of ${outlet.name} could not be loaded. Please try again.`;
      void this.dialogs.alert({ text });
    }
  }

  private keepUp(): void {
    if (!this.feed.isOfToday()) this.feed.load();
  }
}

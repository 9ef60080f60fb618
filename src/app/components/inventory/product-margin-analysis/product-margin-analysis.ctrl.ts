/*
 * Shows the figures of one product for each outlet, as a table that can be sorted. A product comes
 * from the name search or from the category tree, and loadProductById turns it into the analysis
 * signal. The rows, the columns and the arrow are computed from the signals, so setting one of
 * them is enough to renew the view. ProductTree and ScreenWork are provided here, so the tree
 * browser inside this screen shares the same tree, and its loads run under the same ScreenWork.
 */
import { DecimalPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { addIcons } from 'ionicons';
import { arrowDownOutline, arrowUpOutline, gitNetworkOutline, searchOutline } from 'ionicons/icons';
import {
  type ProductAnalysis,
  ProductMarginAnalysisService,
} from '../../../../common/inventory/product-margin-analysis.service';
import { LatestRun } from '../../../core/async/latest-run';
import { errorPopup } from '../../../core/dialogs/error-popup';
import { ScreenWork } from '../../../core/dialogs/screen-work';
import { PercentagePipe } from '../../../core/format/display.pipes';
import { FrameEnd, FrameTitle } from '../../../core/frame/title-bar';
import { LocalizationTranslatePipe } from '../../../core/vocabulary/localization-translate.pipe';
import { LongList } from '../../../core/widgets/long-list';
import { ChooseProduct } from './choose-product';
import { type MarginColumn, outletMargins, sortedMargins } from './outlet-margins';
import { ProductTree } from './product-tree';
import { SelectProductTree } from './select-product-tree';

addIcons({ arrowDownOutline, arrowUpOutline, gitNetworkOutline, searchOutline });

interface Column {
  /**
   * The outlet's name is no column of figures, so it is left out of the fields allowed here.
   */
  field: Exclude<MarginColumn, 'outletName'>;
  caption: string;
  isPercentage?: boolean;
}

/**
 * Stands first in both sets, so the price keeps its place when the columns change.
 */
const PRICE: Column = { field: 'sellingPrice', caption: 'Price' };
const COSTS: Column[] = [
  PRICE,
  { field: 'costPrice', caption: 'Cost' },
  { field: 'costPercent', caption: 'Cost %', isPercentage: true },
];
const MARGINS: Column[] = [
  PRICE,
  { field: 'margin', caption: 'Margin' },
  { field: 'marginPercent', caption: 'Margin %', isPercentage: true },
];

/** What a product costs, and what it earns in each outlet. */
@Component({
  selector: 'product-margin-analysis',
  imports: [
    ChooseProduct,
    DecimalPipe,
    FrameEnd,
    FrameTitle,
    IonButton,
    IonContent,
    IonIcon,
    IonItem,
    IonLabel,
    IonToggle,
    LocalizationTranslatePipe,
    LongList,
    PercentagePipe,
    SelectProductTree,
  ],
  providers: [ProductTree, ScreenWork],
  templateUrl: './product-margin-analysis.view.html',
  styleUrls: ['../../../core/widgets/figures.css', './product-margin-analysis.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductMarginAnalysisCtrl {
  private readonly client = inject(ProductMarginAnalysisService);
  private readonly work = inject(ScreenWork);
  /**
   * Numbers the reads of figures, so that a slow answer for an earlier product cannot replace a
   * later one.
   */
  private readonly reads = new LatestRun();

  private readonly tree = inject(ProductTree);
  protected readonly analysis = signal<ProductAnalysis | null>(null);
  protected readonly isBrowsing = signal(false);
  protected readonly isSearching = signal(false);
  protected readonly showsCosts = signal(true);
  protected readonly columns = computed(() => (this.showsCosts() ? COSTS : MARGINS));
  protected readonly sortColumn = signal<MarginColumn>('outletName');
  protected readonly isDescending = signal(false);
  /**
   * Sorts a fresh list of rows each time; the analysis keeps the order in which it came. Before
   * the first product it gives an empty list.
   */
  protected readonly outlets = computed(() => {
    const margins = outletMargins(this.analysis()?.productSellingMargins ?? []);
    return sortedMargins(margins, this.sortColumn(), this.isDescending());
  });

  protected readonly arrow = computed(() =>
    this.isDescending() ? 'arrow-up-outline' : 'arrow-down-outline',
  );

  /**
   * Loads the trees ahead of the first browsing; the tree's open loads them again if they are not
   * there by then.
   */
  constructor() {
    void this.tree.loadTrees();
  }

  /**
   * Opens the modal before the tree has loaded, so that the wait takes place inside it.
   */
  protected openModalTree(): void {
    this.isBrowsing.set(true);
    void this.tree.open();
  }

  /** A product without figures leaves those on screen that are there, under their own name. */
  protected async loadProductById({ id, description }: { id: string; description: string }) {
    // Closes the tree browser, whichever way the product was chosen; it has no effect after a
    // search.
    this.isBrowsing.set(false);
    const isLatest = this.reads.start();
    const analysis = await this.work
      .cover(() => this.client.getProductAnalysis(id))
      .catch(() => null);
    // Has to come before the messages too, or a late failure would speak of a product that was
    // left for another.
    if (!isLatest()) return;
    if (!analysis) {
      const text = `The figures of ${description} could not be loaded. Please try again.`;
      return this.work.say(errorPopup(text));
    }
    // An empty array still counts as figures and replaces those on screen; only a missing one
    // leads to the message.
    if (Array.isArray(analysis.productSellingMargins)) return this.analysis.set(analysis);
    this.work.say(errorPopup(`There are no figures for ${description}.`));
  }

  /** Each tap turns the direction, one on another column too. */
  protected sortBy(column: MarginColumn): void {
    // From names ascending, a tap on Price sorts by price descending, and a tap on Cost after that
    // by cost ascending.
    this.sortColumn.set(column);
    this.isDescending.update((isDescending) => !isDescending);
  }

  /** The list's direction, at the heading of its column alone. */
  protected sortOf(column: MarginColumn): 'ascending' | 'descending' | null {
    // Null for the other columns, so that one heading at most carries a direction.
    if (column !== this.sortColumn()) return null;
    return this.isDescending() ? 'descending' : 'ascending';
  }

  /** Some services write that there is none. */
  protected textOf(value: string | null | undefined): string {
    // The word 'null', a real null and undefined all give an empty text.
    return value === 'null' ? '' : (value ?? '');
  }
}

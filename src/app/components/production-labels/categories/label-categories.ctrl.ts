/*
 * Shows the label categories of the chosen outlet and leads on to products or custom labels.
 * Start, pull to refresh and a change of outlet all end in loadSettings, which empties the list,
 * reads three settings at once and then asks for the categories. One setting shapes that request,
 * while the other two are left in storage. Runs can overlap, so each one checks that it is still
 * the latest before it stores a setting or loads categories.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { StateService } from '@uirouter/core';
import { addIcons } from 'ionicons';
import { addOutline, folderOutline, informationCircleOutline, searchOutline } from 'ionicons/icons';
import { InventoryCategoryService } from '../../../../common/printing/inventory-category.service';
import type { LabelCategory } from '../../../../common/printing/label-products';
import { LocalStorageService } from '../../../../common/storage/local-storage.service';
import { LatestRun } from '../../../core/async/latest-run';
import { LoadedList } from '../../../core/async/loaded-list';
import { ScreenWork } from '../../../core/dialogs/screen-work';
import { listen } from '../../../core/event-bus';
import { FrameEnd, FrameTitle } from '../../../core/frame/title-bar';
import { TrackService } from '../../../core/log/track.service';
import { CompanySettings } from '../../../core/server/company-settings.service';
import { NotLoaded } from '../../../core/widgets/not-loaded';
import { OutletChoice } from '../../../domain/outlets/outlet-choice';
import { OutletSelect } from '../../../domain/outlets/outlet-select';
import { asJson } from '../../../domain/printing/printer-failures';
import { inOrderOf } from '../../../core/format/in-order-of';

const REFRESH_TIME = 1000;

addIcons({ addOutline, folderOutline, informationCircleOutline, searchOutline });

/** Where label printing starts: the categories of an outlet's products. */
@Component({
  selector: 'label-categories',
  imports: [
    FrameEnd,
    FrameTitle,
    IonButton,
    IonContent,
    IonIcon,
    IonItem,
    IonLabel,
    IonList,
    IonRefresher,
    IonRefresherContent,
    NotLoaded,
    OutletSelect,
  ],
  providers: [ScreenWork],
  templateUrl: './label-categories.view.html',
  styleUrl: './label-categories.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductionPrintingCategoriesCtrl {
  private readonly client = inject(InventoryCategoryService);
  private readonly settings = inject(CompanySettings);
  private readonly storage = inject(LocalStorageService);
  private readonly outlets = inject(OutletChoice);
  private readonly work = inject(ScreenWork);
  private readonly track = inject(TrackService);
  private readonly states = inject(StateService);
  private readonly loads = new LatestRun();

  /**
   * Written by loadSettings and read by loadCategories, which therefore has to run second.
   */
  private withInventory = false;
  protected readonly allowedOutlets = this.outlets.allowed();
  protected readonly companyId = signal(this.outlets.current() ?? '');
  private readonly loaded = new LoadedList<LabelCategory>();
  protected readonly failed = this.loaded.failed;
  /**
   * Undefined as long as there are no entries, which is different from an empty list. toSorted
   * makes a copy, so the loaded array keeps its own order.
   */
  protected readonly categories = computed(() =>
    this.loaded.entries()?.toSorted(inOrderOf(({ description }) => description)),
  );

  constructor() {
    listen('companyChanged', (companyId) => {
      this.companyId.set(companyId);
      void this.loadSettings();
    });
    void this.loadSettings();
  }

  protected doRefresh(pulled: Event): void {
    void this.loadSettings();
    const refresher = pulled.target as HTMLIonRefresherElement;
    // The refresher closes after a fixed second, independently of how long the load takes.
    setTimeout(() => void refresher.complete(), REFRESH_TIME);
  }

  protected setCurrentCompanyId(companyId: string): void {
    // Has to come before loadSettings, which reads the outlet from this signal.
    this.companyId.set(companyId);
    this.outlets.choose(companyId);
    void this.loadSettings();
  }

  /** The outlet's settings tell what it labels, and where its products are searched. */
  protected async loadSettings(): Promise<void> {
    // From here on, isLatest of each earlier run gives false, so their late answers are dropped.
    const isLatest = this.loads.start();
    // Read once, so that all requests of this run concern the same outlet even if the signal
    // changes meanwhile.
    const companyId = this.companyId();
    // The list and the tree id are emptied before the first wait. Otherwise the previous outlet's
    // values would be in use until the new ones arrive, or for good if reading them fails.
    this.loaded.clear();
    this.storage.set('label_tree_id', '');
    const read = async (key: string, take: (value: unknown) => void) => {
      // A failed read becomes undefined and does not reject, so one unreadable setting stops
      // neither the other two nor the categories.
      const setting = await this.settings.getSettingPromise(companyId, key).catch(() => undefined);
      // Undefined means that the read failed, and take is then not called. A null setting still
      // gets through and hands over an undefined value, which turns the inventory off but stores
      // nothing.
      if (isLatest() && !this.work.isOver && setting !== undefined) take(setting?.value);
    };
    const store = (key: string) => (value: unknown) => {
      // Storage gets text, so false is kept as 'false'. Without a value nothing is written, and
      // the tree id stays the '' set above.
      if (value !== undefined && value !== null) this.storage.set(key, String(value));
    };
    await this.work.cover(async () => {
      await Promise.all([
        read('ALLOW_PRINT_INVENTORY_PRODUCTS', (value) => {
          // The setting may come as a boolean or as text. Other values, such as 1 or 'TRUE', count
          // as off.
          this.withInventory = value === true || value === 'true';
        }),
        read('STOCK_LABEL_TREE_ID', store('label_tree_id')),
        read('CAN_SEARCH_LABELS_AT_ROOT_LEVEL', store('labels_allow_search_of_all_products')),
      ]);
      // Waits for the settings because withInventory goes into the request. A run that has been
      // overtaken sends none.
      if (isLatest()) await this.loadCategories(companyId);
    });
  }

  protected openCategory({ id: categoryId, description: categoryName }: LabelCategory): void {
    void this.states.go('tab.productionPrintingProducts', { categoryId, categoryName });
  }

  protected toggleSearch(): void {
    // Opens the same screen as a category does, but with an empty id and no name, as the search
    // belongs to no category.
    void this.states.go('tab.productionPrintingProducts', { categoryId: '', categoryName: null });
  }

  protected addNewLabelPrinting(): void {
    void this.states.go('tab.productionPrintingCustomLabels');
  }

  private async loadCategories(companyId: string): Promise<void> {
    await this.loaded.load(companyId, async () => {
      try {
        // An answer without data counts as an empty list, not as a failure.
        return (await this.client.getCategoryByCompanyId(companyId, this.withInventory)).data ?? [];
      } catch (error) {
        const page = 'ProductionPrintingCategoriesCtrl:loadCategories';
        this.track.error(page, 'Error while loading categories', asJson(error));
        // Thrown again after logging, so that the failure also reaches the list and is not taken
        // for a finished load.
        throw error;
      }
    });
  }
}

/*
 * Shows the products to label and turns a tap into a print. A load first reads the outlet's
 * settings, then fetches products, printers, templates and the employee together and hands them to
 * the helpers that this component provides for itself. It starts on opening, on resuming the app
 * and on a change of outlet, so loads can overlap; a check taken at the start keeps an outdated
 * one from writing its results. Printing, searching and retiring run under the same cover, which
 * also knows when the screen has ended.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { StateService } from '@uirouter/core';
import { addIcons } from 'ionicons';
import {
  arrowBackOutline,
  checkmarkOutline,
  closeOutline,
  documentTextOutline,
  informationCircleOutline,
  pencilOutline,
  printOutline,
  removeCircle,
  searchOutline,
} from 'ionicons/icons';
import { InventoryProductService } from '../../../../common/inventory/inventory-product.service';
import { InventoryCategoryService } from '../../../../common/printing/inventory-category.service';
import type { LabelProduct } from '../../../../common/printing/label-products';
import { LocalStorageService } from '../../../../common/storage/local-storage.service';
import { DeviceScreen } from '../../../../platform/ports';
import { inTime } from '../../../core/async/in-time';
import { LatestRun } from '../../../core/async/latest-run';
import { Dialogs } from '../../../core/dialogs/dialogs';
import { errorPopup } from '../../../core/dialogs/error-popup';
import { nameAsMarkup } from '../../../core/dialogs/name-as-markup';
import { ScreenWork } from '../../../core/dialogs/screen-work';
import { listen } from '../../../core/event-bus';
import { FrameEnd, FrameStart, FrameTitle } from '../../../core/frame/title-bar';
import { TrackService } from '../../../core/log/track.service';
import { CURRENT_SCREEN } from '../../../core/navigation/current-screen';
import { CompanySettings } from '../../../core/server/company-settings.service';
import { UserPermission } from '../../../core/server/user-permission.service';
import { NgEnter } from '../../../core/widgets/enter-key.directive';
import { LongList } from '../../../core/widgets/long-list';
import { LongPress } from '../../../core/widgets/long-press';
import { NotLoaded } from '../../../core/widgets/not-loaded';
import { asJson } from '../../../domain/printing/printer-failures';
import { LabelPopups } from '../label-popups';
import { LabelSources } from '../label-sources';
import { LabelTemplates } from '../label-templates';
import { inkOn } from './listed-products';
import { ProductList } from './product-list';
import { ProductPrinter } from './product-printer';
import { ProductPrinting } from './product-printing';

// Icons are looked up by name at run time, so one that the view uses has to be registered here;
// printOutline also answers to "print-outline".
addIcons({
  arrowBackOutline,
  checkmarkOutline,
  closeOutline,
  documentTextOutline,
  informationCircleOutline,
  pencilOutline,
  printOutline,
  removeCircle,
  searchOutline,
});

/** The products of a label category, or those that a search finds: a tap prints the label. */
@Component({
  selector: 'product-labels',
  imports: [
    FrameEnd,
    FrameStart,
    FrameTitle,
    IonButton,
    IonContent,
    IonIcon,
    IonRefresher,
    IonRefresherContent,
    IonSearchbar,
    LongList,
    LongPress,
    NgEnter,
    NotLoaded,
  ],
  providers: [LabelTemplates, ProductList, ProductPrinter, ProductPrinting, ScreenWork],
  templateUrl: './product-labels.view.html',
  styleUrl: './product-labels.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductionPrintingProductsCtrl {
  private readonly categories = inject(InventoryCategoryService);
  private readonly fullProducts = inject(InventoryProductService);
  private readonly sources = inject(LabelSources);
  private readonly settings = inject(CompanySettings);
  private readonly permissions = inject(UserPermission);
  private readonly storage = inject(LocalStorageService);
  private readonly printing = inject(ProductPrinting);
  private readonly popups = inject(LabelPopups);
  private readonly dialogs = inject(Dialogs);
  private readonly work = inject(ScreenWork);
  private readonly track = inject(TrackService);
  private readonly states = inject(StateService);
  private readonly device = inject(DeviceScreen);
  /**
   * Shared by full loads and by the reload after retiring a label, so that the newest of either
   * kind wins.
   */
  private readonly loads = new LatestRun();

  protected readonly products = inject(ProductList);
  protected readonly printer = inject(ProductPrinter);
  protected readonly templates = inject(LabelTemplates);
  /**
   * A template reaches only members of its class, not imported functions.
   */
  protected readonly inkOn = inkOn;

  /**
   * Read once on creation; afterwards the companyChanged event alone keeps it current.
   */
  private companyId = this.storage.get('currentCompanyId') ?? '';
  /**
   * What was last entered for a long press, offered again at the next one.
   */
  private lastCount = 0;

  protected readonly showsPackSize = signal(false);
  protected readonly mayEdit = signal(false);
  protected readonly isEditing = signal(false);
  protected readonly isSearching = signal(false);
  protected readonly searchText = signal('');

  constructor() {
    this.printing.category = String(inject(CURRENT_SCREEN).params['categoryName'] ?? '');
    listen('app-resume-event', () => void this.load());
    listen('companyChanged', (companyId) => {
      this.companyId = companyId;
      // Whatever belongs to the former outlet goes before the new load starts, so that its
      // products and printers are not used while the answers are on their way.
      this.products.clear();
      this.printer.forgetPrinters();
      this.printing.roundsExpiry = false;
      // It belongs to the former outlet.
      this.storage.set('label_tree_id', '');
      void this.load();
    });
    void this.load();
  }

  protected async doRefresh(pulled: Event): Promise<void> {
    // The spinner of the pull stays until everything is loaded.
    await this.load();
    void (pulled.target as HTMLIonRefresherElement).complete();
  }

  protected async load(): Promise<void> {
    // Without a category there is nothing to list until somebody searches, so the search field
    // opens by itself.
    if (!this.products.categoryId) this.isSearching.set(true);
    // Not waited for: it only sets mayEdit, and the products need not be held up by it.
    void this.productManagementPermission();
    await this.loadPrintSettings();
  }

  /** A tap prints one label; a long press as many numbered ones as somebody wants. */
  protected async prepareForPrint(listed: LabelProduct, count = 0): Promise<void> {
    // In edit mode a tap must not print, and without an id there is no full record to ask for.
    if (this.isEditing() || !listed.id) return;
    // A failure becomes null, so that the tap still prints from the listed product. The two can
    // differ in expiry: the listed one may carry the default life of 24 hours, while a full record
    // without any expires on the day of printing.
    const full = await this.work.cover(() =>
      inTime(this.fullProducts.getProductV2ById(listed.id)).catch(() => null),
    );
    // The listed one has all that most labels need.
    if (!this.work.isOver) await this.printing.preparePrinterForPrint(full ?? listed, count);
  }

  protected async openMultiplePrint(product: LabelProduct): Promise<void> {
    if (this.isEditing()) return;
    const count = await this.popups.countOfLabels(product.description ?? '', this.lastCount);
    // Null means that no count was given, and leaves the last one as it was.
    if (count === null) return;
    this.lastCount = count;
    // The count is remembered before this check, so one that is too high is still offered the next
    // time.
    if (!this.popups.areTooMany(count)) await this.prepareForPrint(product, count);
  }

  protected toggleSearch(): void {
    this.isSearching.update((isSearching) => !isSearching);
    // Closing the field also empties it, so that it opens without the former text.
    if (!this.isSearching()) this.searchText.set('');
  }

  protected toggleEditLabelButtonsMode(): void {
    this.isEditing.update((isEditing) => !isEditing);
  }

  /** The Enter key of the search field. */
  protected keyPress(): void {
    this.device.hideKeyboard();
    void this.searchProducts();
  }

  protected async searchProducts(): Promise<void> {
    const treeId = await this.work.cover(() =>
      this.products.searchedTree(this.companyId).catch(() => null),
    );
    // Two cases end here. Null stands for a failed request, as set by the catch above; any other
    // empty value means that the service answered without a tree.
    if (!treeId) {
      return this.work.say(
        errorPopup(
          treeId === null
            ? 'The search could not be answered. Please check your connection.'
            : 'The product search of this outlet is not set up.',
        ),
      );
    }
    await this.work.cover(() => this.products.search(treeId, this.searchText()));
    // With no result, or a failed search, the field stays open with its text, ready to be
    // corrected or sent again.
    if (!this.products.entries()?.length) return;
    this.isSearching.set(false);
    this.searchText.set('');
  }

  protected async removeLabel(product: LabelProduct): Promise<void> {
    // The question is markup, so the product's name is converted before it goes between the tags.
    const name = `<b>${nameAsMarkup(product.description)}</b>`;
    const isSure = await this.dialogs.confirm(
      {
        title: 'Retire Label',
        markup: `Are you sure you want to retire label ${name}`,
        closesWithScreen: true,
      },
      { no: 'CANCEL', yes: 'OK', destructive: true },
    );
    if (isSure) await this.confirmedRemoveLabel(product);
  }

  protected openCategories(): void {
    // Replaces the entry in the browser history, so going back does not return to this screen.
    void this.states.go('tab.productionPrintingCategories', {}, { location: 'replace' });
  }

  protected async openChooseTemplate(): Promise<void> {
    await this.templates.openChooseTemplate();
  }

  private async confirmedRemoveLabel({ id, description }: LabelProduct): Promise<void> {
    // A failed request and an answer of false end in the same message.
    const isRetired = await this.work.cover(() =>
      this.categories.removeLabelProduct(id).catch(() => false),
    );
    // The settings are kept as they are and only the data is read again; the new start outdates a
    // load that is still running.
    if (isRetired) return this.loadData(this.loads.start());
    this.work.say(errorPopup(`"${description}" could not be retired.`));
  }

  private async productManagementPermission(): Promise<void> {
    this.mayEdit.set(await this.permissions.may('Product Management'));
  }

  private async loadPrintSettings(): Promise<void> {
    const isLatest = this.loads.start();
    const isOn = async (key: string) => {
      const setting = await this.settings.getSettingPromise(this.companyId, key).catch(() => null);
      // The value can arrive as a boolean or as text. Anything else counts as off, and so does a
      // setting that could not be read.
      return setting?.value === true || setting?.value === 'true';
    };
    const [showsPackSize, withInventory] = await this.work.cover(
      () =>
        Promise.all([isOn('LABEL_BUTTON_SHOW_BATCH_SIZE'), isOn('ALLOW_PRINT_INVENTORY_PRODUCTS')]),
      'Loading settings...',
    );
    // The outlet may have changed or the screen ended during the wait, and these settings would
    // then overwrite newer ones.
    if (!isLatest() || this.work.isOver) return;
    this.showsPackSize.set(showsPackSize);
    this.products.withInventory = withInventory;
    // Passes on the same check instead of starting anew, so that settings and data count as one
    // load.
    await this.loadData(isLatest);
  }

  private async loadData(isLatest: () => boolean): Promise<void> {
    // Taken once, so that all requests below ask for the same outlet even if the field changes
    // meanwhile.
    const { companyId, printing, sources } = this;
    const page = 'ProductionPrintingProductsCtrl::loadData';
    // Makes a handler that records the failure and answers with an empty list. Without it, one
    // failed request would reject the whole Promise.all and the products would wait in vain.
    const log = (description: string) => (error: unknown) => {
      this.track.error(page, description, asJson(error));
      return [];
    };
    printing.companyId = companyId;
    // Runs beside the other requests and delays nothing. If it fails, the present value stays,
    // which is false after a change of outlet.
    sources.roundsExpiry(companyId).then(
      (rounds) => isLatest() && (printing.roundsExpiry = rounds),
      () => undefined,
    );
    // The first result is left out because ProductList keeps its entries itself. An employee who
    // cannot be read is replaced by the one already known.
    const [, printers, templates, employee] = await this.work.cover(
      () =>
        Promise.all([
          this.products.loadCategory(companyId),
          sources.printers(companyId).catch(log('Not printers')),
          sources.templates().catch(log('Not templates')),
          sources.employee().catch(() => printing.employee),
        ]),
      'Loading configurations and products...',
    );
    if (!isLatest() || this.work.isOver) return;
    printing.employee = employee;
    this.templates.all = templates;
    // Comes last, as it needs the printers of this outlet. The load does not wait for a
    // connection, so products can be tapped while a printer is still being looked for.
    this.printer.defineDefaultPrinter(printers, companyId);
  }
}

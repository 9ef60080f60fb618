/*
 * Puts together the screen on which one supplier document is edited, and ties it to the life of
 * the frame around it. The component provides the editor's services itself, so its child
 * components share one set of them and a new editor starts with a fresh one. Construction reads
 * permissions and loads the current outlet, and a change of company loads again. While a transfer
 * is open, the device's back button is taken over on entering and given back on leaving.
 */
import { DecimalPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { IonBadge } from '@ionic/angular/ion-badge';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { addOutline, arrowBackOutline, cameraOutline, checkmarkOutline } from 'ionicons/icons';
import { LocalStorageService } from '../../../../../common/storage/local-storage.service';
import { PhotoMenu } from '../../../../core/documents/photo-menu';
import { listen } from '../../../../core/event-bus';
import { FrameEnd, FrameStart, FrameTitle } from '../../../../core/frame/title-bar';
import { FrameControls } from '../../../../core/navigation/after-enter';
import type { ScreenMoments } from '../../../../core/navigation/screen-state';
import { Listed, LineList } from '../../../../core/widgets/line-list';
import { ProbePicker } from '../../../../domain/probes/probe-picker';
import { DeliveryThermometer } from '../../delivery-thermometer';
import { DocumentHeading } from './document-heading';
import { DocumentHeadingForm } from './document-heading-form';
import { DocumentInHand } from './document-in-hand';
import { DocumentLeaving } from './document-leaving';
import { DocumentLineRow } from './document-line';
import { DocumentLineDialog } from './document-line-dialog';
import { CustomProductPopup } from './custom-product-popup';
import { DocumentLineEdit } from './document-line-edit';
import { DocumentLines } from './document-lines';
import { DocumentOpening } from './document-opening';
import { DocumentProductSearch } from './document-product-search';
import { DocumentProducts } from './document-products';
import { DocumentSettings } from './document-settings';
import { DocumentTax } from './document-tax';
import { DocumentTaxDialog } from './document-tax-dialog';
import { DocumentTaxes } from './document-taxes';
import { DocumentPhotos } from './submission/document-photos';
import { DraftSubmission } from './submission/draft-submission';
import { SubmitMenu } from './submission/submit-menu';
import { DocumentTemperatures } from './temperatures/document-temperatures';

// Registers the icons once, when the module loads, so that ion-icon can find them by name.
addIcons({ addOutline, arrowBackOutline, cameraOutline, checkmarkOutline });

/** One supplier document of any type, written on its draft on the device. */
@Component({
  selector: 'supplier-mgmt-edit',
  imports: [
    DecimalPipe,
    DocumentHeadingForm,
    DocumentLineDialog,
    DocumentLineRow,
    DocumentProductSearch,
    DocumentTaxDialog,
    DocumentTaxes,
    FrameEnd,
    FrameStart,
    FrameTitle,
    IonBadge,
    IonButton,
    IonIcon,
    LineList,
    Listed,
    PhotoMenu,
    ProbePicker,
    SubmitMenu,
  ],
  providers: [
    DeliveryThermometer,
    DocumentHeading,
    DocumentInHand,
    DocumentLeaving,
    CustomProductPopup,
    DocumentLineEdit,
    DocumentLines,
    DocumentOpening,
    DocumentPhotos,
    DocumentProducts,
    DocumentSettings,
    DocumentTax,
    DocumentTemperatures,
    DraftSubmission,
  ],
  templateUrl: './supplier-mgmt-edit.view.html',
  styleUrls: ['./supplier-mgmt-edit.css', '../../document-heading.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InventorySupplierMgmtEditCtrl implements ScreenMoments {
  private readonly storage = inject(LocalStorageService);
  private readonly controls = inject(FrameControls);
  private readonly settings = inject(DocumentSettings);
  /**
   * Protected, unlike the three above, so that the template can reach this and the services that
   * follow.
   */
  protected readonly inHand = inject(DocumentInHand);
  protected readonly heading = inject(DocumentHeading);
  protected readonly lines = inject(DocumentLines);
  protected readonly opening = inject(DocumentOpening);
  protected readonly leaving = inject(DocumentLeaving);
  protected readonly products = inject(DocumentProducts);
  protected readonly tax = inject(DocumentTax);
  protected readonly photos = inject(DocumentPhotos);
  protected readonly thermometer = inject(DeliveryThermometer);
  protected readonly temperatures = inject(DocumentTemperatures);
  protected readonly submission = inject(DraftSubmission);

  protected readonly areProductsFixed = computed(() => {
    // A type with fixed lines is closed to changes only once products are listed; while the list
    // is empty, products can still be chosen if the document is editable.
    const isFixedTransfer = this.inHand.type?.hasFixedLines && this.lines.products().length > 0;
    return isFixedTransfer || !this.inHand.isEditable();
  });
  protected readonly total = computed(() => {
    const header = this.inHand.header();
    // Missing totals count as zero, as in the header check: a net total of 100 without tax shows
    // 100.
    return (header?.netTotal ?? 0) + (header?.taxTotal ?? 0);
  });

  constructor() {
    // Permissions are read once for the screen, and before the first load; what depends on the
    // outlet is read again with each load.
    this.settings.readPermissions();
    void this.heading.loadReasons();
    // The stored company id is what load takes as its outlet. Without one, it gets an empty
    // string.
    this.load(this.storage.get('currentCompanyId') ?? '');
    listen('companyChanged', (outletId) => {
      // A new document is wound up through leaving before the other outlet's data is loaded,
      // because load opens a document in the same services.
      if (this.inHand.isNew) this.leaving.left();
      this.load(outletId);
    });
  }

  afterEnter(): void {
    // The device's back button asks about a transfer as the arrow does.
    if (this.inHand.type?.isTransfer) {
      // The outer arrow function is the value being stored, to be called when back is pressed;
      // nothing is asked yet. Other types leave the back action untouched.
      this.controls.backAction.set(() => void this.leaving.backToList());
    }
  }

  left(): void {
    // The handler belongs to this screen. Left in place, it would go on answering the back button
    // after the person has moved elsewhere.
    this.controls.backAction.set(null);
    this.leaving.left();
  }

  private load(outletId: string): void {
    // The outlet's settings are requested before the document is opened. The two calls after it
    // are not awaited, so opening and the temperature permission run side by side, and neither may
    // count on the other being finished.
    this.settings.readOutlet(outletId, this.storage.get('currentPersonId') ?? '');
    void this.opening.open(outletId);
    void this.temperatures.allowTemperatureChecks(outletId);
  }
}

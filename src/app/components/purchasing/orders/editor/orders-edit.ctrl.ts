/*
 * Joins the parts of the order editor into one screen. The component provides its own instances of
 * most services it works with, so these share one OrderInHand and one OrderSheet while the screen
 * lives, and the next screen starts with fresh ones. OrderCopy and OrderLocations are not among
 * them and come from an injector further up. The constructor starts the loading, and the computed
 * flags then follow the order's mode, the permission and the service's id. The keypad is closed
 * from here on leaving, on a tap elsewhere and before the search.
 */
import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  Injector,
  viewChild,
} from '@angular/core';
import { IonBadge } from '@ionic/angular/ion-badge';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { StateService } from '@uirouter/core';
import { addIcons } from 'ionicons';
import {
  arrowBackOutline,
  cameraOutline,
  checkmarkOutline,
  informationCircleOutline,
  pencilOutline,
  searchOutline,
} from 'ionicons/icons';
import { LocalStorageService } from '../../../../../common/storage/local-storage.service';
import { PhotoMenu } from '../../../../core/documents/photo-menu';
import { Frame } from '../../../../core/frame/frame';
import { FrameEnd, FrameStart, FrameTitle } from '../../../../core/frame/title-bar';
import type { ScreenMoments } from '../../../../core/navigation/screen-state';
import { NgEnter } from '../../../../core/widgets/enter-key.directive';
import { coverLowerBar } from '../../../../core/widgets/keypad/keypad-screen';
import { NumberKeypad } from '../../../../core/widgets/keypad/number-keypad';
import { NotLoaded } from '../../../../core/widgets/not-loaded';
import { ProbePicker } from '../../../../domain/probes/probe-picker';
import { DeliveryThermometer } from '../../delivery-thermometer';
import { ResidualDialog } from '../../residual-dialog';
import { ResidualItems } from '../../residual-items';
import { OrderLocations } from '../order-locations';
import { OrderFilters } from './order-filters';
import { OrderInHand } from './order-in-hand';
import { OrderKeys } from './order-keys';
import { OrderLineDialog } from './order-line-dialog';
import { OrderLineEdit } from './order-line-edit';
import { OrderLines } from './order-lines';
import { OrderOpening } from './order-opening';
import { OrderParLevels } from './order-par-levels';
import { OrderProducts } from './order-products';
import { OrderSettings } from './order-settings';
import { OrderSheet } from './order-sheet';
import { DeliveryTemperatures } from './receiving/delivery-temperatures';
import { OrderReceiving } from './receiving/order-receiving';
import { PartnerDocument } from './receiving/partner-document';
import { OrderHeading } from './submission/order-heading';
import { OrderHeadingForm } from './submission/order-heading-form';
import { OrderPhotos } from './submission/order-photos';
import { OrderSubmission } from './submission/order-submission';

// Runs once when the module is loaded, ahead of any instance, so that the template can refer to
// these icons by name.
addIcons({
  arrowBackOutline,
  cameraOutline,
  checkmarkOutline,
  informationCircleOutline,
  pencilOutline,
  searchOutline,
});

/** One purchase order: looked at, written on a copy on the device, received. */
@Component({
  selector: 'orders-edit',
  imports: [
    FrameEnd,
    FrameStart,
    FrameTitle,
    IonBadge,
    IonButton,
    IonIcon,
    IonSearchbar,
    NgEnter,
    NotLoaded,
    NumberKeypad,
    OrderFilters,
    OrderHeadingForm,
    OrderLineDialog,
    OrderLines,
    PartnerDocument,
    PhotoMenu,
    ProbePicker,
    ResidualDialog,
  ],
  providers: [
    DeliveryTemperatures,
    DeliveryThermometer,
    OrderHeading,
    OrderInHand,
    OrderKeys,
    OrderLineEdit,
    OrderOpening,
    OrderParLevels,
    OrderPhotos,
    OrderProducts,
    OrderReceiving,
    OrderSettings,
    OrderSheet,
    OrderSubmission,
    ResidualItems,
  ],
  templateUrl: './orders-edit.view.html',
  styleUrls: [
    '../../../../core/widgets/keypad/keypad-screen.css',
    '../../document-heading.css',
    './orders-edit.css',
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[class.typing]': 'keys.keyboardVisible()', '(click)': 'tapped($event.target)' },
})
export class OrdersEditCtrl implements ScreenMoments {
  private readonly injector = inject(Injector);
  private readonly searchBar = viewChild(IonSearchbar);
  private readonly states = inject(StateService);
  private readonly parLevels = inject(OrderParLevels);

  protected readonly inHand = inject(OrderInHand);
  protected readonly opening = inject(OrderOpening);
  protected readonly sheet = inject(OrderSheet);
  protected readonly keys = inject(OrderKeys);
  protected readonly products = inject(OrderProducts);
  protected readonly heading = inject(OrderHeading);
  protected readonly photos = inject(OrderPhotos);
  protected readonly submission = inject(OrderSubmission);
  protected readonly receiving = inject(OrderReceiving);
  protected readonly temperatures = inject(DeliveryTemperatures);
  protected readonly thermometer = inject(DeliveryThermometer);
  /**
   * False when no Frame surrounds the screen; without the optional flag the injection would throw.
   */
  protected readonly isTallScreen = inject(Frame, { optional: true })?.iphoneXKeyboard ?? false;

  /**
   * The permission counts as missing until it has been answered, so editing is not offered early.
   * A sent order fails here but can still pass the check for receiving below.
   */
  protected readonly canBeEdited = computed(
    () => this.inHand.mode() === 'view' && !this.inHand.isSent() && this.inHand.mayEdit(),
  );
  /**
   * Holds in 'view' as well as in 'edit'. The id comes from the service, so an order that exists
   * on the device alone cannot be received.
   */
  protected readonly canBeReceived = computed(
    () => this.inHand.mode() !== 'receive' && this.inHand.mayEdit() && !!this.inHand.header()?.id,
  );
  /**
   * An order in 'edit' whose header has no id yet yields false, whatever the permission says.
   */
  protected readonly canBeCompleted = computed(
    () => this.inHand.mode() === 'edit' && this.inHand.mayEdit() && !!this.inHand.header()?.id,
  );

  /**
   * Nothing here is awaited, since a constructor cannot wait: settings, locations, par lists and
   * the order load side by side and may finish in any order. The inject calls have to stand here,
   * while Angular's injection context exists.
   */
  constructor() {
    // Takes the signal itself and not its present value, so that the bar can follow the keypad.
    coverLowerBar(this.keys.keyboardVisible);
    const outletId = inject(LocalStorageService).get('currentCompanyId') ?? '';
    // May go on for as long as the screen is open: it tries again every ten seconds until the
    // permission is known.
    void inject(OrderSettings).read(outletId);
    void inject(OrderLocations).showOutlet(outletId);
    // A failure is logged and does not keep the order from opening.
    this.parLevels.getParLists(outletId).catch(console.error);
    void this.opening.open();
  }

  left(): void {
    this.keys.hideKeyboard();
  }

  /** Anywhere but on the keypad, a tap closes it. */
  protected tapped(target: EventTarget | null): void {
    // Looks upwards from the tapped element, so a tap on something inside a key counts as the
    // keypad. Clicks bubble, so a handler further in runs first: if it opens the keypad, its click
    // must not reach the host, or the keypad closes again at once.
    if (!(target as Element).closest('.keypad')) this.keys.hideKeyboard();
  }

  /**
   * Goes one way: it asks for 'edit' and never for 'view'.
   */
  protected toggleEditMode(): void {
    void this.opening.workOn('edit');
  }

  protected toggleSearch(): void {
    this.keys.hideKeyboard();
    this.sheet.searchShown.update((shown) => !shown);
    // Does nothing when there is no search bar, as may be the case after the search was switched
    // off.
    const focus = async () => (await this.searchBar()?.getInputElement())?.focus();
    // The signal has changed but the page has not been drawn yet, so the focus waits for the next
    // render. The injector is passed because a tap runs outside the injection context.
    afterNextRender(() => void focus(), { injector: this.injector });
  }

  protected async closeKeyboard(field: IonSearchbar): Promise<void> {
    // Ionic wraps the native input, and it is that one which holds the focus.
    (await field.getInputElement()).blur();
  }

  /** The list takes the place of the order, so that its own back button does not return here. */
  protected backToOrderList(): void {
    void this.states.go('tab.orders', {}, { location: 'replace' });
  }
}

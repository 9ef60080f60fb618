/*
 * Runs the screen on which one count is edited. The constructor starts the opening, which loads
 * the count, puts it in hand, opens its heading and locations and then tests a new count against
 * the existing ones; `isReady` and `isTested` mark the two stages. Most of the work lies in
 * services provided on the component, so an editor gets its own instances and these share their
 * state, while the journal and the posts come from an outer injector. Choosing a location,
 * searching and going back put the keypad away first.
 */
import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  Injector,
  signal,
  viewChild,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonProgressBar } from '@ionic/angular/ion-progress-bar';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { addIcons } from 'ionicons';
import {
  addOutline,
  arrowBackOutline,
  arrowDownOutline,
  arrowUpOutline,
  calculatorOutline,
  checkmarkCircle,
  checkmarkOutline,
  chevronBackOutline,
  chevronDownOutline,
  chevronForwardOutline,
  chevronUpOutline,
  ellipseOutline,
  funnelOutline,
  locationOutline,
  searchOutline,
} from 'ionicons/icons';
import { isTrue } from '../../../../core/database/rows';
import { Dialogs } from '../../../../core/dialogs/dialogs';
import { Frame } from '../../../../core/frame/frame';
import { FrameEnd, FrameStart, FrameTitle } from '../../../../core/frame/title-bar';
import { CURRENT_SCREEN } from '../../../../core/navigation/current-screen';
import type { ScreenMoments } from '../../../../core/navigation/screen-state';
import { coverLowerBar } from '../../../../core/widgets/keypad/keypad-screen';
import { NumberKeypad } from '../../../../core/widgets/keypad/number-keypad';
import { CountAddProduct } from './count-add-product';
import { CountEntry, type OpenedCount } from './count-entry';
import { CountHeading } from './count-heading';
import { CountHeadingForm } from './count-heading-form';
import { CountInHand } from './count-in-hand';
import { CountJournal } from './count-journal';
import { CountKeys } from './count-keys';
import { CountLines } from './count-lines';
import { isComplete, isStored, labelOf, OVERALL_TOTALS } from './count-location-choice';
import { CountLocations } from './count-locations';
import { CountPosts } from './count-posts';
import { CountProducts } from './count-products';
import { CountSheet } from './count-sheet';
import { CountSubmission } from './count-submission';
import { CountToGo } from './count-to-go';

// Ionicons finds an icon by its registered name, so an icon that the template names must be added
// here as well as imported.
addIcons({
  addOutline,
  arrowBackOutline,
  arrowDownOutline,
  arrowUpOutline,
  calculatorOutline,
  checkmarkCircle,
  checkmarkOutline,
  chevronBackOutline,
  chevronDownOutline,
  chevronForwardOutline,
  chevronUpOutline,
  ellipseOutline,
  funnelOutline,
  locationOutline,
  searchOutline,
});

/** One stock or waste count, counted location by location on a copy on the device, then sent. */
@Component({
  selector: 'inventory-count-edit',
  imports: [
    CountAddProduct,
    CountHeadingForm,
    CountLines,
    FrameEnd,
    FrameStart,
    FrameTitle,
    IonButton,
    IonIcon,
    IonItem,
    IonLabel,
    IonList,
    IonProgressBar,
    IonSearchbar,
    IonSelect,
    IonSelectOption,
    NumberKeypad,
  ],
  providers: [
    CountEntry,
    CountHeading,
    CountInHand,
    CountKeys,
    CountLocations,
    CountProducts,
    CountSheet,
    CountSubmission,
    CountToGo,
  ],
  templateUrl: './inventory-count-edit.view.html',
  styleUrls: ['../../../../core/widgets/keypad/keypad-screen.css', './inventory-count-edit.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[class.typing]': 'keys.keyboardVisible()' },
})
export class InventoryCountEditCtrl implements ScreenMoments {
  private readonly injector = inject(Injector);
  private readonly searchBar = viewChild(IonSearchbar);
  private readonly screen = inject(CURRENT_SCREEN);
  private readonly dialogs = inject(Dialogs);
  private readonly entry = inject(CountEntry);
  private readonly journal = inject(CountJournal);
  private readonly posts = inject(CountPosts);
  private readonly inHand = inject(CountInHand);
  private readonly submission = inject(CountSubmission);

  protected readonly heading = inject(CountHeading);
  protected readonly locations = inject(CountLocations);
  protected readonly sheet = inject(CountSheet);
  protected readonly keys = inject(CountKeys);
  protected readonly toGo = inject(CountToGo);
  protected readonly products = inject(CountProducts);
  /**
   * Frame is optional: without one the screen counts as not tall.
   */
  protected readonly isTallScreen = inject(Frame, { optional: true })?.iphoneXKeyboard ?? false;

  /**
   * The trim matters while the type has no name: an empty name gives " Entry", which becomes
   * "Entry".
   */
  protected readonly title = computed(() => `${this.inHand.typeName()} Entry`.trim());
  protected readonly sortItems = signal(false);

  /** The count and its locations are there. */
  protected readonly isReady = signal(false);
  /** The count has been held against the submitted ones, which can take a while on a weak connection. */
  protected readonly isTested = signal(false);
  /**
   * Empty until a location is selected, so the template has a string to show in either case.
   */
  protected readonly locationLabel = computed(() => {
    const location = this.locations.selectedLocation();
    return location ? labelOf(location) : '';
  });
  /** A count that has been sent stays as it was sent until its location is chosen again. */
  protected readonly isLocked = computed(
    () => !this.sheet.custom() && this.locations.selectedLocation()?.id !== OVERALL_TOTALS,
  );
  /**
   * These three are plain functions, held as fields because a template reaches only members of its
   * component.
   */
  protected readonly isComplete = isComplete;
  protected readonly isStored = isStored;
  protected readonly labelOf = labelOf;

  /** Ends the loading overlay, which whoever leaves does not wait for. */
  private uncover = () => {};

  constructor() {
    void this.open();
    // Hands over the signal itself, not its present value, so the helper can follow the keypad as
    // it opens and closes.
    coverLowerBar(this.keys.keyboardVisible);
  }

  afterEnter(): void {
    void this.heading.readTimeRule();
  }

  /**
   * Leaving does not stop a load that is still running; it only takes the overlay away. When that
   * load settles, `open` calls `uncover` again, so ending the overlay twice has to stay harmless.
   */
  left(): void {
    this.keys.hideKeyboard();
    this.uncover();
  }

  /**
   * Not awaited by the constructor, so a failed load has to be dealt with here: the catch passes
   * it to the entry, and what that returns decides whether testing follows.
   */
  private async open(): Promise<void> {
    // A count that is already on the device opens without an overlay.
    if (!this.entry.isOnDevice) this.uncover = this.dialogs.showLoading();
    const opened = await this.load().catch((error: unknown) => this.entry.giveUp(error));
    // Comes before the period test, so the user can work on the count while a slow test is still
    // going on.
    this.uncover();
    if (opened) await this.testPeriod(opened);
  }

  /**
   * The steps run strictly in this order: the count is in hand before the heading opens, and the
   * journal has caught up before the locations are read. `isReady` turns true only after all of
   * them, so a step that throws leaves it false. Null means that no count was opened, and nothing
   * further happens.
   */
  private async load(): Promise<OpenedCount | null> {
    const opened = await this.entry.open();
    if (!opened) return null;
    this.inHand.count.set(opened.count);
    this.heading.open();
    await this.journal.catchUp();
    await this.locations.open(opened.origin);
    this.isReady.set(true);
    return opened;
  }

  /**
   * Only a new count is held against others. For one that is not new, `found` stays undefined and
   * `isTested` turns true at once.
   */
  private async testPeriod({ count, origin }: OpenedCount): Promise<void> {
    const isNew = isTrue(count.isNewCount);
    // The time rule is awaited before the comparison below, not alongside it.
    if (isNew) await this.heading.readTimeRule();
    // The user may have left during the loading or the reading of the rule; then no comparison is
    // made and no offer pops up over another screen.
    if (!this.screen.shown()) return;
    // A count whose post got no answer can meet itself; sending it again finds out.
    const isHeldAgainstOthers = isNew && !this.posts.isUnanswered(count.id);
    const found = isHeldAgainstOthers ? this.heading.checkIfStockTakeExists() : undefined;
    this.isTested.set(true);
    // Resuming is offered only where the count was just begun. A new count reopened from elsewhere
    // is compared too, but brings up no offer here.
    if (found && origin === 'new count') await this.heading.offerToResume(found);
  }

  /** The tap that leaves a field can come before the button shows that the field's new value collides. */
  protected submit(): void {
    if (!this.heading.stockTakePresent()) void this.submission.saveCountAfterCheckConnection();
  }

  /**
   * Going back to the top first keeps the list of locations from opening at the scroll position of
   * the lines.
   */
  protected chooseLocation(scroller: HTMLElement): void {
    this.keys.hideKeyboard();
    scroller.scrollTop = 0;
    // The chooser can be closed only when a location is selected. Open with none selected gives
    // false || true, so it stays open; open with one selected gives false || false, so it closes;
    // a closed one opens in either case.
    this.locations.isChoosing.update((isOpen) => !isOpen || !this.locations.selectedLocation());
  }

  protected toggleSearch(): void {
    this.keys.hideKeyboard();
    this.sheet.searchShown.update((shown) => !shown);
    // The search bar is looked up when this runs, not when it is defined. If the toggle has just
    // hidden the bar, there is none and the optional calls end quietly.
    const focus = async () => (await this.searchBar()?.getInputElement())?.focus();
    // The bar exists only once the changed signal has been rendered, so the focus waits for that.
    // A tap handler runs outside an injection context, which is why the injector is passed along.
    afterNextRender(() => void focus(), { injector: this.injector });
  }

  protected editMode(): void {
    this.sortItems.update((shown) => !shown);
  }

  protected backToInventoryCountList(): void {
    this.keys.hideKeyboard();
    this.inHand.backToInventoryCountList();
  }

  protected scrollTop(scroller: HTMLElement): void {
    scroller.scrollTo({ top: 0, behavior: 'smooth' });
  }
}

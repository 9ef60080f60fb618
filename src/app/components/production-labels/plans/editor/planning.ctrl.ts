import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  inject,
  Injector,
  signal,
  viewChild,
  viewChildren,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonNote } from '@ionic/angular/ion-note';
import { addIcons } from 'ionicons';
import {
  addOutline,
  documentTextOutline,
  informationCircleOutline,
  pencilOutline,
  printOutline,
  removeOutline,
} from 'ionicons/icons';
import {
  type FoundProduct,
  InventoryProductService,
} from '../../../../../common/inventory/inventory-product.service';
import { LocalStorageService } from '../../../../../common/storage/local-storage.service';
import type { PlanLine } from '../../../../../common/transactions/production-plan-records';
import { ProductionPlanningService } from '../../../../../common/transactions/production-plan.service';
import { errorPopup } from '../../../../core/dialogs/error-popup';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { FrameEnd, FrameTitle } from '../../../../core/frame/title-bar';
import { AppLinks } from '../../../../core/navigation/app-link';
import { askBeforeLeaving } from '../../../../core/navigation/leave-question';
import type { ScreenMoments } from '../../../../core/navigation/screen-state';
import { LongList } from '../../../../core/widgets/long-list';
import { LongPress } from '../../../../core/widgets/long-press';
import { NotLoaded } from '../../../../core/widgets/not-loaded';
import { AddProduct } from '../../../../domain/inventory/add-product/add-product';
import { LabelTemplates } from '../../label-templates';
import { NumberPopup } from '../../number-popup';
import { ProductionCommonDataService } from '../production-common-data.service';
import { RECIPE_METHOD, ProductionDataService } from '../production-data.service';
import { PlanInHand } from './plan-in-hand';
import { PlanLabels } from './plan-labels';
import { PlanPrinter, PRINTER_LOOKS } from './plan-printer';
import { PlanSaving } from './plan-saving';

addIcons({
  addOutline,
  documentTextOutline,
  informationCircleOutline,
  pencilOutline,
  printOutline,
  removeOutline,
});

const PRINT = 'Print Labels';
const SCROLL_TIME = 300;

/** One production plan: what is to be made, and what goes into it. */
@Component({
  selector: 'production-plan',
  imports: [
    AddProduct,
    FrameEnd,
    FrameTitle,
    IonButton,
    IonContent,
    IonFooter,
    IonIcon,
    IonItem,
    IonLabel,
    IonList,
    IonNote,
    LongList,
    LongPress,
    NotLoaded,
  ],
  providers: [LabelTemplates, PlanInHand, PlanLabels, PlanPrinter, PlanSaving, ScreenWork],
  templateUrl: './planning.view.html',
  styleUrl: './planning.view.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PlanningController implements ScreenMoments {
  private readonly data = inject(ProductionDataService);
  private readonly commonData = inject(ProductionCommonDataService);
  private readonly planning = inject(ProductionPlanningService);
  private readonly products = inject(InventoryProductService);
  private readonly storage = inject(LocalStorageService);
  private readonly numbers = inject(NumberPopup);
  private readonly links = inject(AppLinks);
  private readonly work = inject(ScreenWork);
  private readonly injector = inject(Injector);
  private readonly content = viewChild.required(IonContent);
  private readonly lists = viewChildren(LongList);

  protected readonly inHand = inject(PlanInHand);
  protected readonly saving = inject(PlanSaving);
  protected readonly labels = inject(PlanLabels);
  protected readonly printer = inject(PlanPrinter);
  protected readonly templates = inject(LabelTemplates);
  protected readonly printerLooks = PRINTER_LOOKS;
  protected readonly hasFailed = signal(false);
  protected readonly isAdding = signal(false);

  constructor() {
    // A look at a recipe takes them along.
    const goesAlong = (to: string) => to === RECIPE_METHOD && !!this.data.planInWork;
    askBeforeLeaving((to) => !goesAlong(to) && this.inHand.hasUnsavedChanges());
  }

  beforeEnter(): void {
    void this.getTransactionData();
  }

  /** Shows the plan as the service has it, or after a look at a recipe as it was left. */
  protected async getTransactionData(): Promise<void> {
    this.hasFailed.set(false);
    const { planInWork } = this.data;
    this.data.planInWork = null;
    if (planInWork) this.inHand.inWork.set(planInWork);
    else await this.loadPlan();
    const header = this.inHand.header();
    if (header && !this.work.isOver) await this.labels.loadPrintersAndTemplates(header.outletId);
  }

  /** Asks again with what was typed when the quantity could not be planned. */
  protected async showDialog(line: PlanLine): Promise<void> {
    const isOpen = this.inHand.isOpen();
    let before = line.quantityIn || line.quantityOrdered;
    while (!this.work.isOver) {
      const given = await this.numbers.ask({
        title: line.lineItemDescription,
        label: 'Quantity',
        before,
        isFixed: !isOpen,
        answers: isOpen ? [PRINT, 'Save'] : [PRINT],
      });
      if (!given) return;
      if (given.answer === PRINT) return this.labels.prepareForPrint(line, given.number);
      if (await this.inHand.prepProduct(line, given.number)) return;
      before = given.number;
    }
  }

  protected async goToMethod({ productId, lineItemDescription }: PlanLine): Promise<void> {
    const product = await this.products.getProductV2ById(productId).catch(() => null);
    if (this.work.isOver) return;
    if (!product) {
      const text = `The method of ${lineItemDescription} could not be loaded. Please try again.`;
      return this.work.say(errorPopup(text));
    }
    this.storage.set('recipe-method-product', product);
    this.data.planInWork = this.inHand.inWork();
    this.links.open(RECIPE_METHOD);
  }

  protected readonly findProducts = (text: string) =>
    this.commonData.searchProduct(text, this.inHand.header()!.outletId);

  protected async getNewLine(product: FoundProduct): Promise<void> {
    // The second tap of a double one.
    if (!this.isAdding()) return;
    this.isAdding.set(false);
    if (!(await this.inHand.getNewLine(product)) || this.work.isOver) return;
    // It stands at the end of the list.
    for (const list of this.lists()) list.buildAll();
    const show = () => void this.content().scrollToBottom(SCROLL_TIME);
    afterNextRender(show, { injector: this.injector });
  }

  private async loadPlan(): Promise<void> {
    const planId = this.data.getPlan()?.id ?? '';
    try {
      const detail = () => this.planning.getProductionPlanDetail(planId, true);
      this.inHand.show(await this.work.cover(detail));
    } catch {
      this.hasFailed.set(true);
    }
  }
}

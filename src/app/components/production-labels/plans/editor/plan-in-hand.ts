/*
 * Holds one production plan in a signal and derives its header, products and ingredients from it.
 * `show` has to come first, as changes do nothing while there is no plan. Edits never alter the
 * plan in place: `change` puts a copy into the signal, which refreshes whatever was derived. New
 * lines are fetched from the planning service before anything is set, so a failed request leaves
 * the plan as it was.
 */
import { computed, inject, Injectable, signal } from '@angular/core';
import type { FoundProduct } from '../../../../../common/inventory/inventory-product.service';
import type {
  PlanLine,
  ProductionPlan,
} from '../../../../../common/transactions/production-plan-records';
import { ProductionPlanningService } from '../../../../../common/transactions/production-plan.service';
import { Dialogs } from '../../../../core/dialogs/dialogs';
import { errorPopup } from '../../../../core/dialogs/error-popup';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { isIngredient, isProduction, summedIngredients, withPlannedQuantity } from '../plan-lines';
import { ProductionCommonDataService } from '../production-common-data.service';
import type { PlanInWork } from '../production-data.service';

/** The plan that the editor shows. What is changed here is saved only when somebody asks for it. */
@Injectable()
export class PlanInHand {
  private readonly planning = inject(ProductionPlanningService);
  private readonly data = inject(ProductionCommonDataService);
  private readonly dialogs = inject(Dialogs);
  private readonly work = inject(ScreenWork);

  /** Null until it is loaded. */
  readonly inWork = signal<PlanInWork | null>(null);
  /** The service has it as it is here. */
  isSaved = false;
  readonly header = computed(() => this.inWork()?.plan.transactionHeader ?? null);
  private readonly lines = computed(() => this.inWork()?.plan.transactionLines ?? []);
  /** Not signed off. */
  readonly isOpen = computed(() => !!this.header() && !this.header()!.delivered);
  readonly production = computed(() => this.lines().filter(isProduction));
  /**
   * Ingredients show line by line as the plan came, until a quantity is planned here; from then on
   * they are summed.
   */
  readonly rawIngredients = computed(() =>
    this.inWork()?.isSummed ? summedIngredients(this.lines()) : this.lines().filter(isIngredient),
  );

  /**
   * The `!` holds because `isOpen` is true only with a header, and so with a loaded plan. A plan
   * that is signed off has nothing to save.
   */
  hasUnsavedChanges(): boolean {
    return this.isOpen() && !this.isSaved && this.inWork()!.isChanged;
  }

  /**
   * Starts afresh: both flags of an earlier plan are dropped.
   */
  show(plan: ProductionPlan): void {
    this.inWork.set({ plan, isChanged: false, isSummed: false });
  }

  /**
   * Signs the plan off only in this copy. `isOpen` turns false with it, and so does
   * `hasUnsavedChanges`.
   */
  markDelivered(): void {
    this.change((plan) => ({
      ...plan,
      transactionHeader: { ...plan.transactionHeader, delivered: true },
    }));
  }

  /** Plans a quantity with all that it takes. When that cannot be found out nothing changes, and this gives false. */
  async prepProduct(line: PlanLine, quantityIn: number): Promise<boolean> {
    // Stays empty for a quantity of 0, which needs no ingredients and sends no request.
    let suggested: PlanLine[] = [];
    try {
      if (quantityIn > 0) suggested = await this.work.cover(() => this.ingredientsOf(line));
    } catch {
      const text = `The ingredients of ${line.lineItemDescription} could not be loaded. Its planned quantity stays as it was.`;
      // Somebody who has left the screen gets no alert, but the caller still gets false.
      if (!this.work.isOver) await this.dialogs.alert(errorPopup(text));
      return false;
    }
    this.changeLines((lines) => withPlannedQuantity(lines, line, quantityIn, suggested));
    this.inWork.update((its) => its && { ...its, isChanged: true, isSummed: true });
    return true;
  }

  /** False when the product was not added, which has been said then. */
  async getNewLine({ id, unitId, description }: FoundProduct): Promise<boolean> {
    // Looks through all lines of the plan, not only those in `production`.
    if (this.lines().some(({ productId }) => productId === id)) {
      this.work.say({ text: `${description} is in this plan already.` });
      return false;
    }
    const product = { productId: id, quantityOrdered: 0, unitOfMeasureId: unitId };
    // A failed request and an empty answer both leave `line` undefined, and so end in the same
    // message.
    const [line] = await this.work
      .cover(() => this.suggestedLines([product]))
      .catch((): PlanLine[] => []);
    if (!line) {
      this.work.say(errorPopup(`${description} could not be added. Please try again.`));
      return false;
    }
    this.changeLines((lines) => [...lines, line]);
    this.inWork.update((its) => its && { ...its, isChanged: true });
    return true;
  }

  /** Opens or closes what a product is made of. */
  async toggleVisibility(line: PlanLine): Promise<void> {
    const visibility = !line.visibility;
    const componentProducts = visibility
      ? await this.work
          .cover(() => this.data.loadRecipeComponents(line.productId))
          .catch(() => undefined)
      : line.componentProducts;
    const toggled = { ...line, visibility, componentProducts };
    // The line is found by identity. One that was replaced during the fetch matches nothing, and
    // its replacement stays untouched.
    this.changeLines((lines) => lines.map((other) => (other === line ? toggled : other)));
  }

  /**
   * Takes two requests, one for the recipe's components and one for plan lines made of them;
   * without components the second is left out. The planned quantity plays no part here, it goes to
   * `withPlannedQuantity`.
   */
  private async ingredientsOf({ productId }: PlanLine): Promise<PlanLine[]> {
    const components = await this.planning.getProductComponentsWithNoSalesMode(productId);
    if (!components.length) return [];
    return this.suggestedLines(
      components.map(({ componentProduct, quantity, unitOfMeasure }) => ({
        productId: componentProduct?.id,
        quantity,
        unitOfMeasureId: unitOfMeasure?.id,
      })),
    );
  }

  private suggestedLines(
    products: Parameters<ProductionPlanningService['getSuggestedTransactionLines']>[0]['products'],
  ): Promise<PlanLine[]> {
    // Needs a loaded plan, as there are no ids to take from a null header.
    const { outletId: companyId, partnerCompanyId } = this.header()!;
    return this.planning.getSuggestedTransactionLines({ companyId, partnerCompanyId, products });
  }

  private changeLines(change: (lines: readonly PlanLine[]) => PlanLine[]): void {
    this.change((plan) => ({ ...plan, transactionLines: change(plan.transactionLines) }));
  }

  private change(change: (plan: ProductionPlan) => ProductionPlan): void {
    this.inWork.update((its) => its && { ...its, plan: change(its.plan) });
  }
}

import { inject, Injectable } from '@angular/core';
import {
  type FoundProduct,
  InventoryProductService,
} from '../../../../common/inventory/inventory-product.service';
import {
  InventoryComponentService,
  type ProductComponent,
} from '../../../../common/recipes/inventory-component.service';
import { RecipeBookService } from '../../../../common/recipes/recipe-book.service';
import { LocalStorageService } from '../../../../common/storage/local-storage.service';
import type {
  PlanHeader,
  ProductionPlan,
} from '../../../../common/transactions/production-plan-records';
import { ProductionPlanningService } from '../../../../common/transactions/production-plan.service';
import type { CommandAnswer } from '../../../../common/transactions/transaction-records';
import { TransactionService } from '../../../../common/transactions/transaction.service';
import { Clock } from '../../../core/clock';
import { planToSave } from './plan-lines';
import { type PlanBadge, productionState } from './production-state';

export type ListedPlan = PlanHeader & PlanBadge;

/** The service has not taken or deleted a plan. The message is its own, and can be empty. */
export class PlanRefused extends Error {}

/** What the screens of the production plans read from the service, and send to it. */
@Injectable({ providedIn: 'root' })
export class ProductionCommonDataService {
  private readonly transactions = inject(TransactionService);
  private readonly planning = inject(ProductionPlanningService);
  private readonly products = inject(InventoryProductService);
  private readonly recipeBooks = inject(RecipeBookService);
  private readonly components = inject(InventoryComponentService);
  private readonly storage = inject(LocalStorageService);
  private readonly clock = inject(Clock);

  async loadTransactions(companyId: string, transactionTypeId: string): Promise<ListedPlan[]> {
    const params = { companyId, transactionTypeId, delivered: 'any' as const };
    const { data } = await this.transactions.getTransactions({ params });
    const today = this.clock.today();
    return ((data ?? []) as PlanHeader[]).map((plan) => ({
      ...plan,
      ...productionState(plan, today),
    }));
  }

  /** Rejects with `PlanRefused` when the service answers, but has not saved the plan. */
  async saveProductionPlanTransaction(
    plan: ProductionPlan,
    typeIdForChecking: number,
  ): Promise<CommandAnswer> {
    const sent = planToSave(plan, this.storage.get('currentPersonId'));
    const answer = await this.planning.savePlan(sent, typeIdForChecking);
    if (answer?.result !== 'SUCCESS') throw new PlanRefused(answer?.payload ?? '');
    return answer;
  }

  /** Rejects with `PlanRefused` when the service answers, but has not deleted the plan. */
  async deleteTransaction(id: string): Promise<void> {
    const answer = await this.transactions.deleteTransaction(id);
    if (answer?.result !== 'SUCCESS') throw new PlanRefused(answer?.payload ?? '');
  }

  /** Finds what an outlet makes by recipes. */
  searchProduct(description: string, outletId: string): Promise<FoundProduct[]> {
    return this.products.getProductsByCompany(outletId, {
      view: 'STOCK_BASIC',
      notOrderable: 'false',
      discontinued: 'false',
      stockitem: true,
      recipe: true,
      saleItem: false,
      description,
    });
  }

  /** What the product's current recipe takes; nothing without one. */
  async loadRecipeComponents(productId: string): Promise<ProductComponent[]> {
    const books = await this.recipeBooks.getRecipeByProductId(productId);
    const current = books.find(({ recipeBook }) => recipeBook.status === 'Current');
    if (!current) return [];
    return this.components.getProductComponentsByProductIdWithUnits(current.recipeBook.id);
  }
}

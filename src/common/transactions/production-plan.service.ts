import { inject, Injectable } from '@angular/core';
import { ApiService } from '../api.service';
import { ServerHttp } from '../http/server-http';
import type { ProductComponent } from '../recipes/inventory-component.service';
import type { PlanLine, ProductionPlan, SuggestedLinesRequest } from './production-plan-records';
import type { CommandAnswer } from './transaction-records';

/** What outlets plan to make, at the service. */
@Injectable({ providedIn: 'root' })
export class ProductionPlanningService {
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);

  async getProductionPlanDetail(planId: string, withIngredients: boolean): Promise<ProductionPlan> {
    const url = this.api.getUrl(`productionPlanning/plan/${encodeURIComponent(planId)}`);
    return this.http.getRecord<ProductionPlan>(url, {
      params: { withIngredients },
    });
  }

  /** Lines to add to a plan, which the service does not store. */
  async getSuggestedTransactionLines(request: SuggestedLinesRequest): Promise<PlanLine[]> {
    const url = this.api.getUrl('productionPlanning/suggestedLines');
    return (await this.http.post<PlanLine[] | null>(url, request)).data ?? [];
  }

  /** What has to be taken from stock to make one unit of a product. */
  async getProductComponentsWithNoSalesMode(productId: string): Promise<ProductComponent[]> {
    const url = this.api.getUrl(
      `productionPlanning/product/${encodeURIComponent(productId)}/components`,
    );
    return (await this.http.get<ProductComponent[] | null>(url)).data ?? [];
  }

  /** Stores a whole plan; lines that it no longer has are deleted. */
  async savePlan(plan: ProductionPlan, typeIdForChecking: number): Promise<CommandAnswer | null> {
    const url = this.api.getUrl('TransactionServiceManager/transaction');
    const params = { typeIdForChecking, productionPlanning: true, deleteExistingLines: true };
    return (await this.http.post<CommandAnswer | null>(url, plan, { params })).data;
  }

  /** Follows the sign-off of a plan. */
  async productionPlanCleanup(planId: string): Promise<void> {
    const url = this.api.getUrl(`productionPlanning/plan/${encodeURIComponent(planId)}/cleanup`);
    await this.http.post(url, {});
  }
}

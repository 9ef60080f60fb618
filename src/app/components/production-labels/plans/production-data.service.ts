import { Injectable } from '@angular/core';
import type {
  PlanHeader,
  ProductionPlan,
} from '../../../../common/transactions/production-plan-records';

/** A plan with changes that the service does not have. */
export interface PlanInWork {
  plan: ProductionPlan;
  /** A quantity or a product of it is not saved. */
  isChanged: boolean;
  /** A planned quantity has been changed, and ingredients show added up since. */
  isSummed: boolean;
}

/** Carries the chosen plan from the list to the editor, and over a look at a recipe. */
@Injectable({ providedIn: 'root' })
export class ProductionDataService {
  private plan: PlanHeader | null = null;
  /** Where somebody has gone to read a recipe's method, and will come back. */
  planInWork: PlanInWork | null = null;

  setPlan(plan: PlanHeader): void {
    this.plan = plan;
  }

  getPlan(): PlanHeader | null {
    return this.plan;
  }
}

import { inject, Injectable } from '@angular/core';
import { TransitionService } from '@uirouter/core';
import type {
  PlanHeader,
  ProductionPlan,
} from '../../../../common/transactions/production-plan-records';
import { Dialogs } from '../../../core/dialogs/dialogs';
import { mayDiscard } from '../../../core/navigation/leave-question';
import { leavesScreenInPlace, type ScreenState } from '../../../core/navigation/screen-state';

const PLAN_EDITOR = 'tab.productionPlanning';
export const RECIPE_METHOD = 'tab.recipe-method';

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

  constructor() {
    const dialogs = inject(Dialogs);
    const transitions = inject(TransitionService);
    const isElsewhere = (to?: object) =>
      ![PLAN_EDITOR, RECIPE_METHOD].includes((to as ScreenState).name) &&
      !leavesScreenInPlace(to as ScreenState);
    // The editor has ended, and can ask nobody who goes on from the method.
    transitions.onBefore({ from: RECIPE_METHOD, to: 'tab.**' }, async (way) => {
      if (!this.hasChanges() || !isElsewhere(way.to())) return true;
      if (dialogs.busy() || !(await mayDiscard(dialogs))) return false;
      this.planInWork = null;
      return true;
    });
    transitions.onSuccess({ to: isElsewhere }, () => void (this.planInWork = null));
  }

  setPlan(plan: PlanHeader): void {
    this.plan = plan;
  }

  getPlan(): PlanHeader | null {
    return this.plan;
  }

  private hasChanges(): boolean {
    const { isChanged, plan } = this.planInWork ?? {};
    return !!isChanged && !plan!.transactionHeader.delivered;
  }
}

import { inject, Injectable } from '@angular/core';
import { StateService } from '@uirouter/core';
import type { ProductionPlan } from '../../../../../common/transactions/production-plan-records';
import { ProductionPlanningService } from '../../../../../common/transactions/production-plan.service';
import { Dialogs } from '../../../../core/dialogs/dialogs';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { PlanRefused, ProductionCommonDataService } from '../production-common-data.service';
import { PlanInHand } from './plan-in-hand';

/** Saves a plan, and signs off what has been made. */
@Injectable()
export class PlanSaving {
  private readonly data = inject(ProductionCommonDataService);
  private readonly planning = inject(ProductionPlanningService);
  private readonly inHand = inject(PlanInHand);
  private readonly states = inject(StateService);
  private readonly dialogs = inject(Dialogs);
  private readonly work = inject(ScreenWork);

  async saveProduction(): Promise<void> {
    if (this.dialogs.busy()) return;
    const plan = this.inHand.inWork()?.plan;
    if (plan) await this.saveTransaction(plan, false);
  }

  async signOffProduction(): Promise<void> {
    if (this.dialogs.busy()) return;
    const isSure = await this.dialogs.confirm(
      {
        title: 'Warning',
        text: 'Are you sure you want to save tha plan and mark it as completed?',
        closesWithScreen: true,
      },
      { no: 'No', yes: 'Yes' },
    );
    const plan = this.inHand.inWork()?.plan;
    if (isSure && plan) await this.saveTransaction(plan, true);
  }

  private async saveTransaction(plan: ProductionPlan, delivered: boolean): Promise<void> {
    const { transactionHeader } = plan;
    // The plan in hand stays open until the service has it.
    const sent = delivered
      ? { ...plan, transactionHeader: { ...transactionHeader, delivered } }
      : plan;
    try {
      await this.work.cover(async () => {
        const { payload } = await this.data.saveProductionPlanTransaction(sent, 0);
        if (!delivered) return;
        this.inHand.markDelivered();
        await this.planning.productionPlanCleanup(payload ?? '');
      });
    } catch (error) {
      return this.dialogs.alert({
        icon: 'alert',
        title: 'Error',
        subtitle: 'Production plan not saved!',
        text: error instanceof PlanRefused ? error.message : '',
      });
    }
    this.inHand.isSaved = true;
    if (!this.work.isOver) void this.states.go('tab.productionPlanningList');
  }
}

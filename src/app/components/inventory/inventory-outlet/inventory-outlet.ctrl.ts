/*
 * Serves two screens with one outlet chooser: it stores the picked outlet and then goes to the
 * orders or to the counts, depending on the state that it was opened under.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { StateService } from '@uirouter/core';
import { CURRENT_SCREEN } from '../../../core/navigation/current-screen';
import { OutletChoice } from '../../../domain/outlets/outlet-choice';
import { OutletChooser } from '../../../domain/outlets/outlet-chooser';

/** Chooses the outlet whose counts, or whose orders, are to be seen. */
@Component({
  selector: 'inventory-outlet',
  imports: [OutletChooser],
  template: '<outlet-chooser (chosen)="setCurrentCompanyId($event)" />',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InventoryOutletCtrl {
  private readonly outlets = inject(OutletChoice);
  private readonly states = inject(StateService);
  /**
   * Settled once at creation; every state name but this one leads to the counts.
   */
  private readonly isForOrders = inject(CURRENT_SCREEN).state.name === 'tab.ordersOutlet';

  protected setCurrentCompanyId(outletId: string): void {
    // Stored first, since the transition carries no outlet.
    this.outlets.choose(outletId);
    void this.states.go(this.isForOrders ? 'tab.orders' : 'tab.inventoryCount');
  }
}

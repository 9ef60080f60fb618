/*
 * Sends each kind of count to the same editor route and tells them apart by the stateName
 * parameter. The id that goes with it is a count type's for a new count and the count's own
 * otherwise.
 */
import { inject, Injectable } from '@angular/core';
import { StateService } from '@uirouter/core';
import type { CountType } from '../../../../common/inventory/count-records';

/** Opens counts in the count editor. */
@Injectable({ providedIn: 'root' })
export class CountLinks {
  private readonly states = inject(StateService);

  openNew(type: CountType): void {
    this.open('inventoryCountListView', type.countTypeId, type.description);
  }

  openSubmitted(countId: string, name: string | undefined): void {
    this.open('inventoryCountEdit', countId, name);
  }

  openLocal(countId: string, name = ''): void {
    this.open('inventoryCountEditLocal', countId, name);
  }

  /**
   * A missing name becomes an empty text through the default value.
   */
  private open(stateName: string, id: string, countTypeName = ''): void {
    void this.states.go('tab.inventoryCountEdit', { stateName, countTypeName, id });
  }
}

import { inject, Injectable } from '@angular/core';
import { StateService } from '@uirouter/core';
import type { CountType } from '../../../../../common/inventory/count-records';
import { CountHandOver } from '../count-hand-over';

/** Opens counts in the count editor. */
@Injectable({ providedIn: 'root' })
export class CountLinks {
  private readonly states = inject(StateService);
  private readonly handOver = inject(CountHandOver);
  protected readonly editor: string = 'tab.inventoryCountEdit';

  /** The new count can take the place of one in progress. */
  openNew(type: CountType, replacedCount: string | null = null): void {
    this.open('inventoryCountListView', type.countTypeId, type.description, replacedCount);
  }

  openSubmitted(countId: string, name: string | undefined): void {
    this.open('inventoryCountEdit', countId, name);
  }

  openLocal(countId: string, name = ''): void {
    this.open('inventoryCountEditLocal', countId, name);
  }

  private open(
    stateName: string,
    id: string,
    countTypeName = '',
    replacedCount: string | null = null,
  ): void {
    this.handOver.replacedCount.set(replacedCount);
    this.states
      .go(this.editor, { stateName, countTypeName, id })
      // An editor that did not open must leave nothing for the next one to delete.
      .catch(() => this.handOver.replacedCount.set(null));
  }
}

import { computed, inject, Injectable, signal } from '@angular/core';
import { StateService } from '@uirouter/core';
import { CURRENT_SCREEN } from '../../../../core/navigation/current-screen';
import type { StockTake } from '../../../../domain/inventory/stock-take-tables';
import { CountHandOver } from '../count-hand-over';

/** Where the local copy came from when the editor opened. */
export type CountOrigin = 'new count' | 'submitted count' | 'count in progress';

/** The count that the editor works on, always a copy on the device. */
@Injectable()
export class CountInHand {
  private readonly states = inject(StateService);
  private readonly screen = inject(CURRENT_SCREEN);
  private readonly handOver = inject(CountHandOver);

  /** As it was when the editor opened it. */
  readonly count = signal<StockTake | null>(null);
  /** Opened from the waste screens. */
  readonly isWasteMode = this.screen.state.name === 'tab.inventoryCountWasteEdit';

  /** The address of a count in progress can come without it. */
  readonly typeName = computed(() => {
    const count = this.count();
    const type = this.handOver.countTypes().find((its) => its.countTypeId === count?.typeId);
    return (
      String(this.screen.params['countTypeName'] ?? '') ||
      (type?.description ?? count?.description ?? '')
    );
  });

  get id(): string {
    return this.count()?.id ?? '';
  }

  /** Leaves the editor for the list that it belongs to. */
  backToInventoryCountList(): void {
    void this.states.go(this.isWasteMode ? 'tab.wasteCount' : 'tab.inventoryCount');
  }
}

/*
 * Loads the units of measure and offers them as a choice field. A form provides Units and calls
 * load; UnitChoice injects that same instance, shows its choices and emits the picked id without
 * keeping it. If loading fails, its load-state can call load again.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  Injectable,
  input,
  output,
} from '@angular/core';
import type { DescribedRecord } from '../../../../common/described-record';
import { InventoryProductService } from '../../../../common/inventory/inventory-product.service';
import { LocalStorageService } from '../../../../common/storage/local-storage.service';
import { LoadedList } from '../../../core/async/loaded-list';
import { ChoiceField } from '../../../core/widgets/fields/choice-field';
import { LoadState } from '../../../core/widgets/loading/load-state';
import { inOrderOf } from '../../../core/format/in-order-of';

/** The corporate's units of measure, for the form that provides them. */
@Injectable()
export class Units {
  private readonly client = inject(InventoryProductService);
  private readonly storage = inject(LocalStorageService);

  readonly list = new LoadedList<DescribedRecord>();
  /**
   * Undefined until there are entries; sorted in a copy.
   */
  readonly choices = computed(() =>
    this.list.entries()?.toSorted(inOrderOf(({ description }) => description)),
  );

  async load(): Promise<void> {
    // Read from storage at each load, and '' where none is stored. One value serves both the list
    // and the request, so the two cannot differ.
    const corporateId = this.storage.get('currentCorporateId') ?? '';
    await this.list.load(corporateId, () => this.client.getUnits(corporateId));
  }
}

@Component({
  selector: 'unit-choice',
  imports: [ChoiceField, LoadState],
  template: `
    <choice-field
      label="Unit (required)"
      text="description"
      [options]="units.choices()"
      [fault]="showsMissing() && !unitId() && 'Required'"
      [value]="unitId()"
      (chosen)="chosen.emit($event)"
    />
    <load-state onlyFailure what="The units" [of]="units.list" (again)="units.load()" />
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--space-4);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class UnitChoice {
  /**
   * Both null and '' count as not chosen and show "Required" once showsMissing is set.
   */
  readonly unitId = input.required<string | null>();
  readonly showsMissing = input.required<boolean>();
  readonly chosen = output<string>();
  /**
   * Not provided by this component: without a provider further up, inject throws.
   */
  protected readonly units = inject(Units);
}

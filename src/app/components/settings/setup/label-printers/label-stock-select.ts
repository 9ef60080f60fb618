/*
 * Lets the user choose one label stock from a list that is requested for the current corporate id
 * as soon as the component is created. The choice goes to the parent through a two-way model, and
 * the parent needs to bring no more than an id to have an entry preselected. When the list cannot
 * be loaded, a notice appears that can run the same load again.
 */
import { ChangeDetectionStrategy, Component, inject, input, model } from '@angular/core';
import type { LabelStock } from '../../../../../common/printing/label-printer';
import { PrintingService } from '../../../../../common/printing/printing.service';
import { LocalStorageService } from '../../../../../common/storage/local-storage.service';
import { LoadedList } from '../../../../core/async/loaded-list';
import { ChoiceField } from '../../../../core/widgets/fields/choice-field';
import { NotLoaded } from '../../../../core/widgets/not-loaded';

/** The choice of the labels that lie in a printer. No printer can be saved without it. */
@Component({
  selector: 'label-stock-select',
  imports: [ChoiceField, NotLoaded],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <choice-field
      label="Label Stock*"
      [options]="stocks.entries()"
      text="description"
      placeholder="Required"
      [fault]="missing() && !stock() && 'Required'"
      [value]="stock()?.id"
      (chosen)="choose($event)"
    />
    @if (stocks.failed()) {
      <not-loaded what="The label stocks" (again)="load()" />
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--space-2);
    }
  `,
})
export class LabelStockSelect {
  private readonly printing = inject(PrintingService);
  private readonly corporateId = inject(LocalStorageService).get('currentCorporateId') ?? '';

  protected readonly stocks = new LoadedList<LabelStock>();
  readonly stock = model<Pick<LabelStock, 'id'> | null>(null);
  /** Whether it is marked while there is none. */
  readonly missing = input(false);

  constructor() {
    // A constructor cannot wait, so the template follows the state of stocks instead.
    void this.load();
  }

  protected choose(id: string): void {
    // An id that is not in the list, or a choice before the list is there, clears the stock to
    // null, and with missing set the field is then marked.
    this.stock.set(this.stocks.entries()?.find((stock) => stock.id === id) ?? null);
  }

  protected async load(): Promise<void> {
    await this.stocks.load(this.corporateId, () =>
      this.printing.getFilteredLabelsByTemplates(this.corporateId),
    );
  }
}

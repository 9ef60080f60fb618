import { ChangeDetectionStrategy, Component, inject, input, model } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import type { LabelStock } from '../../../../../common/printing/label-printer';
import { PrintingService } from '../../../../../common/printing/printing.service';
import { LocalStorageService } from '../../../../../common/storage/local-storage.service';
import { LoadedList } from '../../../../core/async/loaded-list';

/** The choice of the labels that lie in a printer. No printer can be saved without it. */
@Component({
  selector: 'label-stock-select',
  imports: [IonButton, IonSelect, IonSelectOption],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-select
      interface="popover"
      fill="outline"
      labelPlacement="stacked"
      label="Label Stock*"
      placeholder="Required"
      errorText="Required"
      [class.ion-invalid]="missing() && !stockId()"
      [class.ion-touched]="missing() && !stockId()"
      [disabled]="!stocks.entries()"
      [value]="stockId()"
      (ionChange)="stockId.set($event.detail.value)"
    >
      @for (stock of stocks.entries(); track stock.id) {
        <ion-select-option [value]="stock.id">{{ stock.description }}</ion-select-option>
      }
    </ion-select>
    @if (stocks.failed()) {
      <p role="alert">The label stocks could not be loaded.</p>
      <ion-button fill="outline" [disabled]="stocks.loading()" (click)="load()">
        Try Again
      </ion-button>
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--space-2);
    }
    p {
      margin: 0;
    }
    ion-button {
      justify-self: start;
    }
  `,
})
export class LabelStockSelect {
  private readonly printing = inject(PrintingService);
  private readonly corporateId = inject(LocalStorageService).get('currentCorporateId') ?? '';

  protected readonly stocks = new LoadedList<LabelStock>();
  readonly stockId = model<string | null>(null);
  /** Somebody has tried to save. */
  readonly missing = input(false);

  constructor() {
    void this.load();
  }

  protected async load(): Promise<void> {
    await this.stocks.load(this.corporateId, () =>
      this.printing.getFilteredLabelsByTemplates(this.corporateId),
    );
  }
}

/*
 * Lets the notes and coins of each till be entered and emits the counted tills on save. The tills'
 * source and the CashCount both belong to the injected model, so this component holds no amounts
 * itself.
 */
import { DecimalPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import type { CashCountItem } from '../../../../../common/cash/cash-sheet-records';
import { CurrencyLoadService } from '../../../../core/format/currency-load.service';
import { AmountField } from '../../../../core/widgets/fields/amount-field';
import { faultFinder } from '../../../../core/widgets/fields/fault-finder';
import { LoadState } from '../../../../core/widgets/loading/load-state';
import { OsdManagerModel } from '../osd-manager-model';

/** The notes and coins in each till are counted. */
@Component({
  selector: 'cash-entry',
  imports: [AmountField, DecimalPipe, IonButton, IonContent, LoadState],
  templateUrl: './osd-cash-entry.view.html',
  styleUrl: './step.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OsdCashEntryController {
  /**
   * Stands first because the fields below read it while they are initialised.
   */
  private readonly cashUp = inject(OsdManagerModel);
  private readonly showFault = faultFinder();

  readonly done = output<CashCountItem[]>();

  protected readonly source = this.cashUp.posSiteItems;
  protected readonly cash = this.cashUp.entries.cash;
  protected readonly currency = inject(CurrencyLoadService).symbol;

  constructor() {
    // Asks again if the tills are missing or empty, unless they are loading.
    this.source.readMissing();
  }

  protected save(): void {
    const items = this.cash.items();
    // Null means that an amount is mistyped, as with notes of 10 and coins of NaN. With no till
    // touched the list is empty, and it is still emitted.
    if (items) this.done.emit(items);
    else this.showFault();
  }
}

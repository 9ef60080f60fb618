import { CurrencyPipe, DecimalPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { cardOutline, cashOutline, giftOutline, starOutline } from 'ionicons/icons';
import { totalOf } from '../../../../core/format/amounts';
import { CurrencyLoadService } from '../../../../core/format/currency-load.service';
import {
  ConvertLocalDateToUserLocalePipe,
  ConvertTimeFormatPipe,
} from '../../../../core/format/display.pipes';
import { FrameTitle } from '../../../../core/frame/title-bar';
import { LoadState } from '../../../../core/widgets/loading/load-state';
import { OutletDay } from '../../outlet-day';
import { checkLines, errorLines } from './check-lines';
import { CheckLineRows } from './check-line-rows';
import { paidBy } from './paid-by';

addIcons({ cardOutline, cashOutline, giftOutline, starOutline });

/** One check: what was sold, what was taken off, and how it was paid. */
@Component({
  selector: 'outlet-check-detail',
  imports: [
    CheckLineRows,
    ConvertLocalDateToUserLocalePipe,
    ConvertTimeFormatPipe,
    CurrencyPipe,
    DecimalPipe,
    FrameTitle,
    IonContent,
    IonIcon,
    LoadState,
  ],
  templateUrl: './outlet-check-detail.view.html',
  styleUrls: ['../../../../core/widgets/figures.css', './outlet-check-detail.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OutletCheckDetailCtrl {
  protected readonly day = inject(OutletDay);
  protected readonly symbol = inject(CurrencyLoadService).symbol;

  protected readonly header = computed(() => this.day.checkDetail.record()?.header);
  protected readonly lines = computed(() => checkLines(this.day.checkDetail.record()?.lines));
  protected readonly errorLines = computed(() =>
    errorLines(this.day.checkDetail.record()?.errorLines),
  );
  protected readonly payments = computed(() => paidBy(this.day.checkDetail.record()?.payments));
  protected readonly totalOf = totalOf;

  constructor() {
    this.load();
  }

  protected load(): void {
    const check = this.day.check();
    if (check) void this.day.loadCheckDetail(check);
  }
}

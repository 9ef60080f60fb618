/*
 * Shows a fixed grid of cards, each a title, a figure and a label, below a mark that says the data
 * is a sample. Nothing is fetched for the figures: they are constants, and only the currency
 * symbol comes from a service. The unit of a card decides how its figure is written.
 */
import { CurrencyPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { CurrencyLoadService } from '../../app/core/format/currency-load.service';
import { FrameTitle } from '../../app/core/frame/title-bar';
import { SampleMark } from './sample-mark';

/**
 * Only 'money' goes through the currency pipe. Otherwise the unit is printed straight behind the
 * figure: 39 with '%' reads 39%, and 4 without a unit reads 4, as Angular prints nothing for
 * undefined.
 */
interface SampleCard {
  title: string;
  figure: number;
  label: string;
  unit?: 'money' | '%';
}

const netSales: SampleCard = { title: 'Net Sales', figure: 90_000, label: 'Total', unit: 'money' };
const guestChecks: SampleCard = { title: 'Guest Checks', figure: 4, label: 'Checks' };
const forecast: SampleCard = {
  title: 'Sales Forecast NF',
  figure: 2893,
  label: 'Per Month',
  unit: 'money',
};

/** Invented figures of an outlet. */
@Component({
  selector: 'outlet-summary',
  imports: [CurrencyPipe, FrameTitle, IonContent, SampleMark],
  template: `
    <ng-container *frameTitle>Outlet Summary</ng-container>
    <ion-content>
      <div class="column">
        <sample-mark />
        <ul>
          @for (card of cards; track $index) {
            <li>
              <a href="#/tab/checks">
                <strong>{{ card.title }}</strong>
                <span class="figure">
                  @if (card.unit === 'money') {
                    {{ card.figure | currency: undefined : symbol() : '1.0-0' }}
                  } @else {
                    {{ card.figure }}{{ card.unit }}
                  }
                </span>
                <small>{{ card.label }}</small>
              </a>
            </li>
          }
        </ul>
      </div>
    </ion-content>
  `,
  styles: `
    ul {
      display: grid;
      grid-template-columns: repeat(auto-fill, minmax(150px, 1fr));
      gap: var(--space-3);
      padding: 0;
      margin: 0;
      list-style: none;
    }
    a {
      display: grid;
      gap: var(--space-1);
      justify-items: center;
      padding: var(--space-4) var(--space-2);
      color: var(--ink);
      text-align: center;
      text-decoration: none;
      background: var(--surface);
      border: 1px solid var(--line);
      border-radius: var(--radius);
    }
    .figure {
      font-size: var(--text-title);
    }
    small {
      font-size: 0.875rem;
      color: var(--ink-soft);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OsselCtrl {
  /**
   * Kept uncalled, since the template calls it for each money card. The pipe shows this symbol
   * without decimals, as '1.0-0' asks for.
   */
  protected readonly symbol = inject(CurrencyLoadService).symbol;
  /**
   * The order here is the order on the screen. Some cards stand here several times as the same
   * object, forecast four times, so the template tracks by $index: neither object nor title would
   * tell them apart.
   */
  protected readonly cards: readonly SampleCard[] = [
    netSales,
    netSales,
    guestChecks,
    guestChecks,
    { title: 'Total Labor', figure: 39, label: 'Per Month', unit: '%' },
    { title: 'Payments', figure: 519, label: 'Total', unit: 'money' },
    { ...forecast, title: 'Sales Forecast' },
    { title: 'Clocked In', figure: 18, label: 'Per Month' },
    forecast,
    forecast,
    forecast,
    forecast,
  ];
}

/*
 * Shows one table of balances per partner, for customers or for suppliers depending on the type
 * that the route supplies. That type decides the title, goes into the request and is handed on
 * when a row is opened. The list is loaded on creation, on every change of outlet and when the
 * user asks to try again, each time through the same method.
 */
import { CurrencyPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { StateService } from '@uirouter/core';
import { LoadedList } from '../../../app/core/async/loaded-list';
import { Dialogs } from '../../../app/core/dialogs/dialogs';
import { listen } from '../../../app/core/event-bus';
import { CurrencyLoadService } from '../../../app/core/format/currency-load.service';
import { FrameTitle } from '../../../app/core/frame/title-bar';
import { CURRENT_SCREEN } from '../../../app/core/navigation/current-screen';
import { LoadState } from '../../../app/core/widgets/loading/load-state';
import { OutletChoice } from '../../../app/domain/outlets/outlet-choice';
import type { PartnerStatement } from '../../../common/banking/banking-records';
import { BankingService } from '../../../common/banking/banking.service';

/** What each customer owes to the outlet, or what it owes to each supplier. */
@Component({
  selector: 'partner-statements',
  imports: [CurrencyPipe, FrameTitle, IonContent, LoadState],
  template: `
    <ng-container *frameTitle>{{ title }}</ng-container>
    <ion-content>
      <div class="column">
        <load-state what="The statements" [of]="statements" (again)="load()" />
        @if (statements.entries(); as entries) {
          <table>
            <thead>
              <tr>
                <th>Partner</th>
                <th class="figure">Balance</th>
                <th class="figure">Overdue</th>
              </tr>
            </thead>
            <tbody>
              @for (line of entries; track line.partnerCompanyId) {
                <tr (click)="open(line)">
                  <td>
                    <button type="button">{{ line.partnerCompanyName }}</button>
                  </td>
                  <td class="figure">{{ line.balanceDue | currency: undefined : symbol() }}</td>
                  <td class="figure">{{ line.balanceOverdue | currency: undefined : symbol() }}</td>
                </tr>
              }
            </tbody>
          </table>
          @if (!entries.length) {
            <p class="empty-note">No open invoices</p>
          }
        }
      </div>
    </ion-content>
  `,
  styleUrl: '../../../app/core/widgets/figures.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StatementsCtrl {
  private readonly client = inject(BankingService);
  private readonly outlets = inject(OutletChoice);
  private readonly states = inject(StateService);
  private readonly dialogs = inject(Dialogs);
  /**
   * Read once, so the direction stays fixed for the life of the screen. It must come before the
   * title, whose initializer uses it.
   */
  private readonly type = inject(CURRENT_SCREEN).params['type'] as string;

  /**
   * Any type other than ACCOUNTS_PAYABLE gets the customer title.
   */
  protected readonly title =
    this.type === 'ACCOUNTS_PAYABLE' ? 'Supplier Statement' : 'Customer Statement';
  protected readonly symbol = inject(CurrencyLoadService).symbol;
  protected readonly statements = new LoadedList<PartnerStatement>();

  constructor() {
    // The list belongs to one outlet, so it has to be fetched anew when another is chosen.
    listen('companyChanged', () => void this.load());
    void this.load();
  }

  protected async load(): Promise<void> {
    // Read at the start of each load and kept in a constant, so the id that labels the load and
    // the one in the request are the same even if the outlet changes meanwhile. It is empty where
    // no outlet is chosen.
    const outletId = this.outlets.current() ?? '';
    const isLoaded = await this.statements.load(outletId, () =>
      this.client.getPartnerStatements(outletId, this.type),
    );
    // The alert is not awaited, so this method finishes while it is still open. Each load that
    // reports false raises one.
    if (!isLoaded) void this.dialogs.alert({ text: 'GET failed!' });
  }

  protected open({ partnerCompanyId }: PartnerStatement): void {
    const { type } = this;
    // A row leads to the partner's overdue invoices whichever cell is clicked. With type
    // ACCOUNTS_PAYABLE and partner 4, the target gets that type, status OVERDUE and partnerId 4.
    void this.states.go('tab.invoices', { type, status: 'OVERDUE', partnerId: partnerCompanyId });
  }
}

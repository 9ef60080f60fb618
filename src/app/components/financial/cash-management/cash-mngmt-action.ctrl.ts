/*
 * Shows what can be done with the cash as tiles and opens the state behind the tile that is
 * tapped. The account's right decides whether the balance check is among them. The `config` and
 * `session` that came with the address are handed on to that check, which could not begin without
 * the first.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { StateService } from '@uirouter/core';
import type { CashConfig } from '../../../../common/cash/cash-session-records';
import { FrameTitle } from '../../../core/frame/title-bar';
import type { ActionRows, NavigationAction } from '../../../core/menu/navigation.service';
import { CURRENT_SCREEN } from '../../../core/navigation/current-screen';
import { UserPermission } from '../../../core/server/user-permission.service';
import { ActionTiles } from '../../../core/widgets/action-tiles/action-tiles';

/** What can be done with an outlet's cash. */
@Component({
  selector: 'cash-management-actions',
  imports: [ActionTiles, FrameTitle, IonContent],
  template: `
    <ng-container *frameTitle>{{ config.company.name }} - Cash Management</ng-container>
    <ion-content>
      <div class="column">
        <action-tiles [rows]="rows()" [open]="open" />
        @if (!mayCheck().allowed) {
          <p class="empty-note">No Actions Available</p>
        }
      </div>
    </ion-content>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CashMngmtActionCtrl {
  private readonly screen = inject(CURRENT_SCREEN);
  private readonly states = inject(StateService);

  /**
   * The state redirects when `config` is missing, so it is there by now; the cast itself checks
   * nothing.
   */
  protected readonly config = this.screen.params['config'] as CashConfig;
  /** The account's right, whoever has confirmed. */
  protected readonly mayCheck = inject(UserPermission).isAllowed('SESSION_EXPECTED_BALANCE').value;
  /**
   * One row in either case: two tiles with the right, the cash-up alone without it.
   */
  protected readonly rows = computed<ActionRows>(() => [
    this.mayCheck().allowed ? [CHECK_BALANCE, CASH_UP] : [CASH_UP],
  ]);

  /**
   * An arrow function keeps `this`, since the template hands the function itself to
   * `action-tiles`.
   */
  protected readonly open = (action: NavigationAction): void => {
    // Compares by identity, so the tiles must hand back the same object they were given, not a
    // copy.
    if (action === CASH_UP) void this.states.go('tab.osdCashManagment');
    else this.goToAction('CHECK_BALANCE');
  };

  private goToAction(action: 'CHECK_BALANCE'): void {
    const { config, session } = this.screen.params;
    void this.states.go('tab.cashMngmtBalanceCheck', { config, session, action });
  }
}

/**
 * Both constants may stand below the class because they are read only by an instance, after the
 * module has been evaluated.
 */
const CHECK_BALANCE: NavigationAction = {
  name: 'Check Balance',
  appIcon: 'calculator-outline.svg',
};
const CASH_UP: NavigationAction = { name: 'OSD Cash-Up', appIcon: 'calculator-outline.svg' };

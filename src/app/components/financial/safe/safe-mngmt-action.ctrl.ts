import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { FrameTitle } from '../../../core/frame/title-bar';
import type { ActionRows, NavigationAction } from '../../../core/menu/navigation.service';
import { ActionTiles } from '../../../core/widgets/action-tiles/action-tiles';
import type { BookedAction } from './safe-entries';
import { type SafeScreen, SafeStep } from './safe-step';

interface SafeTile extends NavigationAction {
  code: BookedAction;
  screen: SafeScreen;
}

/** What can be done with the chosen safe. */
@Component({
  selector: 'safe-actions',
  imports: [ActionTiles, FrameTitle, IonContent],
  providers: [SafeStep],
  template: `
    <ng-container *frameTitle>{{ step.session.safe.name }}</ng-container>
    <ion-content>
      <div class="column">
        <action-tiles [rows]="rows" [open]="goToAction" />
        @if (!step.config.allowedTransactionTypes?.length) {
          <p class="empty-note">No Actions Available</p>
        }
      </div>
    </ion-content>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SafeMngmtActionCtrl {
  protected readonly step = inject(SafeStep);

  /** What the outlet doesn't do leaves its place empty. */
  protected readonly rows: ActionRows = tiles.map((row) =>
    row.map((tile) => (this.step.isAllowed(tile.code) ? tile : undefined)),
  );

  protected readonly goToAction = (action: NavigationAction): void => {
    const { screen, code } = action as SafeTile;
    this.step.open(screen, code);
  };
}

const tile = (code: BookedAction, screen: SafeScreen, name: string, appIcon: string): SafeTile => ({
  code,
  screen,
  name,
  appIcon: `${appIcon}-outline.svg`,
});

const tiles = [
  [
    tile('SAFE_COUNT', 'SafeCount', 'Safe Count', 'calculator'),
    tile('RECEIVE_CHANGE', 'ReceiveChange', 'Receive Change', 'enter'),
    tile('SAFE_LODGEMENT', 'PrepareDeposit', 'Prepare Deposit', 'briefcase'),
  ],
  [
    tile('SAFE_LODGEMENT_REMOVAL', 'DepositToBank', 'Deposit to Bank', 'business'),
    tile('SAFE_PAYOUT', 'Payout', 'Safe Payout', 'cash'),
  ],
];

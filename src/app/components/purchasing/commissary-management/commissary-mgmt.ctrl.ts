/*
 * Shows a start screen with a choice of outlets and a tile that leads to the sales orders. The
 * current outlet is held in a signal that begins with the value from `OutletChoice` and changes
 * when somebody picks another here or a `companyChanged` event arrives. Before each entry the
 * connection is checked, and a missing one is told in an alert.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { underBriefOverlay } from '../../../core/dialogs/brief-overlay';
import { Dialogs } from '../../../core/dialogs/dialogs';
import { listen } from '../../../core/event-bus';
import { FrameTitle } from '../../../core/frame/title-bar';
import type { ActionRows } from '../../../core/menu/navigation.service';
import type { ScreenMoments } from '../../../core/navigation/screen-state';
import { ServerService } from '../../../core/server/server.service';
import { ActionTiles } from '../../../core/widgets/action-tiles/action-tiles';
import { OutletChoice } from '../../../domain/outlets/outlet-choice';
import { OutletSelect } from '../../../domain/outlets/outlet-select';

/** The start screen of an outlet that cooks for others. */
@Component({
  selector: 'commissary-management',
  imports: [ActionTiles, FrameTitle, IonContent, OutletSelect],
  templateUrl: './commissary-mgmt.view.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CommissaryMgmtCtrl implements ScreenMoments {
  private readonly choice = inject(OutletChoice);
  private readonly server = inject(ServerService);
  private readonly dialogs = inject(Dialogs);

  protected readonly outlets = this.choice.allowed();
  protected readonly outletId = signal(this.choice.current());
  protected readonly tiles: ActionRows = [
    [{ name: 'Sales Orders', appLink: 'tab.salesOrders', appIcon: 'cart-outline.svg' }],
  ];

  constructor() {
    listen('companyChanged', (outletId) => this.outletId.set(outletId));
  }

  beforeEnter(): void {
    // Not awaited, so entering the screen does not wait for the server's answer.
    void this.checkConnection();
  }

  protected setCurrentCompanyId(outletId: string): void {
    // Set before the choice is passed on, so this screen has the new outlet at once, without
    // depending on the event.
    this.outletId.set(outletId);
    this.choice.choose(outletId);
  }

  private async checkConnection(): Promise<void> {
    // Only `connected` decides here: when it is true nothing more is shown, otherwise the alert
    // follows the brief overlay.
    const { connected } = await underBriefOverlay(this.dialogs, this.server.checkConnection());
    if (connected) return;
    await this.dialogs.alert({
      icon: 'alert',
      title: 'No Connection',
      text: 'This device is currently not connected to internet. You can not access Sales Orders.',
    });
  }
}

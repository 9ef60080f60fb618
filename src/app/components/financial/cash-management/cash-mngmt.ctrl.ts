/*
 * Loads the cash configuration of an outlet, whose list of users feeds the confirmation of the
 * person. An outlet can come from the current choice, from the select on this screen or from the
 * `companyChanged` event, and all three end in `load`. Once somebody has confirmed, the loaded
 * configuration and that person travel on as parameters of the next state, which relies on them
 * instead of reading them again.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { StateService } from '@uirouter/core';
import type { CashConfig, CashUser } from '../../../../common/cash/cash-session-records';
import { CashSessionsService } from '../../../../common/cash/cash-sessions.service';
import { LoadedRecord } from '../../../core/async/loaded-record';
import { ScreenWork } from '../../../core/dialogs/screen-work';
import { listen } from '../../../core/event-bus';
import { FrameTitle } from '../../../core/frame/title-bar';
import { NotLoaded } from '../../../core/widgets/not-loaded';
import { OutletChoice } from '../../../domain/outlets/outlet-choice';
import { OutletSelect } from '../../../domain/outlets/outlet-select';
import { PersonConfirmation } from '../person-confirmation';

/** Who works with an outlet's cash confirms it first. */
@Component({
  selector: 'cash-management',
  imports: [FrameTitle, IonContent, NotLoaded, OutletSelect, PersonConfirmation],
  providers: [ScreenWork],
  template: `
    <ng-container *frameTitle>Cash Management</ng-container>
    <ion-content>
      <div class="column">
        @if (outlets.length > 1) {
          <outlet-select
            [outlets]="outlets"
            [outletId]="outletId()"
            (chosen)="setCurrentCompanyId($event)"
          />
        }
        @if (config.failed() && !config.record()) {
          <not-loaded what="The employees" (again)="load(outletId())" />
        } @else {
          <person-confirmation
            by="PIN"
            area="Cash management"
            [people]="config.record()?.userList ?? []"
            (confirmed)="openActions($event)"
          >
            <p>Please select employee.</p>
          </person-confirmation>
        }
      </div>
    </ion-content>
  `,
  styles: `
    p {
      margin: 0;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CashMngmtCtrl {
  private readonly client = inject(CashSessionsService);
  private readonly choice = inject(OutletChoice);
  private readonly states = inject(StateService);
  private readonly work = inject(ScreenWork);

  /**
   * Read once, when the screen is made; the select appears only when there are at least two
   * outlets.
   */
  protected readonly outlets = this.choice.allowed();
  protected readonly outletId = signal(this.choice.current());
  protected readonly config = new LoadedRecord<CashConfig>();

  constructor() {
    // Follows a change of outlet made elsewhere, so that the people listed belong to the outlet in
    // force.
    listen('companyChanged', (outletId) => this.load(outletId));
    void this.load(this.outletId());
  }

  protected setCurrentCompanyId(outletId: string): void {
    // The choice is passed on before loading, so it holds beyond this screen even if the request
    // fails.
    this.choice.choose(outletId);
    void this.load(outletId);
  }

  protected async load(outletId: string | null): Promise<void> {
    // Set before the check, so the select also shows when there is no outlet; in that case nothing
    // is requested.
    this.outletId.set(outletId);
    if (!outletId) return;
    const request = () => this.client.getConfig(outletId);
    await this.work.cover(() => this.config.load(outletId, request));
  }

  protected openActions(session: CashUser): void {
    // The next state redirects back here when `config` is null. Until a record is there the list
    // of people is empty.
    void this.states.go('tab.cashMngmtActions', { config: this.config.record(), session });
  }
}

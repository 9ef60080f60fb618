import { ChangeDetectionStrategy, Component, computed, inject, linkedSignal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { StateService } from '@uirouter/core';
import { addIcons } from 'ionicons';
import { informationCircleOutline } from 'ionicons/icons';
import type { CashUser } from '../../../../common/cash/cash-session-records';
import type { Safe, SafeConfig } from '../../../../common/cash/safe-records';
import { SafeService } from '../../../../common/cash/safe.service';
import { LoadedRecord } from '../../../core/async/loaded-record';
import { ScreenWork } from '../../../core/dialogs/screen-work';
import { listen } from '../../../core/event-bus';
import { FrameTitle } from '../../../core/frame/title-bar';
import { LocalizationTranslatePipe } from '../../../core/vocabulary/localization-translate.pipe';
import { ChoiceField } from '../../../core/widgets/fields/choice-field';
import { NotLoaded } from '../../../core/widgets/not-loaded';
import { OutletChoice } from '../../../domain/outlets/outlet-choice';
import { PersonConfirmation } from '../person-confirmation';
import { SafeEntries } from './safe-entries';
import type { SafeWork } from './safe-step';

addIcons({ informationCircleOutline });

/** Who works on one of the outlet's safes confirms it first. */
@Component({
  selector: 'safe-management',
  imports: [
    ChoiceField,
    FrameTitle,
    IonContent,
    IonIcon,
    LocalizationTranslatePipe,
    NotLoaded,
    PersonConfirmation,
  ],
  providers: [ScreenWork],
  template: `
    <ng-container *frameTitle>Safe Management</ng-container>
    <ion-content>
      <div class="column">
        <person-confirmation
          area="Safe management"
          [people]="safes().length ? (config.record()?.users ?? []) : null"
          [by]="config.record()?.authUserByPin ? 'PIN' : 'Password'"
          [isComplete]="!!safe()"
          (confirmed)="openActions($event)"
        >
          @if (config.failed() && !config.record()) {
            <not-loaded what="The safes" (again)="load()" />
          } @else if (safes().length > 1) {
            <p>Please select safe and employee.</p>
            <choice-field
              label="Safe*"
              placeholder="Required"
              text="name"
              [options]="safes()"
              [value]="safe()?.id"
              [fault]="touched() && !safe() && 'Required'"
              (chosen)="choose($event)"
              (left)="touched.set(true)"
            />
          } @else if (safes().length) {
            <p>Please select employee.</p>
          } @else if (config.record()) {
            <p class="empty-note">
              <ion-icon name="information-circle-outline" aria-hidden="true" />
              <span>
                No safe(s) for this {{ 'OUTLET' | localizationTranslate: 'lowercase' }}.<br />Please
                set up your safe(s) before continuing.
              </span>
            </p>
          }
        </person-confirmation>
      </div>
    </ion-content>
  `,
  styles: `
    p:not(.empty-note) {
      margin: 0;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SafeMngmtCtrl {
  private readonly client = inject(SafeService);
  private readonly outlets = inject(OutletChoice);
  private readonly states = inject(StateService);
  private readonly work = inject(ScreenWork);

  private outletId = this.outlets.current();
  protected readonly config = new LoadedRecord<SafeConfig>();
  protected readonly safes = computed(() => this.config.record()?.safes ?? []);
  /** Other safes empty the choice; a single one is no choice. */
  protected readonly safe = linkedSignal<readonly Safe[], Safe | null>({
    source: this.safes,
    computation: (safes) => (safes.length === 1 ? safes[0] : null),
  });
  protected readonly touched = linkedSignal({ source: this.safes, computation: () => false });

  constructor() {
    listen('companyChanged', (outletId) => {
      this.outletId = outletId;
      void this.load();
    });
    void this.load();
  }

  protected async load(): Promise<void> {
    const { outletId } = this;
    if (!outletId) return;
    const request = () => this.client.getConfig(outletId);
    await this.work.cover(() => this.config.load(outletId, request));
  }

  protected choose(id: string): void {
    this.safe.set(this.safes().find((safe) => safe.id === id) ?? null);
  }

  protected openActions(user: CashUser): void {
    const [outletId, config, safe] = [this.outletId, this.config.record(), this.safe()];
    if (!outletId || !config || !safe) return;
    const session = { outletId, safe, user };
    const handedOn: SafeWork = { config, session, entries: new SafeEntries() };
    void this.states.go('tab.safeMngmtActions', handedOn);
  }
}

/*
 * Offers the deposits that lie in the safe for ticking, and goes on with the removal of the ticked
 * ones. The list comes from the configuration of the step, while the ticks are written into the
 * entry for removals by a two-way binding. With no deposits there is no button to go on; a note
 * appears instead, and whoever is allowed to prepare a deposit gets a way there.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { informationCircleOutline } from 'ionicons/icons';
import { FrameEnd, FrameTitle } from '../../../../core/frame/title-bar';
import { LodgementChecks } from '../lodgement-checks';
import { NextButton } from '../next-button';
import { SafeStep } from '../safe-step';

// Registers the icon under its name, by which the template asks for it. Without this the name
// would lead to no drawing.
addIcons({ informationCircleOutline });

/** Prepared deposits go from the safe to the bank; those that nobody ticks stay. */
@Component({
  selector: 'safe-deposit-to-bank',
  imports: [FrameEnd, FrameTitle, IonButton, IonContent, IonIcon, LodgementChecks, NextButton],
  providers: [SafeStep],
  template: `
    <ng-container *frameTitle>{{ step.session.safe.name }}</ng-container>
    @if (lodgements.length) {
      <next-button
        *frameEnd
        icon="checkmark"
        (tapped)="step.goOnAfter('action', 'SAFE_LODGEMENT_REMOVAL')"
      />
    }
    <ion-content>
      <div class="column">
        @if (lodgements.length) {
          <p>Please select the deposit(s) to be transferred to bank.</p>
          <lodgement-checks
            word="Deposit"
            [lodgements]="lodgements"
            [symbol]="step.symbol"
            [(checked)]="entry.removed"
          />
        } @else {
          <p class="empty-note">
            <ion-icon name="information-circle-outline" aria-hidden="true" />
            No deposits to be transferred to bank.
          </p>
          @if (step.isAllowed('SAFE_LODGEMENT')) {
            <ion-button expand="block" (click)="step.open('PrepareDeposit', 'SAFE_LODGEMENT')">
              Prepare Deposits
            </ion-button>
          }
        }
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
export class SafeMngmtDepositToBankCtrl {
  protected readonly step = inject(SafeStep);
  /**
   * Depends on the step above: fields are initialised in the order in which they are written.
   */
  protected readonly entry = this.step.entries.SAFE_LODGEMENT_REMOVAL;
  /**
   * Taken once when the screen is created, and not a signal. The list stays as it is while the
   * screen is open.
   */
  protected readonly lodgements = this.step.config.lodgementsInSafe;
}

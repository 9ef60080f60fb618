import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { addIcons } from 'ionicons';
import { lockClosedOutline, lockOpenOutline } from 'ionicons/icons';
import { MomentFormatPipe } from '../../../core/format/display.pipes';
import { NgEnter } from '../../../core/widgets/enter-key.directive';
import { LoadState } from '../../../core/widgets/loading/load-state';
import { ChosenDay } from './chosen-day';

addIcons({ lockClosedOutline, lockOpenOutline });

/** The day is chosen, and cannot be changed any more while its payments are read. */
@Component({
  selector: 'date-choice',
  imports: [IonButton, IonIcon, IonInput, IonSpinner, LoadState, MomentFormatPipe, NgEnter],
  template: `
    @if (isPolling()) {
      <p>Business Date: {{ day.businessDate() | momentFormat: 'MMM D, YYYY' }}</p>
    } @else {
      <ion-input
        type="date"
        fill="outline"
        labelPlacement="stacked"
        label="Business Date"
        [value]="day.typed()"
        (ionInput)="day.businessDateChanged($event.detail.value ?? '')"
        (ngEnter)="next()"
      />
    }
    @if (!day.lock.failed()) {
      <p>
        Status:
        @if (status(); as status) {
          <ion-icon role="img" [name]="status.icon" [attr.aria-label]="status.name" />
        }
      </p>
    }
    <load-state what="The status" onlyFailure [of]="day.lock" (again)="day.checkLock()" />
    @if (isPolling()) {
      <ion-button disabled>Polling</ion-button>
    } @else {
      <ion-button [disabled]="!day.businessDate() || day.lock.failed()" (click)="next()">
        @if (status(); as status) {
          {{ status.action }}
        } @else if (day.lock.loading()) {
          <ion-spinner aria-label="Checking the status" />
        } @else {
          Checkout
        }
      </ion-button>
    }
    <ion-button fill="clear" [disabled]="isPolling()" (click)="cancelled.emit()">Cancel</ion-button>
  `,
  styles: `
    :host {
      display: contents;
    }
    p {
      display: flex;
      gap: var(--space-2);
      align-items: center;
      margin: 0;
    }
    ion-icon {
      font-size: 1.5rem;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DateChoice {
  protected readonly day = inject(ChosenDay);

  readonly isPolling = input.required<boolean>();
  readonly chosen = output();
  readonly cancelled = output();

  protected readonly status = computed(() => {
    const lock = this.day.lock.record();
    return lock && (lock.isLocked ? LOCKED : UNLOCKED);
  });

  protected next(): void {
    if (this.day.businessDate() && !this.day.lock.failed()) this.chosen.emit();
  }
}

const LOCKED = { name: 'Locked', icon: 'lock-closed-outline', action: 'View' };
const UNLOCKED = { name: 'Open', icon: 'lock-open-outline', action: 'Checkout' };

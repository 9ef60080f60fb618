import { ChangeDetectionStrategy, Component, input, output, viewChild } from '@angular/core';
import { IonModal } from '@ionic/angular/ion-modal';
import type { Shift } from '../../../../../common/hrm/roster-records';
import { ShiftForm } from './shift-form';

/** A shift of the roster over the whole screen, to be changed. What was typed ends with each opening. */
@Component({
  selector: 'shift-editor',
  imports: [IonModal, ShiftForm],
  template: `
    <ion-modal [isOpen]="!!shift()" [canDismiss]="mayClose" (ionModalDidDismiss)="closed.emit()">
      <ng-template>
        @if (shift(); as shift) {
          <shift-form
            class="ion-page"
            [shift]="shift"
            [title]="title()"
            [dutyLabel]="dutyLabel()"
            (closed)="closed.emit()"
            (saved)="saved.emit()"
          />
        }
      </ng-template>
    </ion-modal>
  `,
  styles: `
    ion-modal {
      --width: 100%;
      --height: 100%;
      --border-radius: 0;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ShiftEditor {
  /** Null while nothing is edited. */
  readonly shift = input.required<Shift | null>();
  readonly title = input.required<string>();
  readonly dutyLabel = input.required<string>();
  readonly closed = output();
  readonly saved = output();
  private readonly form = viewChild(ShiftForm);

  /** Also by the phone's back button. */
  protected readonly mayClose = async () => !this.shift() || ((await this.form()?.close()) ?? true);
}

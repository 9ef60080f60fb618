import {
  ChangeDetectionStrategy,
  Component,
  input,
  output,
  ViewEncapsulation,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { checkmarkOutline } from 'ionicons/icons';
import { FrameEnd, FrameTitle } from '../../../../core/frame/title-bar';

addIcons({ checkmarkOutline });

/**
 * What the forms of the staff records have in common: title, ✓, and headings (`<h2>`) between the fields. ✓ is off while
 * `canSave` is false, and not there at all with `readOnly`.
 *
 *     <staff-form name="Add Training" [canSave]="…" (save)="saveTraining()">…</staff-form>
 */
@Component({
  selector: 'staff-form',
  imports: [FrameEnd, FrameTitle, IonButton, IonContent, IonIcon],
  template: `
    <ng-container *frameTitle>{{ name() }}</ng-container>
    <ng-container *frameEnd>
      @if (!readOnly()) {
        <ion-button
          class="submit"
          fill="solid"
          color="primary"
          aria-label="Save"
          [disabled]="!canSave()"
          (click)="save.emit()"
        >
          <ion-icon slot="icon-only" name="checkmark-outline" aria-hidden="true" />
        </ion-button>
      }
    </ng-container>
    <ion-content>
      <div class="column">
        <ng-content />
      </div>
    </ion-content>
  `,
  styles: `
    staff-form {
      display: contents;
    }
    staff-form h2 {
      margin: var(--space-2) 0 0;
      font-size: 1rem;
      font-weight: 600;
      color: var(--ink-soft);
    }
  `,
  // The headings are the forms' own.
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StaffForm {
  /** Not required: the title bar may read it before another form, such as `<record-form>`, has set it. */
  readonly name = input('');
  readonly canSave = input(true);
  readonly readOnly = input(false);
  readonly save = output();
}

import {
  ChangeDetectionStrategy,
  Component,
  inject,
  input,
  output,
  ViewEncapsulation,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { checkmarkOutline } from 'ionicons/icons';
import { FrameEnd, FrameTitle } from '../../../core/frame/title-bar';
import { EditedPerson } from './edited-person';

addIcons({ checkmarkOutline });

/**
 * What the screens of the record's sections have in common: title, ✓, whose record it is, and headings (`<h2>`) between
 * the fields. ✓ is off while `canSave` is false, and not there at all with `readOnly`.
 *
 *     <record-form name="Banking" [canSave]="…" (save)="person.saveAndGoBack()">
 *       <h2>Account Details</h2>
 *       <person-field field="bankAccountName" label="Account Name" required />
 *     </record-form>
 */
@Component({
  selector: 'record-form',
  imports: [FrameEnd, FrameTitle, IonButton, IonContent, IonIcon],
  template: `
    <ng-container *frameTitle>{{ name() }}</ng-container>
    <ng-container *frameEnd>
      @if (!readOnly()) {
        <ion-button class="submit" aria-label="Save" [disabled]="!canSave()" (click)="save.emit()">
          <ion-icon slot="icon-only" name="checkmark-outline" aria-hidden="true" />
        </ion-button>
      }
    </ng-container>
    <ion-content>
      <div class="column">
        <p class="whose">{{ person.fullName }}</p>
        <ng-content />
      </div>
    </ion-content>
  `,
  styles: `
    record-form {
      display: contents;
    }
    record-form .whose {
      margin: 0;
      font-size: var(--text-large);
      font-weight: 650;
    }
    record-form h2 {
      margin: var(--space-2) 0 0;
      font-size: 1rem;
      font-weight: 600;
      color: var(--ink-soft);
    }
    /* What can't be changed here is still to be read. */
    record-form .md:is(.input-disabled, .select-disabled) {
      opacity: 0.7;
    }
  `,
  // The headings are the sections' own.
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RecordForm {
  readonly name = input.required<string>();
  readonly canSave = input(true);
  readonly readOnly = input(false);
  readonly save = output();
  protected readonly person = inject(EditedPerson);
}

/*
 * Shows the fields of one objective and keeps no state of its own. The fields read the form signal
 * of the Objectives they are given and write back through change(), so what was entered outlives a
 * closed form. A cleared due date is passed on as null, a cleared text as an empty one. Done is
 * disabled while the details are blank, because addEditObjective() would then open the form
 * instead of taking its entries.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { addIcons } from 'ionicons';
import { checkmarkOutline, closeOutline } from 'ionicons/icons';
import { DateField } from '../../../../core/widgets/fields/date-field';
import type { Objectives } from './objectives';

// Runs once, when the module is loaded. The template finds the icons under their names with
// hyphens: closeOutline as "close-outline".
addIcons({ checkmarkOutline, closeOutline });

/** What somebody is to reach until the next appraisal. */
@Component({
  selector: 'objective-form',
  imports: [
    DateField,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonInput,
    IonTitle,
    IonToolbar,
  ],
  template: `
    <ion-header>
      <ion-toolbar>
        <ion-buttons slot="start">
          <ion-button aria-label="Close" (click)="objectives().close()">
            <ion-icon slot="icon-only" name="close-outline" aria-hidden="true" />
          </ion-button>
        </ion-buttons>
        <ion-title>Add new Objective</ion-title>
        <ion-buttons slot="end">
          <ion-button
            aria-label="Done"
            [disabled]="!objectives().form().details?.trim()"
            (click)="objectives().addEditObjective()"
          >
            <ion-icon slot="icon-only" name="checkmark-outline" aria-hidden="true" />
          </ion-button>
        </ion-buttons>
      </ion-toolbar>
    </ion-header>
    <ion-content>
      @let form = objectives().form();
      <div class="column">
        <date-field
          label="Due date"
          [value]="form.dueDate"
          (changed)="objectives().change({ dueDate: $event || null })"
        />
        <ion-input
          fill="outline"
          labelPlacement="floating"
          label="Details"
          [value]="form.details"
          (ionInput)="objectives().change({ details: $event.detail.value ?? '' })"
        />
        <ion-input
          fill="outline"
          labelPlacement="stacked"
          label="Result"
          [value]="form.results"
          (ionInput)="objectives().change({ results: $event.detail.value ?? '' })"
        />
      </div>
    </ion-content>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ObjectiveForm {
  /**
   * The very object of the surrounding screen, not a copy: what is changed here shows in that
   * screen's list at once, without an output to report it.
   */
  readonly objectives = input.required<Objectives>();
}

/*
 * Shows the form for one answer and reports what the manager does with it. It keeps no copy of the
 * form: edits leave through `changed` as partial forms, and a new value comes in through `form`.
 * The owner therefore has to merge the edits, as `AbsenceAnswers.change` can.
 */
import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { addIcons } from 'ionicons';
import { closeOutline } from 'ionicons/icons';
import { ChoiceField } from '../../../core/widgets/fields/choice-field';
import type { AnswerForm } from './absence-answers';

addIcons({ closeOutline });

/** The answer to an absence request. Only who accepts it can change the absence. */
@Component({
  selector: 'absence-form',
  imports: [
    ChoiceField,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonInput,
    IonTextarea,
    IonTitle,
    IonToolbar,
  ],
  templateUrl: './absence-form.view.html',
  styleUrl: './absence-form.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AbsenceForm {
  readonly form = input.required<AnswerForm>();
  readonly changed = output<Partial<AnswerForm>>();
  readonly cancelled = output();
  readonly answered = output();

  protected readonly verb = computed(() => (this.form().approved ? 'Accept' : 'Reject'));
  /**
   * Dates written as year, month and day sort as text in the order of time. An approval from
   * '2027-03-02' to '2027-03-01' is backwards, while one with equal dates is a single day and
   * fine. A refusal is not checked.
   */
  protected readonly isBackwards = computed(() => {
    const { approved, startDate, endDate } = this.form();
    return approved && endDate < startDate;
  });
}

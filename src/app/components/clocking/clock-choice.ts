/*
 * Lets the user pick one item from a list and hands its id to the parent. Texts and choices come
 * in as required inputs, while going back, cancelling and confirming go out as separate outputs,
 * so this class sends no event and opens no screen itself.
 */
import { ChangeDetectionStrategy, Component, input, output, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { addIcons } from 'ionicons';
import { arrowBackOutline } from 'ionicons/icons';
import { ChoiceField } from '../../core/widgets/fields/choice-field';

// Registers the icon under its name when the module loads, before a template can ask for it.
addIcons({ arrowBackOutline });

/** The page on which somebody at the clock chooses one thing before the event is sent. */
@Component({
  selector: 'clock-choice',
  imports: [
    ChoiceField,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonTitle,
    IonToolbar,
  ],
  templateUrl: './clock-choice.view.html',
  styleUrl: './clock-choice.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ClockChoice {
  readonly heading = input.required<string>();
  readonly request = input.required<string>();
  readonly label = input.required<string>();
  readonly choices = input.required<readonly { id: string; text: string }[]>();
  readonly back = output();
  readonly cancelled = output();
  /** Emits the id of what was chosen. */
  readonly confirmed = output<string>();

  /**
   * Null until something is chosen; a new instance starts without a choice.
   */
  protected readonly chosenId = signal<string | null>(null);
}

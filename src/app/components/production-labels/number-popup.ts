/*
 * Opens a dialog with one number field and a button for each given answer, and resolves with the
 * number and the answer that was tapped. A text signal made for that one question ties the parts
 * together: the field writes what is typed into it, and a button parses it when tapped. The field
 * reaches the signal through a child injector, since the dialog creates the component itself.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  Injectable,
  InjectionToken,
  Injector,
  signal,
  type WritableSignal,
} from '@angular/core';
import { IonInput } from '@ionic/angular/ion-input';
import { Dialogs } from '../../core/dialogs/dialogs';
import { amountFault, amountIn } from '../../core/format/amounts';
import { selectText } from '../../core/widgets/fields/select-text';

interface NumberQuestion {
  title: string;
  subtitle?: string;
  label: string;
  /** What the field begins with; empty for 0. */
  before: number;
  /** The number shows, but stays as it is. */
  isFixed?: boolean;
  /** What can be done with the number. The last one is recommended. */
  answers: readonly string[];
}

export interface NumberAnswer {
  /** 0 when nothing was typed. */
  number: number;
  answer: string;
}

interface TypedNumber {
  question: NumberQuestion;
  text: WritableSignal<string>;
}

const TYPED_NUMBER = new InjectionToken<TypedNumber>('typed number');

@Component({
  selector: 'number-field',
  imports: [IonInput],
  template: `
    <ion-input
      #field
      fill="outline"
      labelPlacement="stacked"
      inputmode="decimal"
      autofocus
      [label]="typed.question.label"
      [disabled]="!!typed.question.isFixed"
      [value]="typed.text()"
      (ionInput)="typed.text.set($event.detail.value ?? '')"
      (ionFocus)="selectText(field)"
    />
    @if (fault(); as fault) {
      <p role="alert">{{ fault }}</p>
    }
  `,
  styles: `
    p {
      margin: var(--space-2) 0 0;
      color: var(--danger);
    }
  `,
  host: { style: 'display: block; margin-top: var(--space-4)' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class NumberField {
  protected readonly typed = inject(TYPED_NUMBER);
  /**
   * A template reaches only members of its class, so the imported function needs a field here.
   */
  protected readonly selectText = selectText;
  protected readonly fault = computed(() => amountFault(this.typed.text(), 'This is no number.'));
}

/** Asks how many, how much or which number. */
@Injectable({ providedIn: 'root' })
export class NumberPopup {
  private readonly dialogs = inject(Dialogs);
  private readonly injector = inject(Injector);

  /** Null after "Cancel". The popup stays until the text is a number. */
  async ask(question: NumberQuestion): Promise<NumberAnswer | null> {
    const { title, subtitle, answers } = question;
    // A `before` of 12 begins as "12", but 0 begins as an empty text, so nobody has to delete a
    // zero first.
    const text = signal(String(question.before || ''));
    let given: NumberAnswer | null = null;
    // The main button is found by its text, so the answers should differ from each other.
    const buttons = answers.map((answer) => ({
      text: answer,
      main: answer === answers.at(-1),
      tapped: () => {
        const typed = amountIn(text());
        // Compared with null because 0 is a proper answer; a plain truth test would refuse it.
        if (typed !== null) given = { number: typed, answer };
        return typed !== null;
      },
    }));
    await this.dialogs.open({
      title,
      subtitle,
      component: NumberField,
      injector: Injector.create({
        parent: this.injector,
        providers: [{ provide: TYPED_NUMBER, useValue: { question, text } }],
      }),
      buttons: [{ text: 'Cancel' }, ...buttons],
      closesWithScreen: true,
    }).closed;
    // Still null unless a tapped answer came with a readable number, as "Cancel" has no handler
    // that sets it.
    return given;
  }
}

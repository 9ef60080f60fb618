import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  Injectable,
  InjectionToken,
  Injector,
  type Signal,
  signal,
  type WritableSignal,
} from '@angular/core';
import { IonInput } from '@ionic/angular/ion-input';
import { Dialogs } from '../../core/dialogs/dialogs';
import { amountIn } from '../../core/format/amounts';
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
  /** Null for a text that is none. */
  number: Signal<number | null>;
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
    @if (typed.number() === null) {
      <p role="alert">This is no number.</p>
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
  protected readonly selectText = selectText;
}

/** Asks how many, how much or which number. */
@Injectable({ providedIn: 'root' })
export class NumberPopup {
  private readonly dialogs = inject(Dialogs);
  private readonly injector = inject(Injector);

  /** Null after "Cancel". The popup stays until the text is a number. */
  async ask(question: NumberQuestion): Promise<NumberAnswer | null> {
    const { title, subtitle, answers } = question;
    const text = signal(String(question.before || ''));
    const number = computed(() => amountIn(text()));
    let given: NumberAnswer | null = null;
    const buttons = answers.map((answer) => ({
      text: answer,
      main: answer === answers.at(-1),
      tapped: () => {
        const typed = number();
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
        providers: [{ provide: TYPED_NUMBER, useValue: { question, text, number } }],
      }),
      buttons: [{ text: 'Cancel' }, ...buttons],
      closesWithScreen: true,
    }).closed;
    return given;
  }
}

/*
 * Opens a dialog with one field, filled with the declared tips, and returns the amount that stands
 * there when it closes. The dialog's field and the asking method share a single signal, handed
 * over through an injector made for each question.
 */
import {
  ChangeDetectionStrategy,
  Component,
  inject,
  Injectable,
  InjectionToken,
  Injector,
  signal,
  type WritableSignal,
} from '@angular/core';
import { IonInput } from '@ionic/angular/ion-input';
import { Dialogs } from '../../core/dialogs/dialogs';
import { Fault } from '../../core/widgets/fields/fault';
import { tipAmountIn, unclearTips } from './tip-amount';

/**
 * Carries the signal from the asking method into the field, which the dialog creates and which
 * therefore cannot get it as an input here.
 */
const FIGURE = new InjectionToken<WritableSignal<string>>('tips that a manager confirms');

@Component({
  selector: 'confirmed-tips',
  imports: [Fault, IonInput],
  template: `
    <ion-input
      fill="outline"
      aria-label="Total Take Home Tips"
      inputmode="decimal"
      autofocus
      [fault]="unclearTips(figure())"
      [value]="figure()"
      (ionInput)="figure.set($event.detail.value ?? '')"
    />
  `,
  styles: `
    :host {
      display: block;
      margin-top: var(--space-4);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class ConfirmedTipsField {
  protected readonly figure = inject(FIGURE);
  protected readonly unclearTips = unclearTips;
}

/** The manager who has just signed confirms the declared tips, or corrects them. */
@Injectable({ providedIn: 'root' })
export class ConfirmedTips {
  private readonly dialogs = inject(Dialogs);
  private readonly injector = inject(Injector);

  /**
   * Null opens an empty field, whereas 0 shows "0". Save answers false while unclearTips finds a
   * fault in the text, such as two possible readings.
   */
  async ask(declared: number | null): Promise<number | null> {
    const figure = signal(declared === null ? '' : String(declared));
    await this.dialogs.open({
      title: 'Tip Under-Declaration',
      text: 'Please confirm the declared tips',
      component: ConfirmedTipsField,
      injector: Injector.create({
        parent: this.injector,
        providers: [{ provide: FIGURE, useValue: figure }],
      }),
      buttons: [{ text: 'Save', main: true, tapped: () => !unclearTips(figure()) }],
    }).closed;
    // Null if the text is no readable amount; callers have to expect that.
    return tipAmountIn(figure());
  }
}

import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { backspaceOutline } from 'ionicons/icons';

addIcons({ backspaceOutline });

const digit = (key: string) => ({ key, sign: key, name: null });

const DIGITS = {
  place: 'digits',
  keys: [
    ...['1', '2', '3', '4', '5', '6', '7', '8', '9'].map(digit),
    { key: 'erase', sign: null, name: 'Delete' },
    digit('0'),
    { key: '.', sign: '.', name: 'Point' },
  ],
};
const OPERATORS = {
  place: 'operators',
  keys: [
    { key: '+', sign: '+', name: 'Plus' },
    { key: '-', sign: '-', name: 'Minus' },
    { key: '*', sign: 'x', name: 'Times' },
    { key: '/', sign: '÷', name: 'Divided by' },
  ],
};

/**
 * The large numeric keypad that screens show in place of the system's keyboard. What a key does is its user's.
 * Keys of the screen's own stand above the digits.
 *
 *     <number-keypad [calculation]="calculating() ? expression() : null" (pressed)="press($event)">
 *       <button type="button" (click)="nextField()">Next</button>
 *     </number-keypad>
 */
@Component({
  selector: 'number-keypad',
  imports: [IonIcon],
  templateUrl: './number-keypad.view.html',
  styleUrl: './number-keypad.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NumberKeypad {
  /** The expression of a calculator; without one the operator keys are not there. */
  readonly calculation = input<string | null>(null);
  /** A digit, ".", "+", "-", "*", "/" or "erase". */
  readonly pressed = output<string>();

  protected readonly groups = computed(() =>
    this.calculation() === null ? [DIGITS] : [DIGITS, OPERATORS],
  );

  /** With the signs of the keys. */
  protected readonly shownCalculation = computed(() =>
    this.calculation()?.replaceAll('*', 'x').replaceAll('/', '÷'),
  );

  /** A key acts when it is touched: a gloved finger that slips still counts. Others, such as screen readers, only click. */
  protected touched(key: string, event: PointerEvent): void {
    if (event.button === 0) this.pressed.emit(key);
  }

  protected clicked(key: string, event: MouseEvent): void {
    if (event.detail === 0) this.pressed.emit(key);
  }
}

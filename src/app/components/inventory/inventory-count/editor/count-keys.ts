import { computed, inject, Injectable, signal } from '@angular/core';
import { ended, resultOf, withKey } from '../../../../core/widgets/keypad/calculator';
import { type Field, nextField, previousField } from './count-fields';
import { CountSheet } from './count-sheet';
import { CountToGo } from './count-to-go';
import { type Typed, withDigit, withPoint } from './count-typing';

/** The keypad of the count: the field that it fills, what its keys do, and the calculator. */
@Injectable()
export class CountKeys {
  private readonly sheet = inject(CountSheet);
  private readonly toGo = inject(CountToGo);

  /** The field under the keypad; the keypad shows while there is one. */
  readonly field = signal<Field | null>(null);
  readonly keyboardVisible = computed(() => this.field() !== null);
  /** The calculator's expression; null while the calculator is off. */
  readonly currentCalc = signal<string | null>(null);
  readonly isCalculating = computed(() => this.currentCalc() !== null);

  /** The field, for whom the screen is read to: their focus is on the keys. */
  readonly spoken = computed(() => {
    const field = this.field();
    if (!field) return '';
    const { line, kind } = field;
    const names = [line.productDescription, line[`${kind}Description`]].filter(Boolean);
    return `${names.join(', ')}: ${this.sheet.textOf(field)}`;
  });

  showKeyboard(field: Field): void {
    if (this.sheet.custom()) this.select(field);
    else this.hideKeyboard();
  }

  hideKeyboard(): void {
    this.endCalculation();
    this.field.set(null);
    this.currentCalc.set(null);
  }

  toggleShowCalc(): void {
    const field = this.field();
    if (!field) return;
    this.endCalculation();
    this.currentCalc.update((calc) => (calc === null ? this.sheet.textOf(field) : null));
  }

  nextField(): void {
    this.move(nextField);
  }

  previousField(): void {
    this.move(previousField);
  }

  /** A key of the keypad: a digit, an operator, "." or "erase". */
  press(key: string): void {
    const field = this.field();
    if (!field) return;
    const calc = this.currentCalc();
    if (calc !== null) {
      const expression = key === 'erase' ? calc.slice(0, -1) : withKey(calc, key);
      this.currentCalc.set(expression);
      this.enter(field, { text: resultOf(expression), error: '' });
    } else if (key === 'erase') {
      this.enter(field, { text: '', error: '' });
    } else if (key === '.') {
      // Stored with the digit behind it.
      this.sheet.show(field, withPoint(this.sheet.textOf(field)));
    } else {
      this.enter(field, withDigit(this.sheet.textOf(field), key));
    }
  }

  /** The figure before an operator counts, also when none follows. */
  private endCalculation(): void {
    const field = this.field();
    const calc = this.currentCalc() ?? '';
    if (field && ended(calc) !== calc) {
      this.enter(field, { text: resultOf(ended(calc)), error: '' });
    }
  }

  private enter(field: Field, typed: Typed): void {
    this.sheet.show(field, typed);
    void this.sheet.updateCountLine(field.line);
  }

  private move(neighbour: typeof nextField): void {
    const field = this.field();
    if (!field) return;
    const next = neighbour(this.sheet.shownLines(), field);
    this.select(next);
    this.toGo.target.set(next.line);
  }

  private select(field: Field): void {
    this.endCalculation();
    this.field.set(field);
    if (this.isCalculating()) this.currentCalc.set(this.sheet.textOf(field));
  }
}

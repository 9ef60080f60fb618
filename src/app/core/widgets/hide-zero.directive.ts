import { Directive } from '@angular/core';

/**
 * Empties a field that shows "0" when it gains the focus, so that a quantity can be typed at once.
 * The value behind it stays, and shows again when nothing was typed.
 */
@Directive({
  selector: '[hideZero]',
  host: {
    '(focusin)': 'entered($event)',
    '(input)': 'hidden = false',
    '(focusout)': 'left($event)',
  },
})
export class HideZero {
  protected hidden = false;

  protected entered(focus: Event): void {
    const field = focus.target as HTMLInputElement;
    this.hidden = field.value === '0';
    if (this.hidden) field.value = '';
  }

  protected left(focus: Event): void {
    if (this.hidden) (focus.target as HTMLInputElement).value = '0';
    this.hidden = false;
  }
}

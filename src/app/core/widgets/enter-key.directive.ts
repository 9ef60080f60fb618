import { Directive, output } from '@angular/core';

/** `<ion-input (ngEnter)="search()" />`: the Enter key does this and nothing else. */
@Directive({ selector: '[ngEnter]', host: { '(keydown)': 'pressed($event)' } })
export class NgEnter {
  readonly ngEnter = output<void>();

  protected pressed(key: KeyboardEvent): void {
    // While a word is still being composed, Enter accepts the word.
    if (key.key !== 'Enter' || key.isComposing) return;
    key.preventDefault();
    this.ngEnter.emit();
  }
}

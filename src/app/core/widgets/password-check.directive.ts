import { Directive } from '@angular/core';
import { type AbstractControl, NG_VALIDATORS, type ValidationErrors } from '@angular/forms';

/** For a form's second password field: `noMatch` while it differs from the field `pw` of the same form. */
export function pwCheck(confirmation: AbstractControl): ValidationErrors | null {
  const password = confirmation.parent?.get('pw');
  return (password?.value ?? '') === (confirmation.value ?? '') ? null : { noMatch: true };
}

@Directive({
  selector: '[pwCheck]',
  providers: [{ provide: NG_VALIDATORS, useValue: pwCheck, multi: true }],
})
export class PwCheck {}

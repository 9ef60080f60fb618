import { Injectable } from '@angular/core';
import { type AbstractControl, FormControl, FormGroup, Validators } from '@angular/forms';
import { pwCheck } from '../../core/widgets/password-check.directive';

/** Everything typed and chosen in the steps of a sign-up, for as long as the sign-up is open. */
@Injectable()
export class SignUpForm {
  readonly profile = new FormGroup({
    fname: text(filled),
    lname: text(filled),
    email: text(filled, Validators.email),
  });
  readonly company = new FormGroup({
    companyname: text(filled),
    companytype: text(filled),
    companygroup: text(),
    outlets: text(),
    country: text(filled),
    state: text(filled),
  });
  readonly login = new FormGroup({
    pw: text(Validators.required, Validators.minLength(6)),
    pwconfirm: text(Validators.required, pwCheck),
  });

  constructor() {
    const { country, state } = this.company.controls;
    state.disable();
    country.valueChanges.subscribe((chosen) => {
      state.reset();
      if (chosen) state.enable();
      else state.disable();
    });
    const { pw, pwconfirm } = this.login.controls;
    pw.valueChanges.subscribe(() => pwconfirm.updateValueAndValidity());
  }
}

/** The sign-up as the service takes it; what was not answered is left out. */
export function signUpRecord({ profile, company, login }: SignUpForm) {
  const { fname, lname, email } = profile.getRawValue();
  const entries = company.getRawValue();
  return {
    firstName: fname.trim(),
    lastName: lname.trim(),
    email: email.trim(),
    companyName: entries.companyname.trim(),
    companyType: entries.companytype,
    isMultipleOutlets: entries.companygroup || undefined,
    outletRange: entries.outlets || undefined,
    country: entries.country,
    state: entries.state,
    password: login.getRawValue().pw,
  };
}

/** Complains once something was entered and the field left, not when it is only passed. */
function text(...validators: ((control: AbstractControl) => object | null)[]) {
  const control = new FormControl('', { nonNullable: true, validators });
  const markAsTouched = control.markAsTouched.bind(control);
  control.markAsTouched = (options) => {
    if (control.dirty) markAsTouched(options);
  };
  return control;
}

/** Blanks alone are no answer. */
function filled(control: AbstractControl<string>) {
  return control.value.trim() ? null : { required: true };
}

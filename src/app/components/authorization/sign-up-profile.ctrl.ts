/*
 * Takes the name and address of a sign-up into the profile group of the shared SignUpForm, where
 * the later steps find them, and lets next() open the company step once all of that group is
 * valid.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonInput } from '@ionic/angular/ion-input';
import { StateService } from '@uirouter/core';
import { SignUpForm } from './sign-up-form';

@Component({
  selector: 'sign-up-profile',
  imports: [IonButton, IonInput, ReactiveFormsModule],
  templateUrl: './sign-up-profile.view.html',
  styleUrls: ['./sign-in.css', './sign-up-step.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SignUpProfile {
  private readonly states = inject(StateService);
  protected readonly form = inject(SignUpForm).profile;

  protected next(): void {
    if (this.form.valid) void this.states.go('signup.company');
  }
}

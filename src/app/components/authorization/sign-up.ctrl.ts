/*
 * Holds the steps of a sign-up together and moves between them by state name. It provides
 * SignUpForm itself, so the steps inside it share one set of entries, which a newly opened sign-up
 * starts afresh.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { StateService } from '@uirouter/core';
import { ScreenArea } from '../../core/navigation/screen-area';
import { SignUpForm } from './sign-up-form';

/** The frame of a sign-up, in which its steps follow one another. */
@Component({
  selector: 'sign-up-screen',
  imports: [IonButton, IonContent, ScreenArea],
  providers: [SignUpForm],
  templateUrl: './sign-up.view.html',
  styleUrls: ['./sign-in.css', './sign-up.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SignupController {
  private readonly states = inject(StateService);

  protected readonly steps = [
    { name: 'signup.profile', title: 'Profile' },
    { name: 'signup.company', title: 'Company' },
    { name: 'signup.login', title: 'Login' },
  ];
  protected readonly current = signal('signup.profile');
  /**
   * Zero-based place of the current step: 'signup.login' gives 2, and a name that is not in the
   * list gives -1.
   */
  protected readonly currentIndex = computed(() =>
    this.steps.findIndex((step) => step.name === this.current()),
  );

  protected open(step: string): void {
    void this.states.go(step);
  }

  protected goToLogin(): void {
    void this.states.go('signin');
  }
}

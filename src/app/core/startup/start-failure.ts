import { ChangeDetectionStrategy, Component, inject, InjectionToken } from '@angular/core';
import { DatabaseInUse } from '../../../platform/ports';

export const START_FAILURE = new InjectionToken<unknown>('why the app cannot start');

/** Shown in place of the app when it cannot start in this page. */
@Component({
  selector: 'quorvane-app',
  styleUrl: './start-failure.css',
  template: `
    <main>
      <img src="images/logo-mark.svg" alt="" width="72" height="72" />
      <h1>{{ message.title }}</h1>
      <p>{{ message.text }}</p>
      <button type="button" (click)="again()">{{ message.button }}</button>
    </main>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StartFailure {
  protected readonly message = startMessage(inject(START_FAILURE));

  protected again(): void {
    location.reload();
  }
}

function startMessage(failure: unknown): { title: string; text: string; button: string } {
  if (failure instanceof DatabaseInUse) {
    return {
      title: 'Quorvane is open in another tab',
      text: 'Only one tab can work with the data on this device. Close the other one, then go on here.',
      button: 'Continue here',
    };
  }
  return {
    title: 'Quorvane could not start',
    text: 'Please check your connection and try again.',
    button: 'Try again',
  };
}

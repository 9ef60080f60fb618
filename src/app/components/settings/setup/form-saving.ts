import { inject, Injectable, signal } from '@angular/core';
import { Dialogs } from '../../../core/dialogs/dialogs';
import { ScreenWork } from '../../../core/dialogs/screen-work';

/** Stores what a form holds, or says why it did not. The form provides it, with its `ScreenWork`. */
@Injectable()
export class FormSaving {
  private readonly work = inject(ScreenWork);
  private readonly dialogs = inject(Dialogs);

  /** Somebody has tried to store the form without a required field. */
  readonly showsMissing = signal(false);

  sayMissing(title: string, text = 'Please fill out all fields.'): void {
    this.showsMissing.set(true);
    void this.dialogs.alert({ title, text });
  }

  /** Unless somebody has left the form meanwhile, `leave` opens what takes its place. */
  async save(
    title: string,
    send: () => Promise<unknown>,
    leave: () => Promise<unknown>,
  ): Promise<void> {
    await this.work.change(send, { title, text: 'Please try again.' }, leave);
  }
}

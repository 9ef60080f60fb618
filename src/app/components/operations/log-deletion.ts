import { inject, Injectable } from '@angular/core';
import { Dialogs } from '../../core/dialogs/dialogs';
import { errorPopup } from '../../core/dialogs/error-popup';
import { ScreenWork } from '../../core/dialogs/screen-work';
import { refusalText } from '../../core/server/refusal-text';
import { ifThere } from '../../core/server/stored-record';

/** Deletes what is listed, once the person has confirmed it. */
@Injectable()
export class LogDeletion {
  private readonly dialogs = inject(Dialogs);
  private readonly work = inject(ScreenWork);

  /** True when the record is gone. */
  async run(remove: () => Promise<void>): Promise<boolean> {
    if (this.dialogs.busy()) return false;
    const isMeant = await this.dialogs.confirm(QUESTION, { no: 'Cancel', yes: 'OK' });
    if (!isMeant) return false;
    let failure: unknown;
    // One that is gone already has been deleted by an earlier try, or by somebody else.
    const removal = () => ifThere(remove()).catch((error) => Promise.reject((failure = error)));
    return this.work.change(removal, () => errorPopup(refusalText(failure, NOT_DELETED)));
  }
}

const QUESTION = {
  title: 'Warning',
  text: 'Are you sure you want to delete?',
  closesWithScreen: true,
};
const NOT_DELETED = 'It could not be deleted. Please try again.';

import { inject, Injectable } from '@angular/core';
import { Dialogs } from '../../core/dialogs/dialogs';
import { errorPopup } from '../../core/dialogs/error-popup';
import { ScreenWork } from '../../core/dialogs/screen-work';
import { deleteOrMiss } from '../../core/server/change-or-find';
import { refusalText } from '../../core/server/refusal';

/** Deletes what is listed, once the person has confirmed it. */
@Injectable()
export class LogDeletion {
  private readonly dialogs = inject(Dialogs);
  private readonly work = inject(ScreenWork);

  /** True when the record is gone, also by an earlier try or by somebody else: the list then lacks it. */
  async run(
    id: string,
    remove: (id: string) => Promise<void>,
    list: () => Promise<readonly { id?: string }[]>,
  ): Promise<boolean> {
    if (this.dialogs.busy()) return false;
    const isMeant = await this.dialogs.confirm(QUESTION, {
      no: 'Cancel',
      yes: 'OK',
      destructive: true,
    });
    if (!isMeant) return false;
    return this.work.change(
      () => deleteOrMiss(remove(id), id, list),
      (failure) => errorPopup(refusalText(failure, NOT_DELETED)),
    );
  }
}

const QUESTION = {
  title: 'Warning',
  text: 'Are you sure you want to delete?',
  closesWithScreen: true,
};
const NOT_DELETED = 'It could not be deleted. Please try again.';

/*
 * Leads the person from a warning about unsent work, through a password check, to a popup that
 * offers what to clear. The search for unsent work begins when the object is made, and start()
 * awaits that one result. Where there is nothing to warn of, both the question and the password
 * are skipped. The clearing itself is left to ClearData and SharedUse, and an incomplete outcome
 * comes back here as an alert.
 */
import { inject, Injectable } from '@angular/core';
import { LocalStorageService } from '../../../../common/storage/local-storage.service';
import { Dialogs } from '../../../core/dialogs/dialogs';
import { errorPopup } from '../../../core/dialogs/error-popup';
import { ScreenWork } from '../../../core/dialogs/screen-work';
import { matchesCheckValue } from '../../../core/session/check-value';
import { SharedUse } from '../../../core/session/shared-use';
import { PasswordPopup } from '../password-popup';
import { ClearData, type Clearing } from './clear-data';
import { clearingWarning } from './clearing-warning';
import { UnsentWorkFinder } from './unsent-work';

/** The questions on the way to an empty device. */
@Injectable()
export class ClearAppData {
  private readonly dialogs = inject(Dialogs);
  private readonly work = inject(ScreenWork);
  private readonly storage = inject(LocalStorageService);
  private readonly passwords = inject(PasswordPopup);
  private readonly sharedUse = inject(SharedUse);
  private readonly clearing = inject(ClearData);
  /** As it was when the screen opened. */
  private readonly unsent = inject(UnsentWorkFinder).find();

  async start(): Promise<void> {
    const warning = clearingWarning(await this.work.cover(() => this.unsent));
    if (warning && !this.work.isOver) {
      const question = { ...warning, closesWithScreen: true };
      const isSure = await this.dialogs.confirm(question, { no: 'No', yes: 'Yes' });
      // The password is asked for only after a yes, and either refusal ends the whole attempt with
      // nothing changed.
      if (!isSure || !(await this.isTheirs())) return;
    }
    // Questions and waits lie between the start and this point, so isOver is read once more before
    // another popup opens.
    if (!this.work.isOver) this.chooseWhat();
  }

  /** Whoever has signed in by a link has typed no password that could be asked for. */
  private async isTheirs(): Promise<boolean> {
    const known = this.storage.get('password');
    if (!known) return true;
    return this.passwords.ask({
      title: 'Enter Password',
      text: 'To proceed, you must verify the log in password.',
      fields: ['Password'],
      submit: 'Verify',
      // Null lets the popup accept what was typed; a text is the fault to show.
      faultOf: (typed) => (matchesCheckValue(typed, known) ? null : 'Passwords do not match.'),
    });
  }

  private chooseWhat(): void {
    this.dialogs.open({
      icon: 'alert',
      title: 'Clear Data',
      markup: WHAT_GOES,
      stacked: true,
      closesWithScreen: true,
      buttons: [
        way('Clear Local Data', () => this.run(() => this.clearing.localData())),
        way('Clear User Info', () => this.clearing.userInfo()),
        way('Clear All', () => this.run(() => this.clearing.everything())),
        way('Clear Multiuser Mode', () => this.sharedUse.end()),
        { text: 'Cancel', main: true },
      ],
    });
  }

  /**
   * Takes only the ways that yield a Clearing. 'all' passes without a word, while 'none' and
   * 'some' each pick their message from NOT_CLEARED.
   */
  private async run(clear: () => Promise<Clearing>): Promise<void> {
    const outcome = await this.work.cover(clear);
    if (outcome !== 'all') void this.dialogs.alert(NOT_CLEARED[outcome]);
  }
}

function way(text: string, clear: () => unknown) {
  return { text, destructive: true, tapped: () => void clear() };
}

const WHAT_GOES = `
  <p><b>Local Data:</b> company/outlet data, including local inventory counts, temperature checks, etc.</p>
  <p><b>User Info:</b> user &amp; login information</p>`;

/**
 * The keys are the values of Clearing except 'all', so a new outcome there needs its message here.
 */
const NOT_CLEARED = {
  none: errorPopup('The data on this device could not be read, and nothing was cleared.'),
  some: errorPopup('Some of the data on this device could not be cleared. Please try again.'),
};

/*
 * Gathers actions that each hand their work to a service: changing state, discarding kept screens
 * or opening a dialog. The support details come from the deployment settings, the version from
 * local storage.
 */
import { inject, Injectable } from '@angular/core';
import { StateService } from '@uirouter/core';
import { LocalStorageService } from '../../common/storage/local-storage.service';
import { SystemBrowser } from '../../platform/ports';
import { Dialogs } from '../../app/core/dialogs/dialogs';
import { KeptScreens } from '../../app/core/navigation/kept-screens';
import { DEPLOYMENT } from '../../app/core/server/deployment-settings';

/** What could be done from the settings menu. */
@Injectable()
export class BackMenuController {
  private readonly states = inject(StateService);
  private readonly screens = inject(KeptScreens);
  private readonly storage = inject(LocalStorageService);
  private readonly dialogs = inject(Dialogs);
  private readonly browser = inject(SystemBrowser);
  private readonly deployment = inject(DEPLOYMENT);

  lockScreen(): void {
    void this.states.go('lockScreen');
  }

  goToSetup(): void {
    void this.states.go('tab.setup');
  }

  goToLogin(): void {
    this.screens.discardAll();
  }

  /**
   * Without a stored version the dialog still opens, with no text.
   */
  showVersion(): void {
    void this.dialogs.alert({ text: this.storage.get('version') ?? '' });
  }

  showSupport(): void {
    // The defaults stand in for settings that are left out, so that the text never reads
    // "undefined".
    const { supportWebAddress = '', supportEmail = '' } = this.deployment;
    // Runs only when the button is tapped; opening the dialog starts no mail.
    const sendEmail = () => this.browser.open(`mailto:${supportEmail}`);
    this.dialogs.open({
      title: 'Contact Information',
      text: `Web: ${supportWebAddress}\nEmail: ${supportEmail}`,
      buttons: [
        ...(supportEmail ? [{ text: 'Send Email', tapped: sendEmail }] : []),
        { text: 'Ok', main: true },
      ],
    });
  }
}

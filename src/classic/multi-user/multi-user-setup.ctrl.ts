/*
 * Lets a user change the multi-user mode and the clock screen of a device, guarded by a password.
 * Two signals hold the choices: they are filled from the stored flags when the screen is built and
 * written back on save. A save reads the stored password, asks for it or, where none is set, for a
 * new one, and writes only if the popup yields a password. Once entered, the screen moves on to
 * the home tab.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonItem } from '@ionic/angular/ion-item';
import { IonList } from '@ionic/angular/ion-list';
import { IonRadio } from '@ionic/angular/ion-radio';
import { IonRadioGroup } from '@ionic/angular/ion-radio-group';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { StateService } from '@uirouter/core';
import { DoneButton } from '../../app/components/settings/done-button';
import { PasswordPopup } from '../../app/components/settings/password-popup';
import { Dialogs } from '../../app/core/dialogs/dialogs';
import { errorPopup } from '../../app/core/dialogs/error-popup';
import { FrameEnd, FrameTitle } from '../../app/core/frame/title-bar';
import type { ScreenMoments } from '../../app/core/navigation/screen-state';
import { DEPLOYMENT } from '../../app/core/server/deployment-settings';
import { matchesCheckValue } from '../../app/core/session/check-value';
import { KioskMode } from '../../app/core/session/kiosk-mode';
import { KioskModeService } from '../../app/core/session/kiosk-mode.service';
import { LocalizationTranslatePipe } from '../../app/core/vocabulary/localization-translate.pipe';

/** Made a device a shared tablet, before the sign-in did. Whoever comes here is led home. */
@Component({
  selector: 'multi-user-setup',
  imports: [
    DoneButton,
    FrameEnd,
    FrameTitle,
    IonContent,
    IonItem,
    IonList,
    IonRadio,
    IonRadioGroup,
    IonToggle,
    LocalizationTranslatePipe,
  ],
  templateUrl: './multi-user-setup.view.html',
  styleUrls: ['../../app/components/settings/framed-list.css', './multi-user-setup.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MultiUserSetupCtrl implements ScreenMoments {
  private readonly states = inject(StateService);
  private readonly table = inject(KioskModeService);
  private readonly kioskMode = inject(KioskMode);
  private readonly passwords = inject(PasswordPopup);
  private readonly dialogs = inject(Dialogs);
  private readonly masterPassPhrase = inject(DEPLOYMENT).masterPassPhrase;
  /**
   * Stays true from the first tap until the popup is closed and the write has ended, so a second
   * save cannot open another popup.
   */
  private isSaving = false;

  protected readonly multiUserMode = signal(false);
  protected readonly showClockScreen = signal(false);

  constructor() {
    void this.read();
  }

  afterEnter(): void {
    // No back button returns here, to be led away again.
    void this.states.go('tab.home', {}, { location: 'replace' });
  }

  /** A second tap comes before the first one's question shows. */
  protected async save(): Promise<void> {
    if (this.isSaving) return;
    this.isSaving = true;
    await this.saveOnce();
    this.isSaving = false;
  }

  private async saveOnce(): Promise<void> {
    let stored: string;
    try {
      stored = await this.storedPassword();
    } catch {
      // It may have one: nobody sets another without knowing it.
      return this.dialogs.alert(NOT_READ);
    }
    // The stored value decides the question, which is why a failed read has to end the save above:
    // taken as "no password", it would let anyone set a new one.
    const password = this.kioskMode.isKioskPasswordSet(stored)
      ? await this.askFor(stored)
      : await this.askForNew();
    // Null means cancelled or reset with the master pass phrase; in both cases the settings stay
    // as they are.
    if (password !== null) await this.write(password);
  }

  /** What cannot be read counts as off. */
  private async read(): Promise<void> {
    const flags = await this.table.readFlags().catch(() => null);
    this.multiUserMode.set(flags?.kioskMode ?? false);
    this.showClockScreen.set(flags?.showClockScreen ?? false);
  }

  /**
   * Reads the settings only if the table is there. A missing table and a table without rows both
   * give '', while a failed query is passed on to the caller.
   */
  private async storedPassword(): Promise<string> {
    const tables = await this.table.checkIfKisokModeTableExist();
    const [row] = tables.length ? await this.table.getKioskModeSetting() : [];
    return row?.kioskModePassword ?? '';
  }

  private async askForNew(): Promise<string | null> {
    let chosen = '';
    const isChosen = await this.passwords.ask({
      title: 'Set Password',
      text: 'To save changes in  Multi-User setup, you must supply a password (unique to this device only).',
      fields: ['Password', 'Confirm Password'],
      submit: 'Continue',
      // Gives the text to show, or null to accept. After a refused try chosen may hold an empty
      // password, but it is returned only when the popup reports success.
      faultOf: (password, again) => {
        if (password !== again) return 'Passwords do not match.';
        chosen = password;
        return password ? null : 'Please enter a password.';
      },
    });
    return isChosen ? chosen : null;
  }

  /** Null as well for whoever knows the master pass phrase, which only resets what earlier releases kept. */
  private async askFor(stored: string): Promise<string | null> {
    let entered: string | null = null;
    // The popup's own result is not used, since it cannot tell the master pass phrase from the
    // device password; entered can.
    await this.passwords.ask({
      title: 'Enter Password',
      text: 'To save changes, you must enter the previously set password.',
      fields: ['Password'],
      submit: 'Continue',
      faultOf: (password) => {
        // Checked first, because the master pass phrase would fail the check against the stored
        // password below.
        if (matchesCheckValue(password, this.masterPassPhrase)) {
          this.kioskMode.blitzKioskData();
          return null;
        }
        if (!this.kioskMode.isValidKioskModePassword(password, stored)) {
          return 'Incorrect password.';
        }
        // Kept because the write replaces the password together with the flags, so an unchanged
        // one has to be supplied again.
        entered = password;
        return null;
      },
    });
    return entered;
  }

  private async write(kioskModePassword: string): Promise<void> {
    // Read only now, after the popup has closed, so the latest choices are the ones stored.
    const [kioskMode, showClockScreen] = [this.multiUserMode(), this.showClockScreen()];
    try {
      await this.table.replaceKioskMode({ kioskMode, showClockScreen, kioskModePassword });
    } catch {
      return this.dialogs.alert(NOT_SAVED);
    }
    // Reached only after a successful write; a failure shows its message and leaves the user here
    // with the choices intact.
    void this.states.go('tab.menu');
  }
}

/**
 * These constants may stand below the class because its methods use them only after the module has
 * loaded.
 */
const NOT_READ = errorPopup(
  'The settings of this device could not be read, and nothing was saved. Please try again.',
);
const NOT_SAVED = errorPopup('The changes could not be saved. Please try again.');

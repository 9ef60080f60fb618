/*
 * Takes a PIN for one of several managers and has it checked, reporting the manager through the
 * `SIGNOFF` token before the popup closes. Typed digits, choice, progress and failure live in
 * signals that the key handlers and the check share. A refusal and a failed check treat the digits
 * differently afterwards.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  InjectionToken,
  signal,
} from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { addIcons } from 'ionicons';
import {
  arrowBackOutline,
  arrowForwardOutline,
  backspaceOutline,
  chevronDownOutline,
  closeOutline,
  informationCircleOutline,
} from 'ionicons/icons';
import { POPUP } from '../../core/dialogs/popup-token';
import { fullName } from '../../core/format/full-name';
import { LocalizationTranslatePipe } from '../../core/vocabulary/localization-translate.pipe';
import type { Employee } from '../employees/employee.service';
import { AuthenticationService } from './authentication.service';
import type { SignoffRequest } from './signoff.service';

/**
 * `accepted` is called before the popup closes; a dialog that closes without calling it counts as
 * unsigned.
 */
export const SIGNOFF = new InjectionToken<{
  request: SignoffRequest;
  accepted(employee: Employee): void;
}>('sign-off');

const PIN_LENGTH = 4;

@Component({
  selector: 'signoff-dialog',
  imports: [IonIcon, IonSpinner, LocalizationTranslatePipe],
  templateUrl: './signoff-dialog.view.html',
  styleUrls: ['../../core/session/pin-keys.css', './signoff-dialog.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SignoffDialog {
  private readonly popup = inject(POPUP);
  private readonly authentication = inject(AuthenticationService);
  private readonly signoff = inject(SIGNOFF);

  protected readonly request = this.signoff.request;
  protected readonly employees = this.request.employees;
  protected readonly digits = ['1', '2', '3', '4', '5', '6', '7', '8', '9'];

  /**
   * An index into `employees`, not an id.
   */
  protected readonly chosen = signal(0);
  protected readonly passCode = signal('');
  /** The digits themselves stay out of the page. */
  protected readonly dots = computed(() => '●'.repeat(this.passCode().length));
  /**
   * Stays true once the popup is over, which blocks any further check.
   */
  protected readonly checking = signal(false);
  protected readonly failure = signal('');
  /** The next digit is the first of another PIN. */
  private isRefused = false;

  constructor() {
    addIcons({
      arrowBackOutline,
      arrowForwardOutline,
      backspaceOutline,
      chevronDownOutline,
      closeOutline,
      informationCircleOutline,
    });
  }

  protected readonly name = fullName;

  /**
   * After a refused 1234, a 5 leaves just 5; without a refusal, a fifth digit is ignored.
   */
  protected add(digit: string): void {
    if (this.isRefused) this.passCode.set('');
    this.isRefused = false;
    this.passCode.update((typed) => (typed.length < PIN_LENGTH ? typed + digit : typed));
  }

  protected delete(): void {
    // Deleting means correcting the refused PIN: 5678 becomes 567, and the next digit is appended
    // to it.
    this.isRefused = false;
    this.passCode.update((typed) => typed.slice(0, -1));
  }

  protected cancel(): void {
    this.popup.close();
  }

  protected async authenticateUser(): Promise<void> {
    if (this.checking()) return;
    // Set before the first await, so a second tap in the same moment already returns above.
    this.checking.set(true);
    this.failure.set('');
    // Read before the wait, so a choice changed meanwhile does not alter who is credited.
    const employee = this.employees[this.chosen()];
    let failure = 'Incorrect PIN.';
    try {
      const accepted = await this.authentication.authenticateUserByPIN(
        employee.id,
        this.passCode(),
      );
      // The popup can end while the answer is under way; a late yes must then not name a signer.
      if (this.popup.isOver) return;
      if (accepted) {
        this.signoff.accepted(employee);
        // Stays busy: nothing more is to be tapped.
        return this.popup.close();
      }
      this.isRefused = true;
    } catch (error) {
      console.warn('Sign-off:', error);
      // `isRefused` is not set here, because the PIN may have been right: the digits stay and can
      // be sent again.
      failure = 'The PIN could not be checked. Please try again.';
    }
    this.failure.set(failure);
    this.checking.set(false);
  }
}

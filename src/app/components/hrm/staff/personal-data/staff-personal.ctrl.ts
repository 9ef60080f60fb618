/*
 * Edits a person's own details and checks e-mail address and PIN before the record is saved. Both
 * checks are computed from the shared record in EditedPerson, so they follow each change made by
 * the fields. A failed check opens a dialog and sends nothing; a Zip code that breaks its rule
 * does not stop the save.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { addIcons } from 'ionicons';
import { eyeOffOutline, eyeOutline, personCircleOutline } from 'ionicons/icons';
import { Dialogs } from '../../../../core/dialogs/dialogs';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { isEmailAddress } from '../../../../core/format/email-address';
import { Fault } from '../../../../core/widgets/fields/fault';
import { EditedPerson } from '../person-record/edited-person';
import { PersonField } from '../person-record/person-field';
import { PersonSaving } from '../person-record/person-saving';
import { RecordForm } from '../person-record/record-form';
import { pinFault, zipCodeFault } from './personal-rules';
import { StateField } from './state-field';

addIcons({ eyeOffOutline, eyeOutline, personCircleOutline });

/** Name, address, phones, e-mail and PIN. Of somebody whom another system keeps, only the PIN can be changed. */
@Component({
  selector: 'staff-personal',
  imports: [Fault, IonButton, IonIcon, IonInput, PersonField, RecordForm, StateField],
  providers: [EditedPerson, PersonSaving, ScreenWork],
  templateUrl: './staff-personal.view.html',
  styleUrl: './staff-personal.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StaffPersonalCtrl {
  private readonly dialogs = inject(Dialogs);

  protected readonly person = inject(EditedPerson);
  protected readonly showsPin = signal(false);
  /**
   * The template reaches members of the class, not imports, so the rule is passed on through a
   * field.
   */
  protected readonly zipCodeFault = zipCodeFault;

  /**
   * Holds back the fault until the field was left or a save was tried, so that nobody is told off
   * while typing.
   */
  private readonly hasLeftEmail = signal(false);
  private readonly isEmailValid = computed(
    // Who can't change it can't mend it either.
    () => this.person.isClosed('email') || isEmailAddress(this.person.record().email),
  );
  protected readonly emailFault = computed(
    () => this.hasLeftEmail() && !this.isEmailValid() && 'Not valid!',
  );
  protected readonly pinFault = computed(() => pinFault(this.person.record().pin));

  protected validateEmail(): void {
    this.hasLeftEmail.set(true);
  }

  protected toggleShowPin(): void {
    this.showsPin.update((shows) => !shows);
  }

  protected async save(): Promise<void> {
    // Marks the e-mail field as left, so its fault also shows when it was never touched.
    this.validateEmail();
    if (!this.isEmailValid()) return this.dialogs.alert(EMAIL_NOT_VALID);
    const fault = this.pinFault();
    if (fault) return this.dialogs.alert({ title: 'PIN is not valid', text: fault });
    // An emptied PIN may be undefined, which would drop it from the record; '' keeps the field in
    // what is sent. The server number follows the PIN: '0042' goes out as both. This must come
    // before saveAndGoBack(), which takes the record as it stands when called.
    const pin = this.person.record().pin ?? '';
    this.person.change({ pin, serverNumber: pin });
    await this.person.saveAndGoBack();
  }
}

const EMAIL_NOT_VALID = {
  title: 'Email is not valid',
  text: 'Email must be complete and with valid characters!',
};

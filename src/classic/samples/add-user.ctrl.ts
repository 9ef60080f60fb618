/*
 * Walks through a photo, a form and a review, keeping everything in signals of this component.
 * Entries go by key into one record, from which the review is computed, so the last step follows
 * every change by itself. Nothing is sent or stored, and cancelling just goes to the sign-in
 * state.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonInput } from '@ionic/angular/ion-input';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { StateService } from '@uirouter/core';
import { DeviceFiles } from '../../platform/ports';
import { DevicePhotos } from '../../app/core/documents/device-photos';
import { LocalizationTranslatePipe } from '../../app/core/vocabulary/localization-translate.pipe';
import { ChoiceField } from '../../app/core/widgets/fields/choice-field';
import { SlideBox } from '../../app/core/widgets/slide-box';
import { PersonPhoto } from '../../app/domain/employees/person-photo';

/**
 * One title for each slide, in the order of the slides, as slideIndex picks from this list by
 * position.
 */
const TITLES = ['Set Profile Photo', 'Enter Info', 'Review Info'];

interface UserField {
  label: string;
  /** The entry that it fills; what has none is not kept. */
  key?: string;
  type?: 'email' | 'number' | 'password' | 'tel';
}

/** A sign-up in three steps that sends nothing. */
@Component({
  selector: 'add-user',
  imports: [
    ChoiceField,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonInput,
    IonTitle,
    IonToolbar,
    LocalizationTranslatePipe,
    PersonPhoto,
    SlideBox,
  ],
  templateUrl: './add-user.view.html',
  styleUrl: './add-user.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AddUserCtrl {
  private readonly photos = inject(DevicePhotos);
  private readonly files = inject(DeviceFiles);
  private readonly states = inject(StateService);
  /**
   * Set while a picture is being taken. The view does not need it, so it is no signal.
   */
  private isTaking = false;

  protected readonly slideIndex = signal(0);
  protected readonly title = computed(() => TITLES[this.slideIndex()]);
  protected readonly hasCamera = this.photos.present;
  protected readonly imgURI = signal('');
  /**
   * The record is replaced and not changed in place. A signal compares by identity, so writing
   * into the same object would leave the review as it was.
   */
  protected readonly formData = signal<Readonly<Record<string, string>>>({});
  protected readonly outletType = signal('');

  /**
   * The order here is also the order of the review. The repeated password has no key, so its entry
   * is neither kept nor reviewed.
   */
  protected readonly fields: readonly UserField[] = [
    { label: 'First Name', key: 'firstname' },
    { label: 'Last Name', key: 'lastname' },
    { label: 'Corporate', key: 'corporate' },
    { label: 'Company', key: 'company' },
    { label: 'Phone Number', key: 'phone_number', type: 'tel' },
    { label: 'Email', key: 'email', type: 'email' },
    { label: 'Password', key: 'password', type: 'password' },
    { label: 'Confirm Password', type: 'password' },
  ];
  protected readonly outletTypes = [
    'Full Service Restaurant',
    'Quick Service Restaurant',
    'Casual Dining',
    'Bar',
    'Other Service',
  ];
  /**
   * Fields without a key are dropped first, which is what allows the key to be asserted below. A
   * field not filled in yet is listed with an empty text.
   */
  protected readonly review = computed(() =>
    this.fields
      .filter(({ key }) => key)
      .map(({ key, label, type }) => {
        const entry = this.formData()[key!] ?? '';
        // Shows a password as one dot per character, so 'abcd' becomes four dots and only its
        // length can be seen.
        return { label, text: type === 'password' ? '•'.repeat(entry.length) : entry };
      }),
  );

  protected enter(key: string | undefined, entry: string): void {
    if (key) this.formData.update((entries) => ({ ...entries, [key]: entry }));
  }

  /** Without a new photo the one before stays. */
  protected async takePicture(): Promise<void> {
    // A second tap while the first picture is still being taken does nothing.
    if (this.isTaking) return;
    this.isTaking = true;
    // The constant assertion keeps 'camera' a literal type; otherwise it would widen to any
    // string.
    const wanted = { source: 'camera', quality: 75, width: 300, height: 300 } as const;
    const file = await this.photos.take(wanted);
    this.isTaking = false;
    // The view needs an address that it can display, so the file is turned into one before the
    // signal is set.
    if (file) this.imgURI.set(await this.files.viewAddress(file));
  }

  protected cancel(): void {
    void this.states.go('signin');
  }
}

/*
 * Lets a new attachment be named and described before it is stored. Whoever opens the form
 * provides the attachment as a writable signal, and each input is written back into that same
 * signal, so the opener can read the current values without being handed a result.
 */
import {
  ChangeDetectionStrategy,
  Component,
  inject,
  InjectionToken,
  type WritableSignal,
} from '@angular/core';
import { IonInput } from '@ionic/angular/ion-input';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import type { Attachment } from './attachment';

/**
 * It has no default: injecting it without a provider throws.
 */
export const NEW_PHOTO = new InjectionToken<WritableSignal<Attachment>>('new photo');

/** A new photo is named and described. */
@Component({
  selector: 'photo-names',
  imports: [IonInput, IonTextarea],
  template: `
    <img alt="The new photo" [src]="photo().base64Thumbnail" />
    <ion-input
      label="Name"
      [value]="photo().name"
      (ionInput)="change({ name: $event.detail.value ?? '' })"
    />
    <ion-textarea
      label="Description"
      [value]="photo().description"
      (ionInput)="change({ description: $event.detail.value ?? '' })"
    />
  `,
  styles: `
    img {
      width: 50%;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PhotoNames {
  protected readonly photo = inject(NEW_PHOTO);

  protected change(typed: Partial<Attachment>): void {
    // A new object is needed, as a signal given the same reference again notifies nobody.
    this.photo.update((photo) => ({ ...photo, ...typed }));
  }
}

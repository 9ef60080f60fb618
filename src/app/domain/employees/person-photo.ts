import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  input,
  linkedSignal,
} from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { personCircleOutline } from 'ionicons/icons';
import { ApiService } from '../../../common/api.service';
import { Clock } from '../../core/clock';
import { photoPath, withoutTime } from './photo-path';

addIcons({ personCircleOutline });

/**
 * Somebody's photo, and the usual icon while it is not there:
 *
 *     <person-photo [personId]="person.id" [time]="loadedAt()" />
 *     <person-photo [address]="person.avatarURL" />
 */
@Component({
  selector: 'person-photo',
  imports: [IonIcon],
  template: `
    @if (!isThere()) {
      <ion-icon name="person-circle-outline" aria-hidden="true" />
    }
    @for (photo of photos(); track photo.person) {
      <img
        alt=""
        loading="lazy"
        [class.there]="isThere()"
        [src]="photo.address"
        (load)="isThere.set(true)"
        (error)="isThere.set(false)"
      />
    }
  `,
  styles: `
    :host {
      display: inline-grid;
      flex: none;
      width: 40px;
      height: 40px;
      overflow: hidden;
      border-radius: 50%;
    }
    ion-icon,
    img {
      grid-area: 1 / 1;
      width: 100%;
      height: 100%;
    }
    ion-icon {
      color: var(--ink-soft);
    }
    img {
      object-fit: cover;
      opacity: 0;
    }
    .there {
      opacity: 1;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PersonPhoto {
  private readonly api = inject(ApiService);

  readonly personId = input<string | null>();
  readonly address = input<string | null>();
  /** A later one fetches the photo of `personId` anew. */
  readonly time = input(inject(Clock).now());

  /** One at most. Each person has an image of their own: one image would show the former until the next has come. */
  protected readonly photos = computed(() => {
    const personId = this.personId();
    const address = personId ? this.api.getUrl(photoPath(personId, this.time())) : this.address();
    return address ? [{ address, person: withoutTime(address) }] : [];
  });
  private readonly person = computed(() => this.photos()[0]?.person);
  protected readonly isThere = linkedSignal({ source: this.person, computation: () => false });
}

import { inject, Injectable, signal } from '@angular/core';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import type { WorkSetting } from '../../../common/storage/work-settings';
import { listen } from '../event-bus';

/** Where the document store keeps a photo. */
export interface PhotoPlace {
  /** The outlet. */
  companyId: string;
  /** The kind of record, the record, and the kind of photo. */
  type: number;
  objectId: string;
  subtype: number;
}

export interface UnsentPhoto extends PhotoPlace {
  /** On the device. */
  file: string;
}

const KEY: WorkSetting = 'unsentPhotos';

/** Photos that the document store may not have yet. They stay on the device over a restart. */
@Injectable({ providedIn: 'root' })
export class UnsentPhotos {
  private readonly storage = inject(LocalStorageService);
  private readonly photos = signal(this.stored());

  readonly all = this.photos.asReadonly();

  constructor() {
    listen('deviceCleared', () => this.photos.set(this.stored()));
  }

  add(photo: UnsentPhoto): void {
    this.keep([...this.photos().filter(({ file }) => file !== photo.file), photo]);
  }

  remove(photo: UnsentPhoto): void {
    this.keep(this.photos().filter(({ file }) => file !== photo.file));
  }

  /** Gives the photos of a record their place, which was not known when they were kept. */
  move(objectId: string, place: Pick<PhotoPlace, 'companyId' | 'objectId'>): void {
    const moved = (photo: UnsentPhoto) =>
      photo.objectId === objectId ? { ...photo, ...place } : photo;
    if (this.photos().some((photo) => photo.objectId === objectId)) {
      this.keep(this.photos().map(moved));
    }
  }

  private keep(photos: readonly UnsentPhoto[]): void {
    this.photos.set(photos);
    this.storage.set(KEY, photos);
  }

  private stored(): readonly UnsentPhoto[] {
    const photos = this.storage.getObject<readonly UnsentPhoto[]>(KEY);
    return Array.isArray(photos) ? photos : [];
  }
}

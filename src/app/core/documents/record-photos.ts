import { computed, inject, signal } from '@angular/core';
import { DocumentStoreService } from '../../../common/documents/document-store.service';
import type { PhotoWanted } from '../../../platform/ports';
import { LatestRun } from '../async/latest-run';
import { Dialogs } from '../dialogs/dialogs';
import { AppLocale } from '../format/app-locale';
import { convertLocalDateToUserLocale } from '../format/locale-dates';
import type { BottomMenuOptions } from '../widgets/bottom-menu/bottom-menu';
import { DevicePhotos } from './device-photos';
import { StoredPhotos } from './stored-photos';
import { type UnsentPhoto, UnsentPhotos } from './unsent-photos';
import { ZunUploadService } from './zun-upload.service';

/** What differs between the features that keep photos with their records. */
export interface PhotoUse {
  /** The document store's kind of record, and the kinds of photos to list. Several come newest first. */
  type: number;
  subtypes: readonly number[];
  /** Stands before the date of a listed photo, in place of the name of its kind. */
  title?: string;
  /** The menu also says that a record has no photos. */
  saysNone?: boolean;
  picture: Omit<PhotoWanted, 'source'>;
  /** After each photo that has reached the store. */
  uploaded?: () => unknown;
}

/** A line of the menu; those without an id only say something. */
export interface PhotoEntry {
  title: string;
  id?: string;
  documentName?: string;
}

/** Lets the menu wait for a popup that closes and for swiped lines that go back. */
const MENU_DELAY = 500;

/**
 * The photos of one record at a time, their menu and their upload, for a screen that shows them:
 *
 *     protected readonly photos = new RecordPhotos({ type: 2, subtypes: [202], picture: … });
 *     this.photos.showMenu((file) => this.photos.upload(file, { companyId, objectId, subtype: 202 }));
 *
 *     <photo-menu [photos]="photos" />
 */
export class RecordPhotos {
  private readonly store = inject(DocumentStoreService);
  private readonly device = inject(DevicePhotos);
  private readonly storedPhotos = inject(StoredPhotos);
  private readonly uploads = inject(ZunUploadService);
  private readonly unsent = inject(UnsentPhotos);
  private readonly dialogs = inject(Dialogs);
  private readonly locale = inject(AppLocale);
  private readonly loads = new LatestRun();
  private readonly objectId = signal('');
  private taken: (file: string | null) => unknown = () => undefined;
  private closed: () => unknown = () => undefined;
  private isTaking = false;

  readonly photos = signal<readonly PhotoEntry[]>([]);
  /** The photos could not be read. */
  readonly isMissing = signal(false);
  /** The person may add photos to the record. */
  readonly canAdd = signal(true);
  readonly menuShown = signal(false);
  /** Fills the screen. */
  readonly opened = signal<{ imgUrl: string } | null>(null);

  readonly menu = computed((): BottomMenuOptions<PhotoEntry> => {
    const canAdd = this.canAdd() && this.device.present;
    const note = this.isMissing() ? NOT_LOADED : NONE;
    const saysNote = this.isMissing() || this.use.saysNone || !canAdd;
    const existingItems = this.photos().length ? this.photos() : saysNote ? [{ title: note }] : [];
    return {
      show: this.menuShown(),
      showExistingItems: existingItems.length > 0,
      existingItems,
      disableAddNew: !canAdd,
      items: [
        ...this.waiting().map((photo, index, { length }) => ({
          title: length > 1 ? `Send unsent photo ${index + 1}` : 'Send unsent photo',
          action: () => void this.send(photo, true),
        })),
        { title: 'Take photo', action: () => void this.take('camera') },
        { title: 'Select photo', action: () => void this.take('library') },
      ],
    };
  });

  /** Of the record whose photos are listed. */
  private readonly waiting = computed(() =>
    this.unsent
      .all()
      .filter(({ type, objectId }) => type === this.use.type && objectId === this.objectId()),
  );

  constructor(private readonly use: PhotoUse) {}

  /** Lists the record's photos. Without an id, or with 0, a record has none. */
  async load(recordId: string | null | undefined): Promise<void> {
    const objectId = recordId && recordId !== '0' ? recordId : '';
    const isLatest = this.loads.start();
    if (objectId !== this.objectId()) this.photos.set([]);
    this.objectId.set(objectId);
    this.isMissing.set(false);
    if (!objectId) return;
    try {
      const photos = await this.list(objectId);
      if (isLatest()) this.photos.set(photos);
    } catch {
      if (isLatest()) this.isMissing.set(true);
    }
  }

  async list(objectId: string): Promise<PhotoEntry[]> {
    const { type, subtypes, title } = this.use;
    const lists = await Promise.all(
      subtypes.map((subtype) => this.store.getDocuments(type, objectId, subtype)),
    );
    const photos = lists.flat();
    if (subtypes.length > 1) photos.sort((a, b) => (b.uploadTime ?? 0) - (a.uploadTime ?? 0));
    return photos.map(({ id, documentName, uploadDate, subtype }) => {
      const day = convertLocalDateToUserLocale(this.locale.getLocale(), uploadDate.split('-'));
      return { id, documentName, title: `${title ?? subtype?.name ?? 'Photo'} - ${day}` };
    });
  }

  /**
   * `taken` receives the file of a new photo, and null when the person came back without one. `closed` is called in its
   * place when the menu was closed without taking any.
   */
  showMenu(taken: (file: string | null) => unknown, closed: () => unknown = () => undefined): void {
    this.taken = taken;
    this.closed = closed;
    setTimeout(() => this.menuShown.set(true), MENU_DELAY);
  }

  /** An entry that was tapped has begun its work before. */
  closeMenu(): void {
    if (!this.menuShown()) return;
    this.menuShown.set(false);
    if (!this.isTaking) this.closed();
  }

  async open({ id, documentName = '' }: PhotoEntry): Promise<void> {
    if (id) this.opened.set(await this.storedPhotos.open({ id, documentName }));
  }

  /**
   * Puts a new photo with its record, and tells whether the store has it now. One that it does not have stays on
   * the device, and the record's menu offers to send it.
   */
  async upload(
    file: string | null,
    place: { [Id in 'companyId' | 'objectId']: string | null | undefined } & { subtype: number },
  ): Promise<boolean> {
    if (!file) return false;
    const { companyId, objectId, subtype } = place;
    if (!companyId || !objectId) {
      await this.dialogs.alert(NOT_SENT);
      return false;
    }
    const photo = { file, companyId, type: this.use.type, objectId, subtype };
    this.unsent.add(photo);
    return this.send(photo);
  }

  private async send(photo: UnsentPhoto, mayBeStored = false): Promise<boolean> {
    const hideLoading = this.dialogs.showLoading();
    try {
      if (!mayBeStored || !(await this.isStored(photo))) {
        const { file, companyId, type: typeId, objectId, subtype: subTypeId } = photo;
        await this.uploads.uploadImage({ file, companyId, typeId, objectId, subTypeId });
      }
      this.unsent.remove(photo);
      if (photo.objectId === this.objectId()) await this.load(photo.objectId);
    } catch {
      hideLoading();
      const again = await this.dialogs.confirm(
        { ...NOT_SENT, markup: KEPT },
        { no: 'OK', yes: 'Try Again' },
      );
      return again && this.send(photo, true);
    } finally {
      hideLoading();
    }
    this.use.uploaded?.();
    await this.dialogs.alert(SENT);
    return true;
  }

  /** After an upload without an answer: the store keeps the file's name. */
  private async isStored({ file, type, objectId, subtype }: UnsentPhoto): Promise<boolean> {
    const documents = await this.store.getDocuments(type, objectId, subtype);
    return documents.some(({ documentName }) => documentName === file.split('/').at(-1));
  }

  private async take(source: PhotoWanted['source']): Promise<void> {
    this.isTaking = true;
    const file = await this.device.take({ ...this.use.picture, source });
    this.isTaking = false;
    this.taken(file);
  }
}

const NONE = 'No existing items available.';
const NOT_LOADED = 'The photos could not be loaded.';
const SENT = { title: 'Success', text: 'Photo successfully uploaded!' };
const NOT_SENT = { title: 'Error', text: 'Error while uploading photo!' };
const KEPT = 'The photo is kept on this device, and the photo menu offers to send it again.';

/*
 * Shows the photos of one object and sends each addition, edit and removal to the service at once,
 * without a final save. A new photo goes from camera or library through reading and naming into
 * the list, and only then to the service; the reload that follows brings its id. Until then its id
 * is empty and its picture alone identifies it. Changes run through one queue, and the list on
 * screen is updated ahead of the answers, so a failed removal is undone and a failed addition
 * stays listed for another try.
 */
import { ChangeDetectionStrategy, Component, inject, Injector, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonInput } from '@ionic/angular/ion-input';
import { IonItem } from '@ionic/angular/ion-item';
import { IonItemOptions } from '@ionic/angular/ion-item-options';
import { IonItemSliding } from '@ionic/angular/ion-item-sliding';
import { IonList } from '@ionic/angular/ion-list';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { LoadedList } from '../../app/core/async/loaded-list';
import { Dialogs } from '../../app/core/dialogs/dialogs';
import { errorPopup } from '../../app/core/dialogs/error-popup';
import { ScreenWork } from '../../app/core/dialogs/screen-work';
import { DevicePhotos } from '../../app/core/documents/device-photos';
import { FrameEnd, FrameTitle } from '../../app/core/frame/title-bar';
import { RollingLogService } from '../../app/core/log/rolling-log.service';
import { CURRENT_SCREEN } from '../../app/core/navigation/current-screen';
import { NavigationHistory } from '../../app/core/navigation/navigation-history';
import { LoadState } from '../../app/core/widgets/loading/load-state';
import { ActionsButton } from '../../app/core/widgets/row-actions/actions-button';
import { RowAction } from '../../app/core/widgets/row-actions/row-action';
import { attachmentService } from '../../common/resources';
import { DeviceFiles, type PhotoWanted } from '../../platform/ports';
import { type Attachment, newAttachment, pictureAddress } from './attachment';
import { NEW_PHOTO, PhotoNames } from './photo-names';

/** The photos of one object, each with a name and a description. */
@Component({
  selector: 'object-attachments',
  imports: [
    ActionsButton,
    FrameEnd,
    FrameTitle,
    IonButton,
    IonContent,
    IonInput,
    IonItem,
    IonItemOptions,
    IonItemSliding,
    IonList,
    IonTextarea,
    LoadState,
    RowAction,
  ],
  providers: [ScreenWork],
  templateUrl: './attachments.view.html',
  styles: `
    img {
      width: 50%;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AttachmentsCtrl {
  private readonly place = inject(CURRENT_SCREEN).params as {
    objectType: string;
    objectId: string;
  };
  private readonly attachments = inject(attachmentService);
  private readonly camera = inject(DevicePhotos);
  private readonly files = inject(DeviceFiles);
  private readonly work = inject(ScreenWork);
  private readonly dialogs = inject(Dialogs);
  private readonly log = inject(RollingLogService);
  private readonly history = inject(NavigationHistory);
  private readonly injector = inject(Injector);
  /** Changes go one after the other: the service keeps what came last. */
  private latestChange: Promise<unknown> = Promise.resolve();
  /** Pictures that the service may have although it has not said so. */
  private readonly unanswered = new Set<string>();
  /**
   * Covers only the time in which the device takes or picks a photo; it is released before reading
   * and naming begin.
   */
  private isTaking = false;

  protected readonly hasCamera = this.camera.present;
  protected readonly imageData = new LoadedList<Attachment>();

  constructor() {
    this.log.info('Controller start...');
    void this.load();
  }

  protected async load(): Promise<void> {
    await this.work.cover(() =>
      this.imageData.load(this.place.objectId, async () => {
        // The query comes first and the list is read after it, so a photo added while the answer
        // was on its way is still kept.
        const stored = await this.query();
        // A photo without an id counts as stored once its picture is in the answer; keeping it as
        // well would show it twice. One that has an id but is absent from the answer drops out.
        const isStored = (photo: Attachment) => !!photo.id || !!withPicture(photo, stored);
        const unsent = this.imageData.entries()?.filter((photo) => !isStored(photo)) ?? [];
        return [...stored, ...unsent];
      }),
    );
  }

  protected getPhoto(): void {
    this.log.info('getPhoto...');
    void this.take('camera');
  }

  protected uploadPhoto(): void {
    void this.take('library');
  }

  /**
   * Changes the list only; nothing is sent until store is called. The entry is replaced by a new
   * object, so photos are matched by isSame and not by reference.
   */
  protected change(photo: Attachment, typed: Partial<Attachment>): void {
    this.imageData.record.update(
      (photos) => photos?.map((one) => (isSame(one, photo) ? { ...one, ...typed } : one)) ?? null,
    );
  }

  protected store(shown: Attachment): Promise<void> {
    // What was typed last may not show yet.
    const photo = this.imageData.entries()?.find((one) => isSame(one, shown)) ?? shown;
    const send = () => (photo.id ? this.attachments.save(photo) : this.add(photo));
    return this.inOrder(send, NOT_STORED);
  }

  protected async remove(photo: Attachment): Promise<void> {
    // The position is taken before the photo leaves the list, so that a failed deletion can put it
    // back there: the third photo has place 2 and is inserted at 2 again.
    const place = this.imageData.entries()?.findIndex((one) => isSame(one, photo)) ?? 0;
    this.imageData.record.update((photos) => photos?.filter((one) => !isSame(one, photo)) ?? null);
    // Without an id there is nothing the service could be asked to delete.
    if (!photo.id) return;
    const putBack = () =>
      this.imageData.record.update((photos) => photos?.toSpliced(place, 0, photo) ?? [photo]);
    const { id } = photo;
    await this.inOrder(() => this.attachments.delete({ id }), NOT_DELETED, putBack);
  }

  /** Every change is stored when it is made. */
  protected save(): void {
    void this.history.goBack();
  }

  private async take(source: PhotoWanted['source']): Promise<void> {
    if (this.isTaking) return;
    this.isTaking = true;
    const file = await this.camera.take({ source, ...PICTURE });
    this.isTaking = false;
    if (!file) return;
    const reading = this.files.read(file).then(pictureAddress);
    // A failure in reading the file or in turning it into a data address ends here as null and is
    // reported; a cancelled choice has already returned without a message.
    const picture = await reading.catch(() => null);
    if (!picture) return this.dialogs.alert(errorPopup(NOT_STORED));
    // The value is copied before the popup opens. If it has changed by the time the popup closes,
    // the photo is dropped.
    const { departures } = this.dialogs;
    const photo = await this.named(newAttachment(this.place.objectId, picture));
    // The next person has the tablet.
    if (departures !== this.dialogs.departures) return;
    // Listing comes before storing: if the service fails, the photo stays visible, and load keeps
    // it as unsent.
    this.imageData.record.update((photos) => [...(photos ?? []), photo]);
    await this.store(photo);
  }

  /** The photo is stored whichever way the popup closes. */
  private async named(photo: Attachment): Promise<Attachment> {
    // The popup gets this signal through NEW_PHOTO. Skip puts the untouched photo back, while
    // Confirm or any other way of closing leaves what the signal then holds.
    const named = signal(photo);
    await this.dialogs.open({
      title: 'Name/Description',
      component: PhotoNames,
      injector: Injector.create({
        parent: this.injector,
        providers: [{ provide: NEW_PHOTO, useValue: named }],
      }),
      buttons: [
        { text: 'Skip', tapped: () => named.set(photo) },
        { text: 'Confirm', main: true },
      ],
    }).closed;
    return named();
  }

  /** The list alone tells the id that the service gives the photo. */
  private async add(photo: Attachment): Promise<void> {
    const { base64Thumbnail } = photo;
    await this.work.cover(async () => {
      const listed = this.imageData.entries() ?? [];
      // True when the list no longer has the photo under its empty id, as when an earlier queued
      // store has already reloaded it. A second store that still carries the empty id then finds
      // the picture listed under, say, id 9 and saves to 9 instead of adding a copy.
      const isStored = !listed.some((one) => isSame(one, photo));
      const mayBeStored = isStored || this.unanswered.has(base64Thumbnail);
      // After a save without an answer the list cannot tell whether the photo arrived, so the
      // service is queried. A first attempt skips this and is saved as new.
      const stored = mayBeStored && withPicture(photo, isStored ? listed : await this.query());
      // Marked before the save and cleared only after it succeeds: when the save throws, the mark
      // remains and makes the next attempt look for the picture first.
      this.unanswered.add(base64Thumbnail);
      await this.attachments.save(stored ? { ...photo, id: stored.id } : photo);
      this.unanswered.delete(base64Thumbnail);
    });
    await this.load();
  }

  private query(): Promise<Attachment[]> {
    const { objectType: type, objectId: id } = this.place;
    return this.attachments.query({ type, id }) as Promise<Attachment[]>;
  }

  private inOrder(
    change: () => Promise<unknown>,
    failure: string,
    takeBack?: () => void,
  ): Promise<void> {
    // The failure handler turns a rejection into a normal end, so one failed change does not block
    // those queued after it. Callers therefore cannot tell failure from success by the promise;
    // undoing belongs in takeBack.
    const changing = this.latestChange.then(change).then(
      () => undefined,
      () => {
        takeBack?.();
        void this.dialogs.alert(errorPopup(failure));
      },
    );
    // Set without waiting, so a call made right afterwards queues behind this change.
    this.latestChange = changing;
    return changing;
  }
}

const PICTURE = { quality: 75, width: 1024, height: 1024 };
const NOT_STORED = 'The photo could not be stored. Please try again.';
const NOT_DELETED = 'The photo could not be deleted. Please try again.';

/**
 * Both parts are needed: unsent photos share the empty id, and only the picture tells them apart.
 */
function isSame(one: Attachment, other: Attachment): boolean {
  return one.id === other.id && one.base64Thumbnail === other.base64Thumbnail;
}

/**
 * Ignores the id on purpose, to find the stored copy of a photo that has none yet. This relies on
 * the service listing the picture in exactly the text it was sent.
 */
function withPicture(
  { base64Thumbnail }: Attachment,
  photos: readonly Attachment[],
): Attachment | undefined {
  return photos.find((photo) => photo.base64Thumbnail === base64Thumbnail);
}

/*
 * Offers to send the local database file, with a reason typed by the person. find() must come
 * first: it looks for the file and remembers it, and start() does nothing with the reason unless a
 * file was found. A completed upload is logged together with its reason, and either result ends in
 * an alert.
 */
import { inject, Injectable } from '@angular/core';
import { RemoteDeviceService } from '../../../core/device/remote-device.service';
import { Dialogs } from '../../../core/dialogs/dialogs';
import { errorPopup } from '../../../core/dialogs/error-popup';
import { NotePopup } from '../../../core/dialogs/note-popup';
import { ScreenWork } from '../../../core/dialogs/screen-work';
import { TrackService } from '../../../core/log/track.service';

/** Sends the device's database to support. */
@Injectable()
export class DatabaseUpload {
  private readonly device = inject(RemoteDeviceService);
  private readonly notes = inject(NotePopup);
  private readonly work = inject(ScreenWork);
  private readonly dialogs = inject(Dialogs);
  private readonly track = inject(TrackService);
  /**
   * Set by find() and read by start(); null before the first search and after one that failed.
   */
  private file: string | null = null;

  /** Whether there is a database, and a device record that it can belong to. Never rejects. */
  async find(): Promise<boolean> {
    if (!this.isPossible()) return false;
    this.file = await this.device.checkLocalDBFile().then(
      ({ fileEntry }) => fileEntry,
      () => null,
    );
    return this.file !== null;
  }

  async start(): Promise<void> {
    const reason = await this.notes.ask({
      title: 'Upload',
      text: 'Please enter a reason why you are uploading local DB file?',
      cancel: 'Cancel',
      save: 'Upload',
      closesWithScreen: true,
    });
    // Only null counts as backing out, so an empty reason still goes on to the upload. Support and
    // registration are checked anew because time has passed since find().
    if (reason === null || !this.file || !this.isPossible()) return;
    try {
      // The log entry and the good news wait for the upload to resolve; a rejection skips both and
      // leads to the failure alert.
      const result = await this.work.cover(() => this.device.uploadLocalDBFile(this.file));
      this.track.critical(
        'Upload local DB file',
        `Successfully uploaded local db, reason:${reason}`,
        JSON.stringify(result),
      );
      void this.dialogs.alert(UPLOADED, 'Ok');
    } catch {
      void this.dialogs.alert(NOT_UPLOADED, 'Ok');
    }
  }

  private isPossible(): boolean {
    return this.device.isSupported() && this.device.isRegistered();
  }
}

const UPLOADED = { title: 'Local DB File Upload', text: 'Successfully uploaded local db!' };
const NOT_UPLOADED = errorPopup('Local db is not uploaded!');

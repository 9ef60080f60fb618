/*
 * Takes a photo and stores it as a file whose name is also noted in the settings. The note is what
 * links one run of the app to the next: at the start, the constructor removes the noted files that
 * are not waiting to be sent. `take` leads through `openCamera`, which holds off the resume policy
 * meanwhile, to `store`; errors of both end in `take` as a message and null.
 */
import { inject, Injectable } from '@angular/core';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import type { WorkSetting } from '../../../common/storage/work-settings';
import {
  AppLifecycle,
  Camera,
  CameraRefused,
  DeviceFiles,
  type PhotoWanted,
} from '../../../platform/ports';
import { Clock } from '../clock';
import { StatusBarUtility } from '../device/status-bar-utility';
import { Dialogs } from '../dialogs/dialogs';
import { dialogsForNow } from '../dialogs/late-dialogs';
import { ResumePolicy } from '../session/resume-policy';
import { UnsentPhotos } from './unsent-photos';

const FILES_KEY: WorkSetting = 'photoFiles';

/** Photos from the camera or the photo library, kept on the device for as long as the app runs, and longer while unsent. */
@Injectable({ providedIn: 'root' })
export class DevicePhotos {
  private readonly camera = inject(Camera);
  private readonly lifecycle = inject(AppLifecycle);
  private readonly resumePolicy = inject(ResumePolicy);
  private readonly statusBar = inject(StatusBarUtility);
  private readonly files = inject(DeviceFiles);
  private readonly storage = inject(LocalStorageService);
  private readonly clock = inject(Clock);
  private readonly dialogs = inject(Dialogs);

  /** Where this is false, screens offer no new photos. */
  readonly present = this.camera.present;

  constructor() {
    const unsent = inject(UnsentPhotos)
      .all()
      .map(({ file }) => file);
    // The removals run on by themselves, and a failed one must not keep the service from being
    // created.
    for (const file of this.fileNames()) {
      if (!unsent.includes(file)) void this.files.remove(file).catch(() => undefined);
    }
    this.storage.set(FILES_KEY, unsent.join());
  }

  /** The file that now holds the photo; null without one, when the person already knows why. */
  async take(wanted: PhotoWanted): Promise<string | null> {
    if (!this.present) return null;
    // Made before the camera opens, so that a departure while it is open silences the message at
    // the end.
    const dialogs = dialogsForNow(this.dialogs);
    try {
      const photo = await this.openCamera(wanted);
      // Null from the camera passes straight through. The `await` matters: without it a failed
      // `store` would bypass the catch below.
      return photo && (await this.store(photo));
    } catch (error) {
      if (!(error instanceof CameraRefused)) console.warn(error);
      await dialogs.alert(error instanceof CameraRefused ? NO_ACCESS[wanted.source] : NO_PHOTO);
      return null;
    }
  }

  /** Coming back from the camera must not change the screen. */
  private async openCamera(wanted: PhotoWanted): Promise<Blob | null> {
    // True between pause and resume. If the app is back before the photo arrives, this is false
    // again and nothing below waits.
    let away = false;
    let cameBack: () => void = () => undefined;
    const stopListening = [
      this.lifecycle.onPause(() => (away = true)),
      this.lifecycle.onResume(() => {
        away = false;
        cameBack();
      }),
    ];
    this.resumePolicy.suspended = true;
    try {
      return await this.camera.take(wanted);
    } finally {
      this.statusBar.resetStatusBar();
      // Android hands over the photo before it tells that the app is back.
      if (away) await new Promise<void>((resolve) => (cameBack = resolve));
      // The listeners stay until the wait is over, since it is the resume listener that ends it;
      // only then may the policy act again.
      for (const stop of stopListening) stop();
      this.resumePolicy.suspended = false;
    }
  }

  private async store(photo: Blob): Promise<string> {
    const file = `photos/${this.clock.now()}.jpg`;
    // Noted before the file is written: should the app end in between, the next start still knows
    // what to remove.
    this.storage.set(FILES_KEY, [...this.fileNames(), file].join());
    try {
      await this.files.write(file, photo);
    } catch (error) {
      // A failed removal is swallowed so that the caller gets the error of the write.
      await this.files.remove(file).catch(() => undefined);
      throw error;
    }
    return file;
  }

  private fileNames(): string[] {
    // Joining no names stores an empty string, which splits into one empty name; the filter drops
    // it.
    return this.storage.get(FILES_KEY)?.split(',').filter(Boolean) ?? [];
  }
}

const NO_ACCESS = {
  camera: {
    title: 'No Access to the Camera',
    text: 'Please allow this app to use the camera in the settings of your device.',
  },
  library: {
    title: 'No Access to Your Photos',
    text: 'Please allow this app to use your photos in the settings of your device.',
  },
};
const NO_PHOTO = {
  title: 'Error',
  text: 'The photo could not be saved. Please check that your device has free storage and try again.',
};

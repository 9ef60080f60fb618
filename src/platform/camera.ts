export interface PhotoWanted {
  source: 'camera' | 'library';
  /** Of the JPEG, up to 100. */
  quality: number;
  /** The photo is scaled to fit into these pixels. */
  width: number;
  height: number;
}

/** Rejection of `Camera.take` when the app may not use the camera or the photo library. */
export class CameraRefused extends Error {
  constructor() {
    super('The app may not use it');
  }
}

export abstract class Camera {
  abstract readonly present: boolean;
  /** A JPEG the right way up; null when the person goes back without one. */
  abstract take(wanted: PhotoWanted): Promise<Blob | null>;
}

import { Camera as CameraPlugin, CameraResultType, CameraSource } from '@capacitor/camera';
import { fromBase64 } from '../bytes';
import { type Camera, CameraRefused, type PhotoWanted } from '../ports';

/** `getPhoto` is the plugin's older call: the newer one leaves photos of Android's library at their full size. */
export class PhoneCamera implements Camera {
  readonly present = true;

  constructor(private readonly plugin: Pick<typeof CameraPlugin, 'getPhoto'> = CameraPlugin) {}

  async take({ source, quality, width, height }: PhotoWanted): Promise<Blob | null> {
    try {
      const { base64String } = await this.plugin.getPhoto({
        resultType: CameraResultType.Base64,
        source: source === 'camera' ? CameraSource.Camera : CameraSource.Photos,
        quality,
        width,
        height,
        correctOrientation: true,
      });
      return new Blob([fromBase64(base64String!)], { type: 'image/jpeg' });
    } catch (error) {
      // The plugin tells these two by their texts alone.
      const { message } = error as Error;
      if (message.startsWith('User cancelled')) return null;
      if (message.startsWith('User denied')) throw new CameraRefused();
      throw error;
    }
  }
}

import { type Camera, CameraRefused, type PhotoWanted } from '../ports';
import type { SimulatedApp } from './simulated-app';

export class SimulatedCamera implements Camera {
  readonly present: boolean = true;
  /** What the person does when the camera or the photo library opens. */
  next: 'take' | 'go back' | 'refuse' = 'take';

  /** On Android the camera is another app, for which this one makes room. */
  constructor(private readonly left: SimulatedApp | null = null) {}

  async take(wanted: PhotoWanted): Promise<Blob | null> {
    this.left?.pause();
    try {
      if (this.next === 'refuse') throw new CameraRefused();
      return this.next === 'take' ? await this.picture(wanted) : null;
    } finally {
      // The photo is handed over first.
      setTimeout(() => this.left?.resume());
    }
  }

  /** A delivery note on a table, as wide as high-resolution photos are. */
  protected async picture({ source, quality, width, height }: PhotoWanted): Promise<Blob> {
    const unit = Math.min(width / 4, height / 3) / 100;
    const canvas = new OffscreenCanvas(400 * unit, 300 * unit);
    const paint = canvas.getContext('2d')!;
    paint.scale(unit, unit);
    const fill = (colour: string, ...area: [number, number, number, number]) => {
      paint.fillStyle = colour;
      paint.fillRect(...area);
    };
    fill('#8a6f52', 0, 0, 400, 300);
    fill('#fbfaf5', 110, 20, 180, 260);
    for (let line = 0; line < 9; line++) fill('#9aa5a8', 130, 110 + line * 16, 60 + line * 8, 4);
    paint.fillStyle = '#1b2628';
    paint.font = '14px sans-serif';
    paint.fillText('DELIVERY NOTE', 130, 55);
    paint.font = '9px sans-serif';
    paint.fillText(`${source}, ${new Date().toLocaleTimeString()}`, 130, 75);
    return canvas.convertToBlob({ type: 'image/jpeg', quality: quality / 100 });
  }
}

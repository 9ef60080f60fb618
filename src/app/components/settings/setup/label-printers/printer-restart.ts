import { DestroyRef, inject, Injectable, signal } from '@angular/core';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { ZebraBLEService } from '../../../../domain/printing/zebra-ble.service';

const SECONDS = 60;

/** Covers the screen while the printer takes up its new settings. */
@Injectable()
export class PrinterRestart {
  private readonly ble = inject(ZebraBLEService);
  private readonly work = inject(ScreenWork);
  private readonly screenEnds = inject(DestroyRef);

  /** False when the screen has been left meanwhile, as the phone's back button can. */
  async wait(): Promise<boolean> {
    if (this.work.isOver) return false;
    const seconds = signal(SECONDS);
    const text = () => `Restarting printer, wait...\n${seconds()}s`;
    const listenAgain = this.ble.silenceDisconnects();
    await this.work.cover(
      () =>
        new Promise<void>((resolve) => {
          const end = () => {
            clearInterval(ticks);
            listenAgain();
            resolve();
          };
          const ticks = setInterval(() => {
            seconds.update((left) => left - 1);
            if (!seconds()) end();
          }, 1000);
          this.screenEnds.onDestroy(end);
        }),
      text,
    );
    return !this.work.isOver;
  }
}

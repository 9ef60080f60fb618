import { inject, Injectable } from '@angular/core';
import { KioskMode } from './kiosk-mode';
import { KioskModeService } from './kiosk-mode.service';
import { SignOut } from './sign-out';

/** That a tablet is shared by the staff of an outlet. A sign-in begins it. */
@Injectable({ providedIn: 'root' })
export class SharedUse {
  private readonly table = inject(KioskModeService);
  private readonly kioskMode = inject(KioskMode);
  private readonly signOut = inject(SignOut);

  /** Signs out, and leaves a device like any other. */
  end(): void {
    this.table.dropKioskModeTable('kiosk_mode').catch(() => undefined);
    this.kioskMode.km.set(false);
    this.signOut.run();
  }
}

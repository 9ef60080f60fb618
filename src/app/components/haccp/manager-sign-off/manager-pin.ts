import { inject, Injectable } from '@angular/core';
import { LocalStorageService } from '../../../../common/storage/local-storage.service';
import { Dialogs } from '../../../core/dialogs/dialogs';
import { errorPopup } from '../../../core/dialogs/error-popup';
import { CURRENT_SCREEN } from '../../../core/navigation/current-screen';
import { ServerService } from '../../../core/server/server.service';
import { EmployeeService } from '../../../domain/employees/employee.service';
import { SignoffService } from '../../../domain/sign-off/signoff.service';

/** Asks a manager of an outlet to confirm with the PIN, and says why when that cannot be. */
@Injectable()
export class ManagerPin {
  private readonly employees = inject(EmployeeService);
  private readonly server = inject(ServerService);
  private readonly signoff = inject(SignoffService);
  private readonly storage = inject(LocalStorageService);
  private readonly dialogs = inject(Dialogs);
  private readonly here = inject(CURRENT_SCREEN);

  /** A manager who is signed in is the only one to be asked. */
  async confirm(outletId: string): Promise<boolean> {
    const hideLoading = this.dialogs.showLoading();
    const { connected } = await this.server.checkConnection();
    const reply = connected
      ? await this.employees.getManagerEmployees(outletId).catch(() => null)
      : null;
    hideLoading();
    if (!this.here.shown()) return false;
    if (!reply) {
      await this.dialogs.alert(connected ? NO_MANAGERS : NOT_CONNECTED);
      return false;
    }
    const managers = reply.data ?? [];
    const myself = managers.find(({ id }) => id === this.storage.get('currentPersonId'));
    const signer = await this.signoff.sign({
      title: 'PIN Required',
      employees: myself ? [myself] : managers,
      singleSignoff: !!myself,
    });
    return !!signer;
  }
}

const NOT_CONNECTED = {
  title: 'Poor Connection',
  text: 'Sign-off requires internet connection.\n\nPlease move to an area with better connection and try again.',
};
const NO_MANAGERS = errorPopup('The managers could not be loaded. Please try again later.');

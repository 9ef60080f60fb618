/*
 * Lists the users of one company and holds the record whose form is open. Adding opens an empty
 * record at once, while editing fetches the record first, so both go through one run counter that
 * lets a later opening, closing or deletion overrule a fetch still under way. The list is read
 * again after a deletion.
 */
import { inject, Injectable, signal } from '@angular/core';
import type { OutletUser } from '../../../../../../common/employees/employee-records';
import { EmployeesService } from '../../../../../../common/employees/employees.service';
import { LatestRun } from '../../../../../core/async/latest-run';
import { LoadedList } from '../../../../../core/async/loaded-list';
import { isDeletionMeant } from '../../../../../core/dialogs/deletion-question';
import { Dialogs } from '../../../../../core/dialogs/dialogs';
import { errorPopup } from '../../../../../core/dialogs/error-popup';
import { ScreenWork } from '../../../../../core/dialogs/screen-work';
import { fullName } from '../../../../../core/format/full-name';
import { CURRENT_SCREEN } from '../../../../../core/navigation/current-screen';
import { deleteOrMiss } from '../../../../../core/server/change-or-find';
import { refusalText } from '../../../../../core/server/refusal';

/** Those who belong to the outlet, and the one whose form is open. */
@Injectable()
export class OutletUsers {
  private readonly dialogs = inject(Dialogs);
  private readonly work = inject(ScreenWork);
  private readonly openings = new LatestRun();

  readonly companyId = inject(CURRENT_SCREEN).params['companyId'] as string;
  readonly resource = inject(EmployeesService).getCompanyEmployeesResource(this.companyId);
  readonly list = new LoadedList<OutletUser>();
  /** Without an id for somebody new; null while no form is open. */
  readonly opened = signal<Partial<OutletUser> | null>(null);

  async load(): Promise<void> {
    if (this.work.isOver) return;
    await this.work.read(() => this.list.load(this.companyId, () => this.resource.query()));
  }

  add(): void {
    this.openings.start();
    this.opened.set({});
  }

  async edit({ id: employeeId }: OutletUser): Promise<void> {
    // If add() is tapped while user 5 is still being fetched, it starts a newer run: the answer
    // for 5 is then dropped, its failure too, and the empty form stays.
    const isLatest = this.openings.start();
    const user = await this.resource.get({ employeeId }).catch(() => null);
    if (!isLatest()) return;
    if (user) this.opened.set(user);
    else this.work.say(errorPopup('The user could not be loaded.'));
  }

  /** Also drops a form that is still on its way. */
  close(): void {
    this.openings.cancel();
    this.opened.set(null);
  }

  async delete(user: OutletUser): Promise<void> {
    const { id: employeeId } = user;
    // Comes before the question, so that no form opens over it or for a user deleted meanwhile.
    // Keeping the user after all does not bring that form back.
    this.openings.cancel();
    if (!(await isDeletionMeant(this.dialogs, 'User', fullName(user) || user.email))) return;
    await this.work.change(
      () =>
        deleteOrMiss(this.resource.delete({ employeeId }), employeeId, () => this.resource.query()),
      (failure) => errorPopup(refusalText(failure, 'The user could not be deleted.')),
    );
    // Runs after a refused deletion as well, since the outcome of the change is not looked at.
    await this.load();
  }
}

/*
 * Keeps the setting groups of one company and the settings of the group chosen among them, and
 * sends the edited settings back. Choosing a group fills the list of settings, entering replaces
 * single values in that same list, and saving sends the whole list with the id of its group. The
 * company id is read once from the screen's parameters, so one instance serves one company.
 */
import { computed, inject, Injectable, signal } from '@angular/core';
import type { DescribedRecord } from '../../../../../common/described-record';
import type { CompanySetting } from '../../../../../common/permissions/corporate-records';
import { SecurityManagerService } from '../../../../../common/permissions/security-manager.service';
import { LoadedList } from '../../../../core/async/loaded-list';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { CURRENT_SCREEN } from '../../../../core/navigation/current-screen';
import { askAboutChanges } from '../../../../core/navigation/form-changes';
import { notSaved } from '../not-saved';

/** The outlet's settings, of which one group shows. */
@Injectable()
export class OutletSettings {
  private readonly client = inject(SecurityManagerService);
  private readonly work = inject(ScreenWork);
  private readonly companyId = inject(CURRENT_SCREEN).params['companyId'] as string;

  readonly groups = new LoadedList<DescribedRecord>();
  readonly groupId = signal<string | null>(null);
  /** Those of the chosen group, with what was entered. */
  readonly settings = new LoadedList<CompanySetting>();
  private readonly changes = askAboutChanges(() => this.settings.entries());
  /** Nothing is stored for a group whose settings are not there. */
  readonly canSave = computed(() => !this.groupId() || !!this.settings.entries());

  async loadGroups(): Promise<void> {
    const read = () => this.client.getCompanySettingGroups(this.companyId);
    await this.work.read(() => this.groups.load(this.companyId, read));
  }

  async choose(groupId: string): Promise<void> {
    // Entries live only in the loaded list, which the next group replaces. So the question comes
    // first, and after a no the old group stays as it is.
    if (!(await this.changes.mayReplace())) return;
    this.groupId.set(groupId);
    const read = () => this.client.getCompanySettings(this.companyId, groupId);
    await this.work.read(() => this.settings.load(groupId, read));
    this.changes.settle();
  }

  enter(place: number, value: string): void {
    // The place is an index into the loaded list; one past its end makes with() throw. The copies
    // let the signal notice the change.
    this.settings.entries.update(
      (settings) => settings && settings.with(place, { ...settings[place], value }),
    );
  }

  async save(): Promise<void> {
    if (!this.canSave()) return;
    // The fallback serves a save with no group chosen: canSave has already turned away a group
    // without settings.
    const settings = this.settings.entries() ?? [];
    const isSaved = await this.work.change(
      () => this.client.saveCompanySettings(this.companyId, this.groupId(), settings),
      notSaved('the settings'),
    );
    if (isSaved) this.changes.settle();
  }
}

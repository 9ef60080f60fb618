/*
 * Holds the assigned and the staged permissions of the current kind and keeps both in step with
 * the service. Reads, saves and removals all end in the same refresh, which also takes off the
 * staged list what turns out to be stored. A save whose answer is lost leaves its entry marked
 * with the ids known before it. The next save must read the list successfully before it sends
 * anything, or the same permission could be stored twice.
 */
import { inject, Injectable, signal } from '@angular/core';
import { LoadedList } from '../../../../core/async/loaded-list';
import { errorPopup } from '../../../../core/dialogs/error-popup';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { askAboutChanges } from '../../../../core/navigation/form-changes';
import { changeOrFind } from '../../../../core/server/change-or-find';
import { isRefusal, refusalText } from '../../../../core/server/refusal';
import { ActionGroupPermissions, ActionPermissions } from './kinds/action-permissions';
import { AlertPermissions } from './kinds/alert-permissions';
import {
  type AssignedPermission,
  EditedRole,
  type PermissionKind,
  type StagedPermission,
} from './kinds/permission-kind';
import { UiObjectSteps } from './kinds/ui-object-steps';
import { UiPermissions } from './kinds/ui-permissions';
import { ViewPermissions } from './kinds/view-permissions';
import { withoutStored } from './lost-answers';

/** What the role has of one kind, and what it is to get. */
@Injectable()
export class RolePermissions {
  private readonly work = inject(ScreenWork);

  readonly kinds: readonly PermissionKind[] = [
    inject(ViewPermissions),
    inject(ActionGroupPermissions),
    inject(ActionPermissions),
    inject(UiPermissions),
    inject(AlertPermissions),
  ];
  /**
   * The order of `kinds` matters: the first one is what the screen opens with.
   */
  readonly kind = signal(this.kinds[0]);
  readonly assigned = new LoadedList<AssignedPermission>();
  readonly staged = signal<readonly StagedPermission[]>([]);
  private readonly changes = askAboutChanges(() => this.staged().map(({ title }) => title));
  /** Nothing covers the screen meanwhile. */
  readonly isRemoving = signal(false);

  async choose(kindId: string): Promise<void> {
    const kind = this.kinds.find(({ id }) => id === kindId)!;
    // Choosing the current kind again neither asks nor reloads.
    if (kind === this.kind() || !(await this.changes.mayReplace())) return;
    this.kind.set(kind);
    // Cleared before the read, so that entries of the old kind are not shown, or removed, under
    // the new one.
    this.assigned.clear();
    this.staged.set([]);
    await this.load();
  }

  async load(): Promise<void> {
    await this.work.read(() => this.refresh());
  }

  stage(permission: StagedPermission): void {
    this.staged.update((staged) => [...staged, permission]);
  }

  unstage(permission: StagedPermission): void {
    // Compares by identity, so of two entries with equal content only the one passed in goes.
    this.staged.update((staged) => staged.filter((other) => other !== permission));
  }

  async remove({ id, removalId }: AssignedPermission): Promise<void> {
    if (!id || this.isRemoving()) return;
    // Kept for the whole removal, because the kind can be changed while the request is under way.
    const kind = this.kind();
    this.isRemoving.set(true);
    // Tells whether a removal with an unclear answer has worked after all, by looking for the
    // permission in a new read.
    const isGone = async () =>
      !(await kind.assigned()).some((permission) => permission.removalId === removalId);
    const isRemoved = await this.work.change(
      () => changeOrFind(kind.remove(removalId), isGone),
      (failure) => errorPopup(refusalText(failure, 'The permission could not be removed.')),
      undefined,
      { covers: false },
    );
    // The staged entries go only after a removal that worked, in the same kind, and with the list
    // read again. Otherwise they stay.
    if (isRemoved && kind === this.kind() && (await this.work.read(() => this.refresh()))) {
      this.staged.set([]);
    }
    this.isRemoving.set(false);
  }

  /** What the service takes is staged no longer; the rest waits for the next time. */
  async save(): Promise<void> {
    await this.work.change(
      () => this.send(),
      () => ({
        title: 'Not Saved',
        text: [
          'The server has not confirmed these permissions. They stay in the list; please try again.',
          ...this.staged().map(({ title }) => title),
        ].join('\n'),
      }),
    );
  }

  private async send(): Promise<void> {
    // An empty `before` counts as well: it means that the role had nothing when the permission was
    // sent.
    const isUnanswered = this.staged().some(({ before }) => before);
    if (isUnanswered && !(await this.refresh())) throw new NotConfirmed();
    // Taken before sending. Only an id that is not among these can later prove that a lost request
    // was stored.
    const had = (this.assigned.entries() ?? []).map(({ removalId }) => removalId);
    const kind = this.kind();
    const sent = this.staged();
    // Waits for all of them, so that one failure does not hide the outcome of the others.
    const outcomes = await Promise.allSettled(sent.map(({ body }) => kind.save(body)));
    const left = sent.flatMap((permission, index): StagedPermission | [] => {
      const outcome = outcomes[index];
      if (outcome.status === 'fulfilled') return [];
      // An entry that already has a `before` keeps the older one, as an earlier attempt may have
      // been stored too.
      const { title, body, before = had } = permission;
      // A refusal is a clear answer, so nothing has to be looked up before the next attempt.
      return isRefusal(outcome.reason) ? { title, body } : { title, body, before };
    });
    this.staged.set(left);
    // Can still shorten the staged list, which is why what is left is counted only afterwards.
    await this.refresh();
    if (this.staged().length) throw new NotConfirmed();
  }

  /** False when it could not be read. */
  private async refresh(): Promise<boolean> {
    const kind = this.kind();
    const isRead = await this.assigned.load(kind.id, () => kind.assigned());
    const assigned = this.assigned.entries() ?? [];
    // After a failed read nothing is known about the role, so the staged list is not touched.
    if (isRead) this.staged.update((staged) => withoutStored(staged, assigned));
    return isRead;
  }
}

class NotConfirmed extends Error {}

/** For the screen, beside its `ScreenWork`. */
export const rolePermissionProviders = [
  ActionGroupPermissions,
  ActionPermissions,
  AlertPermissions,
  EditedRole,
  RolePermissions,
  UiObjectSteps,
  UiPermissions,
  ViewPermissions,
];

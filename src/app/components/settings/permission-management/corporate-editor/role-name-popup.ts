import {
  ChangeDetectionStrategy,
  Component,
  inject,
  Injectable,
  Injector,
  signal,
} from '@angular/core';
import { IonInput } from '@ionic/angular/ion-input';
import { Dialogs } from '../../../../core/dialogs/dialogs';

/** Asks for the name of a new role. It begins with what was typed last, for as long as its screen lives. */
@Injectable()
export class RoleNamePopup {
  private readonly dialogs = inject(Dialogs);
  private readonly injector = inject(Injector);
  readonly name = signal('');

  /** Stays open until the role is added, or is not; without a name there is nothing to add. */
  open(add: (name: string) => Promise<unknown>): void {
    let isAdding = false;
    const save = () => {
      const name = this.name().trim();
      if (!name) return true;
      if (!isAdding) void add(name).finally(() => popup.close());
      isAdding = true;
      return false;
    };
    const popup = this.dialogs.open({
      title: 'Enter role name',
      component: RoleNameField,
      injector: this.injector,
      closesWithScreen: true,
      buttons: [{ text: 'Cancel' }, { text: 'Save', main: true, tapped: save }],
    });
  }
}

@Component({
  selector: 'role-name-field',
  imports: [IonInput],
  template: `
    <ion-input
      fill="outline"
      aria-label="Role name"
      autocapitalize="words"
      autofocus
      [value]="popup.name()"
      (ionInput)="popup.name.set($event.detail.value ?? '')"
    />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class RoleNameField {
  protected readonly popup = inject(RoleNamePopup);
}

import {
  ChangeDetectionStrategy,
  Component,
  inject,
  Injectable,
  Injector,
  signal,
} from '@angular/core';
import { IonInput } from '@ionic/angular/ion-input';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { Dialogs } from '../../../../core/dialogs/dialogs';
import { POPUP } from '../../../../core/dialogs/popup-token';
import { NgEnter } from '../../../../core/widgets/enter-key.directive';

/** Asks for the name of a new role. It begins with what was typed last, for as long as its screen lives. */
@Injectable()
export class RoleNamePopup {
  private readonly dialogs = inject(Dialogs);
  private readonly injector = inject(Injector);
  readonly name = signal('');
  /** Nothing can be taken back any more. */
  readonly isAdding = signal(false);

  /** Stays open until the role is added, or is not; without a name there is nothing to add. */
  open(add: (name: string) => Promise<unknown>): void {
    this.isAdding.set(false);
    const save = () => {
      const name = this.name().trim();
      if (!name) return true;
      if (!this.isAdding()) void add(name).finally(() => popup.close());
      this.isAdding.set(true);
      return false;
    };
    const popup = this.dialogs.open({
      title: 'Enter role name',
      component: RoleNameField,
      injector: this.injector,
      closesWithScreen: true,
      buttons: [
        { text: 'Cancel', tapped: () => !this.isAdding() },
        { text: 'Save', main: true, tapped: save },
      ],
    });
  }
}

@Component({
  selector: 'role-name-field',
  imports: [IonInput, IonSpinner, NgEnter],
  template: `
    <ion-input
      fill="outline"
      aria-label="Role name"
      autocapitalize="words"
      autofocus
      [readonly]="role.isAdding()"
      [value]="role.name()"
      (ionInput)="role.name.set($event.detail.value ?? '')"
      (ngEnter)="save()"
    >
      @if (role.isAdding()) {
        <ion-spinner slot="end" aria-label="Saving" />
      }
    </ion-input>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class RoleNameField {
  private readonly popup = inject(POPUP);
  protected readonly role = inject(RoleNamePopup);

  /** As the popup's own button does it. */
  protected save(): void {
    if (this.popup.options.buttons!.at(-1)!.tapped!() !== false) this.popup.close();
  }
}

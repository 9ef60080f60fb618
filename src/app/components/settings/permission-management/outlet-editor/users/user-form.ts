/*
 * Shows one user slide by slide and saves what is entered. The user as opened is never changed:
 * entries are kept apart by field name, and shown texts, chosen options, faults and the record to
 * send are worked out from both together. Each change of slide loads the lists of that slide.
 * Saving checks the whole form, then updates or adds the user, and only after success closes the
 * form and reads the user list again.
 */
import {
  ChangeDetectionStrategy,
  Component,
  effect,
  inject,
  signal,
  untracked,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { addIcons } from 'ionicons';
import { closeOutline } from 'ionicons/icons';
import type { OutletUser } from '../../../../../../common/employees/employee-records';
import { Dialogs } from '../../../../../core/dialogs/dialogs';
import { guardFromDoubleTap } from '../../../../../core/dialogs/double-tap-guard';
import { ScreenWork } from '../../../../../core/dialogs/screen-work';
import { askAboutChanges } from '../../../../../core/navigation/form-changes';
import { AddOnce } from '../../../../../core/server/add-once';
import { ChoiceField } from '../../../../../core/widgets/fields/choice-field';
import { NotLoaded } from '../../../../../core/widgets/not-loaded';
import { SlideBox } from '../../../../../core/widgets/slide-box';
import { faultPopup, notSaved } from '../../not-saved';
import { TextLine } from '../../text-line';
import { OutletUsers } from './outlet-users';
import { chosenKey, enteredUser, faultsIn, textOf, type UserEntries } from './user-entries';
import { USER_SLIDES, type UserField } from './user-fields';
import { UserOptions } from './user-options';

addIcons({ closeOutline });

type Named = Pick<OutletUser, 'firstName' | 'lastName' | 'email'>;

/** Everything about a user of the outlet, in five slides. It lives as long as its dialog is open. */
@Component({
  selector: 'user-form',
  imports: [
    ChoiceField,
    IonButton,
    IonButtons,
    IonHeader,
    IonIcon,
    IonTitle,
    IonToggle,
    IonToolbar,
    NotLoaded,
    SlideBox,
    TextLine,
  ],
  templateUrl: './user-form.view.html',
  styleUrl: './user-form.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class UserForm {
  private readonly work = inject(ScreenWork);
  private readonly dialogs = inject(Dialogs);
  protected readonly users = inject(OutletUsers);
  protected readonly options = inject(UserOptions);

  /**
   * Read once, so the form may only be created while a user is opened; a later change of that
   * signal does not reach it.
   */
  private readonly user = this.users.opened()!;
  /**
   * Kept for the life of the form, so that another try after a failed save goes through the same
   * object. Null for a user with an id, which send() takes as a plain update.
   */
  private readonly adding = this.user.id
    ? null
    : new AddOnce<Named, Named & { id: string }>(`user of ${this.users.companyId}`, async () =>
        (await this.users.resource.query()).map((user) => ({ id: user.id, ...named(user) })),
      );

  protected readonly slides = USER_SLIDES;
  protected readonly slide = signal(0);
  protected readonly entries = signal<UserEntries>({});
  protected readonly isJudged = signal(false);

  /**
   * Watches the record as it would be sent, not the raw entries: a day typed again as it was
   * stored yields the stored value.
   */
  private readonly changes = askAboutChanges(() => enteredUser(this.user, this.entries()));

  constructor() {
    effect(() => {
      const slide = this.slide();
      // Only the slide may run this effect again. Without untracked(), signals read while the
      // lists load would become triggers too.
      untracked(() => void this.options.load(slide));
    });
  }

  protected textOf(field: UserField): string {
    return textOf(field, this.user, this.entries());
  }

  protected chosenKey(field: UserField, key: 'id' | 'code'): string {
    return chosenKey(field, key, this.user, this.entries());
  }

  protected isOn({ name }: UserField): boolean {
    // An entered false has to win over a stored true, which || would not allow.
    return (this.entries()[name] ?? this.user[name]) === true;
  }

  /** Without one nobody can be saved; the one of before stays unless another is typed. */
  protected keepsPassword({ kind, name }: UserField): boolean {
    return kind === 'password' && !!this.user[name];
  }

  protected enter({ name }: UserField, entry: UserEntries[string]): void {
    this.entries.update((entries) => ({ ...entries, [name]: entry }));
  }

  protected choose(field: UserField, chosen: string): void {
    const list = field.list!;
    const { key } = this.options.sources[list];
    // The chooser hands back a text, so keys are compared as texts: "DR" finds the option with
    // that code, and the whole option is entered. A key that is not in the list, or a list that is
    // not there, changes nothing.
    const option = this.options.lists()[list]?.find((one) => String(one[key]) === chosen);
    if (option) this.enter(field, option);
  }

  protected move(steps: 1 | -1): void {
    // The next slide has a button at the same place that does something else.
    guardFromDoubleTap();
    // Has no bounds of its own; stepBack() takes care not to go below the first slide.
    this.slide.update((slide) => slide + steps);
  }

  /** From its first slide the form closes, unless somebody goes on with what is entered; from others it leads back. */
  async stepBack(): Promise<void> {
    if (this.slide() > 0) this.move(-1);
    else await this.close();
  }

  protected async close(): Promise<void> {
    // The entries are lost with the form, hence the question before it closes.
    if (await this.changes.mayReplace()) this.users.close();
  }

  protected async save(): Promise<void> {
    this.isJudged.set(true);
    const faults = faultPopup(faultsIn(this.user, this.entries()));
    // A fault on any slide stops the save, not just one on the slide that shows.
    if (faults) return this.dialogs.alert(faults);
    const user = enteredUser(this.user, this.entries());
    const isSaved = await this.work.change(() => this.send(user), notSaved('the user'));
    // The form stays open with its entries for another try.
    if (!isSaved) return;
    // Goes past the question in close(), since the entries are stored by now.
    this.users.close();
    await this.users.load();
  }

  private async send(user: Partial<OutletUser>): Promise<void> {
    const { resource } = this.users;
    if (!this.adding) return resource.update(user);
    await this.adding.add(named(user), async (stored) => {
      // Nobody stored counts as this user, so a new one is created.
      if (!stored) return resource.save(user);
      // What an earlier try has left is brought up to date.
      const record = await resource.get({ employeeId: stored.id });
      // The order decides: what was entered overrides the fetched record, and the rest of that
      // record is kept. Its id survives because a user opened by add() has none. If the record
      // cannot be found, the id alone stands in for it.
      return resource.update({ ...(record ?? { id: stored.id }), ...user });
    });
  }
}

/** By which somebody is found in the list. The service may write them its own way. */
function named({ firstName, lastName, email }: Partial<OutletUser>): Named {
  // " Norah " and "norah" count as the same, and a missing email equals an empty one.
  const plain = (text: string | null | undefined) => (text ?? '').trim().toLowerCase();
  return { firstName: plain(firstName), lastName: plain(lastName), email: plain(email) };
}
